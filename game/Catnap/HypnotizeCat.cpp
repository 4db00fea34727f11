#include "game/Catnap/HypnotizeCat.h"

#include "game/Player/FirstPersonController.h"
#include "game/Sound/SoundManager.h"

REGISTER(HypnotizeByCatnapBehaviour, PetBehaviour)
REGISTER(HypnotizeCat)
REGISTER(HypnotizeCatBehaviour, CatnapBehaviour)

// ---- the pet ----

void HypnotizeByCatnapBehaviour::Play(const Ref<AnimationsContainer>& movement) {
    if (const Ref<Animation> one = movement ? movement->GetAnimation(skeletonType) : nullptr) controller->Play(one);
}

void HypnotizeByCatnapBehaviour::SetSpiralEyes(bool on) {
    const Ref<Pet> self = ai ? ai->Get<Pet>() : nullptr;
    if (self && self->Body()) self->Body()->SetFloat("_SpiralEyes", on ? 1.0f : 0.0f);
}

void HypnotizeByCatnapBehaviour::PutOnTheGround(Ref<Entity> place, const Trance& newTrance) {
    trance = newTrance;
    if (const Ref<Item> item = ai->Get<Item>()) {
        item->RemoveHolder();
        item->busy = true;
    }
    Body().SetParent(nullptr);
    Body().SetPlace(place->Position(), place->Rotation());
}

void HypnotizeByCatnapBehaviour::Enter() {
    PetBehaviour::Enter();
    pet->SetEnabled(false);
    Play(trance.sit);
}

Routine HypnotizeByCatnapBehaviour::Job() {
    while (isWaiting) AWAIT(NextFrame());
    SetSpiralEyes(true);
    Play(trance.hypnotised);
    AWAIT(Pause(trance.firstPhase));
    if (trance.stars) {
        particles = Clone(trance.stars, Ref<Entity>(&Body()));
        particles->SetLocalPosition(trance.starsPlace);
        if (const Ref<ParticleEffect> effect = particles->Get<ParticleEffect>()) {
            effect->duration = trance.secondPhase;
            effect->Play();
        }
    }
    SoundManager::Instance()->PlaySound(AudioClipID::catnap_shock, false, pet->EntityRef());
    AWAIT(Pause(trance.secondPhase));
}

void HypnotizeByCatnapBehaviour::Exit() {
    PetBehaviour::Exit();
    if (std::exchange(isOver, true) || !ai || !pet) return;
    SetSpiralEyes(false);
    if (const Ref<Item> item = ai->Get<Item>()) item->busy = false;
    pet->SetEnabled(true);
    Destroy(particles);
    condition->idleTimer = 0;
    condition->FindWayFromHere(ai->agentName);  // a wish may have called the pet somewhere else
    ai->RemoveBehavior(this);
    Destroy(this);
}

void HypnotizeByCatnapBehaviour::OnDisabled() {
    if (!isOver && !Application::Quitting()) Exit();
}

// ---- both ----

void HypnotizeCat::OnStart() {
    if (const Ref<CatnapAI> mind = GetInParents<CatnapAI>()) mind->Leaving.Add(this, &HypnotizeCat::LetGo);
}

void HypnotizeCat::OnDisabled() {
    if (!Application::Quitting()) LetGo();
}

void HypnotizeCat::LetGo() {
    if (const Ref<HypnotizeByCatnapBehaviour> waiting = std::exchange(hypnotized, nullptr);
        waiting && waiting->IsWaiting())
        waiting->Exit();
    isActive = false;
}

void HypnotizeCat::Activate(Ref<Item> item, Ref<IItemHolder> holder) {
    if (isActive) return;
    const Ref<Entity> player = holder ? holder->Holder() : nullptr;
    const Ref<PetAI> mind = item ? item->Get<PetAI>() : nullptr;
    if (!mind || !player) return Log::Error(this, "Cant get - PetAI");
    isActive = true;
    hypnotized = mind->GetEntity().Add<HypnotizeByCatnapBehaviour>();
    mind->AddBehavior(Ref<PetBehaviour>(hypnotized));
    hypnotized->PutOnTheGround(player, {.sit = _standAnimation,
                                        .hypnotised = _hypnosisCatAnimation,
                                        .firstPhase = _hypnosisCatDurationFirstPhase,
                                        .secondPhase = _hypnosisCatDurationSecondPhase,
                                        .stars = _starsParticles,
                                        .starsPlace = _particlePosition});
    Activated(hypnotized);
    ReportCatnap("cat_hypnosis");
}

// ---- the creature ----

void HypnotizeCatBehaviour::Init(Ref<PetAI> newAi) {
    CatnapBehaviour::Init(newAi);
    _hypnotizeCat->Activated.RemoveAll(this, &HypnotizeCatBehaviour::OnActivated);
    _hypnotizeCat->Activated.Add(this, &HypnotizeCatBehaviour::OnActivated);
}

void HypnotizeCatBehaviour::OnActivated(Ref<HypnotizeByCatnapBehaviour> pet) {
    if (isActive) return;
    guest = pet;
    directionToCat = Normalized(AlongGround(pet->GetEntity().Position() - Body().Position()));
    isActive = true;
}

Routine HypnotizeCatBehaviour::TurnToCat() {
    if (directionToCat == Vec3(0)) co_return;
    Play(glm::dot(directionToCat, Body().Right()) < 0 ? leftAnimation : rightAnimation);
    const Quat from = Body().Rotation(), to = LookRotation(directionToCat);
    for (float share = 0; share < 1;) {
        share += Time::Delta() * _lerpRotationToPlayerSpeed;
        Body().SetRotation(BlendTurn(from, to, share));
        AWAIT(NextFrame());
    }
}

Routine HypnotizeCatBehaviour::Job() {
    AWAIT(TurnToCat());
    if (guest) guest->StartHypnotize();
    Play(anim);
    SetSpiralEyes(true);
    SoundManager::Instance()->PlaySound(_hypnoAudioClip, false, pet->EntityRef());
    AWAIT(Pause(_durationEyesRotation));
}

void HypnotizeCatBehaviour::Exit() {
    CatnapBehaviour::Exit();
    isActive = false;
    if (_hypnotizeCat) _hypnotizeCat->OnFinished();
    SetSpiralEyes(false);
    if (const Ref<HypnotizeByCatnapBehaviour> waiting = std::exchange(guest, nullptr); waiting && waiting->IsWaiting())
        waiting->Exit();
}
