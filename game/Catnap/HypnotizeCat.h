#pragma once
// The creature stares a pet down that the player holds before its face.

#include "engine/render/ParticleEffect.h"
#include "game/Catnap/CatnapBehaviours.h"

/// What the pet does: it sits and waits, is hypnotised, sees stars, and goes its way.
class HypnotizeByCatnapBehaviour final : public PetBehaviour {
public:
    struct Trance {
        Ref<AnimationsContainer> sit, hypnotised;
        float firstPhase = 2, secondPhase = 4;  // seconds: swaying, and seeing stars
        Ref<Entity> stars;                      // a template
        Vec3 starsPlace{0};                     // on the pet
    };
    int priority() const override { return 20; }  // before its wish
    bool IsValid(PetBehaviourCondition&) override { return !isOver; }
    /// Out of the paws, to where they are.
    void PutOnTheGround(Ref<Entity> place, const Trance& newTrance);
    void StartHypnotize() { isWaiting = false; }
    bool IsWaiting() const { return isWaiting; }
    void Enter() override;
    Routine Job() override;
    /// At once, from wherever it has come to.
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
    /// Nobody comes to release it any more.
    void LetGo();
    Ref<HypnotizeByCatnapBehaviour> hypnotized;
    bool isActive = false;
};

/// What the creature does.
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
