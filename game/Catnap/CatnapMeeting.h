#pragma once
// The player before the creature's face, with one of its toys. Both wait for each other: the player is held until the
// creature has turned round, then stands at his place for a while and is let go.

#include "engine/render/ParticleEffect.h"
#include "game/Actions/GameAction.h"
#include "game/Catnap/CatnapBehaviours.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Player/FirstPersonController.h"

class PlayerAnimatorController;
class TakeItemAbility;

/// The player's side.
class CatnapMeeting : public Component {
public:
    void Activate(Ref<Item> item, Ref<IItemHolder> holder);
    /// The creature is ready.
    void LetPlayerBegin() { isWaiting = false; }
    /// At once, from wherever it has come to. As often as you like.
    void Finish();
    bool IsActive() const { return isActive; }

    Event<Vec3> Applied;  // where the player stands
    Event<> Finished;

    void OnStart() override;
    void OnDisabled() override;

    // Set in the template.
    Ref<CarryingCat> _carryingCat;
    float _duration = 4, _delayBackToPosition = 0.5f;  // seconds
    Vec3 place{0, 0, 2};                               // before the creature, in its own space
    float eyeHeight = 0;                               // 0: as ever
    float tilt = 0;                                    // down, degrees
    Ref<HandsAnimationSettings> _handsAnimation;       // may be absent
    FIELDS(_carryingCat, _duration, _delayBackToPosition, place, eyeHeight, tilt, _handsAnimation)

protected:
    virtual bool IsTool(const Item& item) const = 0;
    virtual const char* AnalyticsName() const = 0;
    /// Not to be done with the toy meanwhile.
    virtual Ref<GameAction> ForbiddenWithTool() const = 0;

private:
    void Forbid(bool on);
    Routine Meet();
    Ref<FirstPersonController> player;
    Ref<PlayerAnimatorController> paws;
    Ref<TakeItemAbility> taker;
    Ref<Item> tool;
    RoutineHandle meeting;
    bool isActive = false, isWaiting = false;
};

class MassageCatnap final : public CatnapMeeting {
protected:
    bool IsTool(const Item& item) const override;
    const char* AnalyticsName() const override { return "massage"; }
    Ref<GameAction> ForbiddenWithTool() const override;
};

class MirroringCatnap final : public CatnapMeeting {
protected:
    bool IsTool(const Item& item) const override;
    const char* AnalyticsName() const override { return "hypnosis"; }
    Ref<GameAction> ForbiddenWithTool() const override;
};

/// The creature's side: it turns to the player and lets him begin.
class CatnapMeetingBehaviour : public CatnapBehaviour {
public:
    void Init(Ref<PetAI> newAi) override;
    using CatnapBehaviour::Init;
    bool IsValid(PetBehaviourCondition& blackboard) override { return !blackboard.Deactivating && isActive; }
    void Exit() override;

    Ref<CatnapMeeting> meeting;
    FIELDS(meeting)
    void Check(ContentCheck& check) const override { check.Needs(meeting, "meeting"); }

protected:
    Vec3 directionToPlayer{0};  // as he stood when it began

private:
    void OnApplied(Vec3 playerPosition);
    bool isActive = false;
};

/// Lies down, hums while it is massaged, and gets up again.
class CatnapMassageBehaviour final : public CatnapMeetingBehaviour {
public:
    Routine Job() override;
    void Exit() override;

    Ref<AnimationsContainer> _massageStartAnimation, _massageLeaveAnimation;  // `anim` between them
    Ref<AudioClip> _massageAudioClip = AudioClip::Named("catnap_vibro");
    FIELDS(_massageStartAnimation, _massageLeaveAnimation, _massageAudioClip)

private:
    void StopHumming();
    int hummingSound = -1;
};

/// Hypnotises itself, and is shocked by that.
class CatnapMirrorBehaviour final : public CatnapMeetingBehaviour {
public:
    Routine Job() override;
    void Exit() override;

    Ref<AnimationsContainer> shockAnimation;                       // `anim` before it
    float _durationEyesRotation = 2, _durationHypnoAnimation = 3;  // seconds
    Ref<ParticleEffect> _starsParticles;
    Ref<AudioClip> _shockAudioClip = AudioClip::Named("catnap_shock"),
                   _hypnoAudioClip = AudioClip::Named("catnap_hypno");
    FIELDS(shockAnimation, _durationEyesRotation, _durationHypnoAnimation, _starsParticles, _shockAudioClip,
           _hypnoAudioClip)
};
