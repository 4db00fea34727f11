#include "game/Wishes/Kinds/OpenDoorWish.h"

#include "game/Pets/PetAI.h"

void OpenDoorWishBehaviour::Run(Ref<PointOfInterest>) {
    const std::shared_ptr<PetBehaviourCondition> blackboard = Blackboard();
    door = blackboard && blackboard->currentDoor ? blackboard->currentDoor->door : nullptr;
    valid = bool(door);
    if (!valid) return;
    icon = "room:" + door->doorName;  // the picture that the player knows from its key
    waitPoint = door->GetWaitPoint(EntityRef());
    // The door's wait points are plain entities. The wish needs a `PointOfInterest`, so it makes one there.
    myPoi = Entity::New("WaitDoorPoi")->Add<PointOfInterest>();
    myPoi->GetEntity().SetPlace(waitPoint->Position(), waitPoint->Rotation());
    poi = myPoi;
    ActivateBehaviour();
    blackboard->SimplePath(GetEntity().Position(), waitPoint->Position());
    if (!blackboard->ai->DoorIsObstacle(door)) return;
    // All places on this side are taken, and `waitPoint` is beyond the door: the pet stays where it is.
    myPoi->GetEntity().SetPlace(GetEntity().Position(), GetEntity().Rotation());
    blackboard->SimplePath(GetEntity().Position(), GetEntity().Position());
}

void OpenDoorWishBehaviour::Enter() {
    WishBehaviour::Enter();
    if (running) PlayWishSound(defaultRepeatAudioClipIDS);
}

Routine OpenDoorWishBehaviour::WaitAtPoint() {
    AWAIT(ActivationJob());
    while (IsActive() && door && !door->isOpened()) AWAIT(NextFrame());
    if (!IsActive()) co_return;
    AWAIT(NextFrame());
    Satisfied();
}

void OpenDoorWishBehaviour::Exit() {
    WishBehaviour::Exit();
    GiveUpPlace();
}

void OpenDoorWishBehaviour::OnDestroyed() {
    WishBehaviour::OnDestroyed();
    GiveUpPlace();
    if (myPoi) Destroy(myPoi->EntityRef());
}

void OpenDoorWishBehaviour::GiveUpPlace() {
    if (door && waitPoint) door->FreeWaitPoint(waitPoint);
    waitPoint = nullptr;
}

REGISTER(OpenDoorWishBehaviour, WishBehaviour)
