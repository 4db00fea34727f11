#pragma once
// When the player holds a pet in front of the creature's face, the creature hypnotises it.

#include "engine/render/ParticleEffect.h"
#include "game/Catnap/CatnapBehaviours.h"

/// The pet's side: it sits and waits, is hypnotised, sees stars, and walks on.
class HypnotizeByCatnapBehaviour final : public PetBehaviour {
public:
    struct Trance {
        Ref<AnimationsContainer> sit, hypnotised;
        float firstPhase = 2, secondPhase = 4;  // seconds: swaying, and seeing stars
        Ref<Entity> stars;                      // a template
        Vec3 starsPlace{0};                     // relative to the pet
    };
    int priority() const override { return 20; }  // above that of its wish
    bool IsValid(PetBehaviourCondition&) override { return !isOver; }
    /// Takes the pet out of the player's paws and puts it on the ground at `place`.
    void PutOnTheGround(Ref<Entity> place, const Trance& newTrance);
    void StartHypnotize() { isWaiting = false; }
    bool IsWaiting() const { return isWaiting; }
    void Enter() override;
    Routine Job() override;
    /// Lets the pet go at once, whatever stage it has reached.
    void Exit() override;
    void OnDisabled() override;

private:
    void Play(const Ref<AnimationsContainer>& movement);
    void SetSpiralEyes(bool on);
    Trance trance;
    Ref<Entity> particles;
    bool isWaiting = true, isOver = false;
};

class HypnotizeCat final : public Component {
public:
    void Activate(Ref<Item> item, Ref<IItemHolder> holder);
    void OnFinished() { isActive = false; }
    bool IsActive() const { return isActive; }
    Event<Ref<HypnotizeByCatnapBehaviour>> Activated;

    void OnStart() override;
    void OnDisabled() override;

    // Set in the template.
    Ref<AnimationsContainer> _standAnimation, _hypnosisCatAnimation;
    float _hypnosisCatDurationFirstPhase = 2, _hypnosisCatDurationSecondPhase = 4;  // seconds
    Ref<Entity> _starsParticles;
    Vec3 _particlePosition{0};
    FIELDS(_standAnimation, _hypnosisCatAnimation, _hypnosisCatDurationFirstPhase, _hypnosisCatDurationSecondPhase,
           _starsParticles, _particlePosition)

private:
    /// Lets the pet go, because the creature leaves and will not do so.
    void LetGo();
    Ref<HypnotizeByCatnapBehaviour> hypnotized;
    bool isActive = false;
};

/// The creature's side.
class HypnotizeCatBehaviour final : public CatnapBehaviour {
public:
    void Init(Ref<PetAI> newAi) override;
    using CatnapBehaviour::Init;
    bool IsValid(PetBehaviourCondition& blackboard) override { return !blackboard.Deactivating && isActive; }
    Routine Job() override;
    void Exit() override;

    Ref<HypnotizeCat> _hypnotizeCat;
    float _lerpRotationToPlayerSpeed = 4;  // turns a second
    float _durationEyesRotation = 2;       // seconds
    Ref<AudioClip> _hypnoAudioClip = AudioClip::Named("catnap_hypno");
    FIELDS(_hypnotizeCat, _lerpRotationToPlayerSpeed, _durationEyesRotation, _hypnoAudioClip)
    void Check(ContentCheck& check) const override { check.Needs(_hypnotizeCat, "_hypnotizeCat"); }

private:
    void OnActivated(Ref<HypnotizeByCatnapBehaviour> pet);
    Routine TurnToCat();
    Ref<HypnotizeByCatnapBehaviour> guest;
    Vec3 directionToCat{0};
    bool isActive = false;
};
