#include "game/Catnap/CatnapBehaviours.h"

#include "game/Catnap/CarryingCat.h"
#include "game/Effects/EffectsManager.h"
#include "game/Pets/PetsManager.h"
#include "game/Sound/SoundManager.h"

REGISTER(CatnapBehaviour, PetBehaviour)
REGISTER(ChooserPointCatnapBehaviour, CatnapBehaviour)
REGISTER(CatnapTeleportBehaviour, CatnapBehaviour)
REGISTER(DeactivateBehaviour, CatnapBehaviour)
REGISTER(CatnapIdleBehaviour, PetIdleBehaviour)
REGISTER(CatnapDoNothingBehaviour, DoNothingBehaviour)

// ---- on the spot ----

void CatnapBehaviour::Play(const Ref<AnimationsContainer>& movement) {
    if (const Ref<Animation> one = movement ? movement->GetAnimation(skeletonType) : nullptr) controller->Play(one);
}

Routine CatnapBehaviour::PlayThrough(Ref<AnimationsContainer> movement) {
    constexpr float WITHOUT = 3;  // seconds
    Play(movement);
    AWAIT(Pause(movement ? movement->GetDuration(skeletonType, WITHOUT) : WITHOUT));
}

Routine CatnapBehaviour::TurnTo(Vec3 direction) {
    constexpr float FACES = 0.9f;  // cosine
    const Vec3 wanted = Normalized(AlongGround(direction));
    if (wanted == Vec3(0)) co_return;
    const float side = glm::dot(wanted, Body().Right()) < 0 ? -1.0f : 1.0f;
    Play(side < 0 ? leftAnimation : rightAnimation);
    while (glm::dot(wanted, Body().Forward()) < FACES) {
        Body().SetRotation(FromAxis(UP, side * rotationSpeed * Time::Delta()) * Body().Rotation());
        AWAIT(NextFrame());
    }
}

void CatnapBehaviour::SetBusy(bool busy) {
    if (const Ref<Item> item = ai ? ai->Get<Item>() : nullptr) item->busy = busy;
}

void CatnapBehaviour::SetSpiralEyes(bool on) {
    const Ref<Pet> self = ai ? Self() : nullptr;
    if (self && self->Body()) self->Body()->SetFloat("_SpiralEyes", on ? 1.0f : 0.0f);
}

// ---- strolling ----

void ChooserPointCatnapBehaviour::SetCondition(const std::shared_ptr<PetBehaviourCondition>& newCondition) {
    CatnapBehaviour::SetCondition(newCondition);
    const bool keeps = condition->poi && condition->poiSetter && !(condition->poiSetter == Ref<PetBehaviour>(this));
    Ref<PointOfInterest> point = condition->poi;
    Ref<PetBehaviour> setter = condition->poiSetter;
    if (!keeps) {
        setter = this;
        const auto isFree = [this](const PointOfInterest& one) {
            return Contains(one.RelevantEntityes, EntityType::Catnap) && one.allowRandomSelect && !one.behaviour &&
                   one.IsVacant(nullptr) && (allowedLevels.empty() || Contains(allowedLevels, one.level));
        };
        point = PointOfInterest::GetRandom(isFree, false);
    }
    condition->SetPointOfInterest(point, setter, "CPB", false, ai->agentName);
    if (condition->path.empty()) condition->SetTeleporting(true);
}

// ---- gone for a moment ----

static void ShowPuff(const Ref<Pet>& self, Vec3 place) {
    constexpr float APPEAR = 1.2f, DISAPPEAR = 0.9f;  // seconds
    if (self && self->PetFXController()) self->PetFXController()->PlayTeleportEffect(APPEAR, DISAPPEAR);
    if (const Ref<EffectsSystem::EffectsManager> effects = EffectsSystem::EffectsManager::Instance())
        effects->ActivateEffect(EffectsSystem::EffectType::TeleportVfx, place);
}

void CatnapTeleportBehaviour::OnStart() { _pointToTeleportation = GetInParents<PetAI>()->GetEntity().Position(); }

void CatnapTeleportBehaviour::Enter() {
    CatnapBehaviour::Enter();
    Play(anim);
    SetBusy(true);
}

void CatnapTeleportBehaviour::Exit() {
    SetBusy(false);
    CatnapBehaviour::Exit();
}

Routine CatnapTeleportBehaviour::Job() {
    ShowPuff(Self(), Body().Position() + vfxOffset);
    if (_carryingCat) _carryingCat->PlayTeleportToCat();
    AWAIT(Pause(_delayBefor));
    PetsManager::Instance()->Warp(Self(), _pointToTeleportation);
    AWAIT(Pause(_delayAfter));
    condition->SetTeleporting(false);
    condition->ForgetWay();
    condition->idleTimer = 0;
    if (CanSearchPathToPoi) condition->RecalculatePath(ai->agentName);
    running = false;
}

// ---- gone for good ----

void DeactivateBehaviour::Enter() {
    CatnapBehaviour::Enter();
    SetBusy(true);
    Play(anim);
    SoundManager::Instance()->PlaySound(_dissolvedAudioClip, false, Body().GetScene() ? pet->EntityRef() : nullptr);
}

Routine DeactivateBehaviour::Job() {
    ShowPuff(Self(), Body().Position() + _vfxOffset);
    AWAIT(Pause(_delayBefor));
    Mind()->StartSelfDismount();  // the rider must get off here, before the creature is moved away
    PetsManager::Instance()->Warp(Self(), _deactivationPoint);
    Mind()->DeactivationCompleted();
}

void DeactivateBehaviour::Exit() {
    SetBusy(false);
    if (condition) condition->Deactivating = false;
    CatnapBehaviour::Exit();
}

// ---- resting ----

static bool CarriesCat(const Ref<CarryingCat>& saddle) { return saddle && saddle->IsCarryingActive(); }

void CatnapIdleBehaviour::Enter() {
    PetIdleBehaviour::Enter();
    const Ref<Animation> stand = CarriesCat(_carryingCat) && _standAnimationsContainer
                                     ? _standAnimationsContainer->GetAnimation(skeletonType)
                                     : nullptr;
    if (stand) controller->Play(stand);
}

void CatnapDoNothingBehaviour::Enter() {
    DoNothingBehaviour::Enter();
    const Ref<AnimationsContainer> pose = CarriesCat(_carryingCat) ? _standAnimationsContainer : anim;
    if (const Ref<Animation> one = pose ? pose->GetAnimation(skeletonType) : nullptr) controller->Play(one);
}

Routine CatnapDoNothingBehaviour::Job() {  // the pose that `Enter` has chosen stays
    for (;;) {
        if (condition->path.empty()) condition->pathIsValid = false;
        AWAIT(NextFrame());
    }
}
