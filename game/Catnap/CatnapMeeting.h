#pragma once
// The player stands in front of the creature's face and uses one of its toys. There are two sides that wait for each
// other: the player is held until the creature has turned round, then uses the toy for a few seconds and is let go.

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
    /// To be called when the creature is ready.
    void LetPlayerBegin() { isWaiting = false; }
    /// Lets the player go at once, whatever stage the meeting has reached. May be called more than once.
    void Finish();
    bool IsActive() const { return isActive; }

    Event<Vec3> Applied;  // where the player stands
    Event<> Finished;

    void OnStart() override;
    void OnDisabled() override;

    // Set in the template.
    Ref<CarryingCat> _carryingCat;
    float _duration = 4, _delayBackToPosition = 0.5f;  // seconds
    Vec3 place{0, 0, 2};                               // of the player, relative to the creature
    float eyeHeight = 0;                               // metres above the player's feet; 0: as usual
    float tilt = 0;                                    // of the player's head, in degrees down
    Ref<HandsAnimationSettings> _handsAnimation;       // may be absent
    FIELDS(_carryingCat, _duration, _delayBackToPosition, place, eyeHeight, tilt, _handsAnimation)

protected:
    virtual bool IsTool(const Item& item) const = 0;
    virtual const char* AnalyticsName() const = 0;
    /// The action that the player must not do with the toy during the meeting.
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

/// The creature's side: it turns to the player and lets the player begin.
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
    Vec3 directionToPlayer{0};  // at the beginning of the meeting

private:
    void OnApplied(Vec3 playerPosition);
    bool isActive = false;
};

/// The creature lies down, hums while the player massages it, and gets up again.
class CatnapMassageBehaviour final : public CatnapMeetingBehaviour {
public:
    Routine Job() override;
    void Exit() override;

    Ref<AnimationsContainer> _massageStartAnimation, _massageLeaveAnimation;  // `anim` is played between them
    Ref<AudioClip> _massageAudioClip = AudioClip::Named("catnap_vibro");
    FIELDS(_massageStartAnimation, _massageLeaveAnimation, _massageAudioClip)

private:
    void StopHumming();
    int hummingSound = -1;
};

/// The player shows the creature a mirror: it hypnotises itself and is shocked.
class CatnapMirrorBehaviour final : public CatnapMeetingBehaviour {
public:
    Routine Job() override;
    void Exit() override;

    Ref<AnimationsContainer> shockAnimation;                       // `anim` is played before it
    float _durationEyesRotation = 2, _durationHypnoAnimation = 3;  // seconds
    Ref<ParticleEffect> _starsParticles;
    Ref<AudioClip> _shockAudioClip = AudioClip::Named("catnap_shock"),
                   _hypnoAudioClip = AudioClip::Named("catnap_hypno");
    FIELDS(shockAnimation, _durationEyesRotation, _durationHypnoAnimation, _starsParticles, _shockAudioClip,
           _hypnoAudioClip)
};
