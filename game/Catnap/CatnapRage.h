#pragma once
// When the player throws something at the creature, it gets angry and runs wildly through the yard for a while.

#include "engine/physics/RigidBody.h"
#include "game/Catnap/CarryingCat.h"
#include "game/Pets/Behaviours/Chase.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"

/// Raises `Hit` when a thrown item or pet comes close to the creature while it still flies.
class CatnapHitDetector final : public Component {
public:
    Event<> Hit;

    void OnStart() override;
    void OnDestroyed() override;
    void OnFrame() override;

    float _detectVelocityMagnitude = 0.5f;                // metres a second; a thing that is faster counts as flying
    float _minHitDistance = 2, _minHitDistanceToPet = 2;  // metres
    FIELDS(_detectVelocityMagnitude, _minHitDistance, _minHitDistanceToPet)

private:
    void ItemThrown(Ref<Item> item);
    bool Hits(const Entity& thing, float distance);
    std::vector<Ref<RigidBody>> candidatesItems, trackingItems;  // just thrown; already in flight
    std::vector<Ref<PetAI>> trackingPetAI;
};

class CatnapRageMode final : public Component {
public:
    bool IsActive() const { return isActive; }
    bool IsPossibleStart() const { return _catnapAI && _catnapAI->IsReady(_prohibitiveBehaviour); }
    void OnTimeEnd();

    void OnStart() override;
    void OnFrame() override;

    // Set in the template.
    Ref<CatnapHitDetector> _catnapHitDetector;
    Ref<CarryingCat> _carryingCat;
    Ref<CatnapAI> _catnapAI;
    std::vector<Ref<PetBehaviour>> _prohibitiveBehaviour;  // during these behaviours it does not get angry
    float _duration = 15;                                  // seconds
    FIELDS(_catnapHitDetector, _carryingCat, _catnapAI, _prohibitiveBehaviour, _duration)

private:
    void WasHit();
    float remainingTime = 0;
    bool isActive = false;
};

class CatnapRageBehaviour final : public ClipMovedBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override {
        return _catnapRangeMode && _catnapRangeMode->IsActive() && !blackboard.teleporting();
    }
    void Enter() override;
    void Exit() override;
    Routine Job() override;
    void OnAnimatorMoveCallback() override;

    Ref<AnimationsContainer> jumpAnim, turnLeftAnim, turnRightAnim, waitAnimation;  // `anim` is the run
    Ref<CatnapRageMode> _catnapRangeMode;
    bool isPetRageSoundRepeat = true;
    float _rageEnterSoundRepeatTimeDelay = 10, _delayToChangeDirection = 4;  // seconds
    Ref<AudioClip> _rageEnterAudioClip = AudioClip::Named("catnap_angry"),
                   _rageActiveAudioClip = AudioClip::Named("catnap_angry");
    FIELDS(jumpAnim, turnLeftAnim, turnRightAnim, waitAnimation, _catnapRangeMode, isPetRageSoundRepeat,
           _rageEnterSoundRepeatTimeDelay, _delayToChangeDirection, _rageEnterAudioClip, _rageActiveAudioClip)

private:
    Routine Cry();
    Routine Leap();
    Chase chase;
    RoutineHandle crying;
    int _rageActiveSoundId = -1, _rageEnterSoundIndex = -1;
};
