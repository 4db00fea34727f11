#include "game/Doors/Door.h"
#include "game/Pets/PetAI.h"
#include "game/Wishes/WishBehaviour.h"

/// Waits before a closed door that is in its way.
class OpenDoorWishBehaviour final : public WishBehaviour {
public:
    int WishPriority() const override { return 12; }

    void Run(Ref<PointOfInterest>) override {
        const std::shared_ptr<PetBehaviourCondition> blackboard = Blackboard();
        door = blackboard && blackboard->currentDoor ? blackboard->currentDoor->door : nullptr;
        valid = bool(door);
        if (!valid) return;
        waitPoint = door->GetWaitPoint(EntityRef());
        // The door's own points serve nobody else, so the pet brings one of its own.
        myPoi = Entity::New("WaitDoorPoi")->Add<PointOfInterest>();
        myPoi->GetEntity().SetPlace(waitPoint->Position(), waitPoint->Rotation());
        poi = myPoi;
        ActivateBehaviour();
        blackboard->SimplePath(GetEntity().Position(), waitPoint->Position());
        if (!blackboard->ai->DoorIsObstacle(door)) return;
        // A crowd waits on this side, and the place is on the other: stay here.
        myPoi->GetEntity().SetPlace(GetEntity().Position(), GetEntity().Rotation());
        blackboard->SimplePath(GetEntity().Position(), GetEntity().Position());
    }
    void Enter() override {
        WishBehaviour::Enter();
        if (running) PlayWishSound(defaultRepeatAudioClipIDS);
    }
    Routine WaitAtPoint() override {
        AWAIT(ActivationJob());
        while (IsActive() && door && !door->isOpened()) AWAIT(NextFrame());
        if (!IsActive()) co_return;
        AWAIT(NextFrame());
        Satisfied();
    }
    void Exit() override {
        WishBehaviour::Exit();
        GiveUpPlace();
    }
    void OnDestroyed() override {
        WishBehaviour::OnDestroyed();
        GiveUpPlace();
        if (myPoi) Destroy(myPoi->EntityRef());
    }

private:
    void GiveUpPlace() {
        if (door && waitPoint) door->FreeWaitPoint(waitPoint);
        waitPoint = nullptr;
    }
    Ref<Door> door;
    Ref<Entity> waitPoint;
    Ref<PointOfInterest> myPoi;
};

REGISTER(OpenDoorWishBehaviour, WishBehaviour)
