#include "game/Pets/Behaviours/Situations.h"

#include <algorithm>

#include "game/Effects/EffectsManager.h"
#include "game/Pets/Looks/PetLooks.h"
#include "game/Pets/PetsManager.h"

REGISTER(PetTeleportBehaviour, PetBehaviour)
REGISTER(WaitDoorBehaviour, PetBehaviour)

// ---- teleport ----

void PetTeleportBehaviour::Enter() {
    PetBehaviour::Enter();
    if (anim) controller->Play(anim->GetAnimation(skeletonType));
    if (condition->pet->petItem) condition->pet->petItem->busy = true;
    if (const Ref<WaitDoorBehaviour> waiting = Get<WaitDoorBehaviour>()) waiting->CorrectFinishOnTeleport();
}

void PetTeleportBehaviour::Exit() {
    if (condition && condition->pet && condition->pet->petItem) condition->pet->petItem->busy = false;
    Body().SetLocalScale(Vec3(1));
    PetBehaviour::Exit();
}

void PetTeleportBehaviour::ShowPuff() const {
    EffectsSystem::EffectsManager::Instance()->ActivateEffect(EffectsSystem::EffectType::TeleportVfx,
                                                              GetEntity().Position() + vfxOffset);
}

Routine PetTeleportBehaviour::Job() {
    constexpr float disappear = 0.9f, appear = 1.2f;  // seconds
    const Ref<Entity> body = pet->EntityRef();
    const Ref<Pet> self = ai->Get<Pet>();
    if (self && self->PetFXController()) self->PetFXController()->PlayTeleportEffect(appear, disappear);
    ShowPuff();
    for (float shown = 1; shown > 0; shown -= Time::Delta() / disappear) {
        body->SetLocalScale(Vec3(std::max(shown, 0.01f)));
        co_await NextFrame();
    }
    PetsManager::Instance()->Warp(body->Get<Pet>(), body->Position());
    co_await NextFrame();  // `Warp` takes effect at the animator's next step
    ShowPuff();
    for (float shown = 0; shown < 1; shown += Time::Delta() / appear) {
        body->SetLocalScale(Vec3(std::max(shown, 0.01f)));
        co_await NextFrame();
    }
    body->SetLocalScale(Vec3(1));
    condition->SetTeleporting(false);
    condition->ForgetWay();
    condition->idleTimer = 0;
    if (CanSearchPathToPoi) condition->RecalculatePath(ai->agentName);
    running = false;
}

// ---- closed doors ----

bool WaitDoorBehaviour::IsValid(PetBehaviourCondition& blackboard) {
    const Ref<Character> self = ai->Get<Character>();
    // A pet with a wish waits as `OpenDoorWish` says.
    if (IWishRoster::instance && self && IWishRoster::instance->HasWish(self)) {
        LeavePlace();
        return false;
    }
    // Another behaviour has called the pet elsewhere, or it was carried off.
    if (!(blackboard.poiSetter == Ref<PetBehaviour>(this))) LeavePlace();
    if (!myPoi) {
        if (!blackboard.currentDoor || !ai->DoorIsObstacle(blackboard.currentDoor->door)) return false;
        StartWaiting(blackboard);
    }
    return running || glm::distance(Body().Position(), myPoi->GetEntity().Position()) < 0.15f;
}

void WaitDoorBehaviour::StartWaiting(PetBehaviourCondition& blackboard) {
    door = blackboard.currentDoor->door;
    wp = door->GetWaitPoint(pet->EntityRef());
    const Ref<Entity> place = Entity::New("WaitDoorPoi+" + door->doorName);
    place->SetPlace(wp->Position(), wp->Rotation());
    myPoi = place->Add<PointOfInterest>();
    myPoi->allowRandomSelect = false;
    myPoi->Occupy(Ref<Object>(&Body()));
    blackboard.SetPointOfInterest(nullptr, this, "WaitDoor", false, ai->agentName);
    blackboard.SimplePath(Body().Position(), wp->Position());
    if (ai->DoorIsObstacle(door)) {  // all places on this side are taken and `wp` is beyond the door: stay here
        place->SetPlace(Body().Position(), Body().Rotation());
        blackboard.SimplePath(Body().Position(), Body().Position());
    }
    blackboard.idleTimer = 0;
}

void WaitDoorBehaviour::LeavePlace() {
    if (myPoi) Destroy(myPoi->EntityRef());
    myPoi = nullptr;
    if (door && wp) door->FreeWaitPoint(wp);
    wp = nullptr;
}

void WaitDoorBehaviour::Enter() {
    PetBehaviour::Enter();
    condition->SetTargetPoints(Body().Position(), myPoi->GetEntity().Position());
    if (anim) controller->Play(anim->GetAnimation(skeletonType));
}

Routine WaitDoorBehaviour::Job() {
    for (waitTimer = PATIENCE; waitTimer > 0 && myPoi; waitTimer -= Time::Delta()) {
        if (log) Log::Info(this, Format("[Door] waiting {0}", waitTimer));
        const Entity& place = myPoi->GetEntity();
        Body().SetRotation(BlendTurn(Body().Rotation(), place.Rotation(), 10 * Time::Delta()));
        Body().SetPosition(Blend(Body().Position(), place.Position(), 5 * Time::Delta()));
        co_await NextFrame();
    }
}

void WaitDoorBehaviour::CorrectFinishOnTeleport() {
    LeavePlace();
    // Another behaviour has set a new goal already.
    if (!condition || !(condition->poiSetter == Ref<PetBehaviour>(this))) return;
    condition->poiSetter = nullptr;
    condition->ForgetWay();
    condition->idleTimer = 0;
}

void WaitDoorBehaviour::Exit() {
    PetBehaviour::Exit();
    CorrectFinishOnTeleport();
}
