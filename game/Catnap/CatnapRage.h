#pragma once
// Whoever throws things at the creature makes it angry: it runs through the yard until that is over.

#include "engine/physics/RigidBody.h"
#include "game/Catnap/CarryingCat.h"
#include "game/Pets/Behaviours/Chase.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"

/// Notices what was thrown and comes near while it still flies.
class CatnapHitDetector final : public Component {
public:
    Event<> Hit;

    void OnStart() override;
    void OnDestroyed() override;
    void OnFrame() override;

    float _detectVelocityMagnitude = 0.5f;                // metres a second: it flies
    float _minHitDistance = 2, _minHitDistanceToPet = 2;  // metres
    FIELDS(_detectVelocityMagnitude, _minHitDistance, _minHitDistanceToPet)

private:
    void ItemThrown(Ref<Item> item);
    bool Hits(const Entity& thing, float distance);
    std::vector<Ref<RigidBody>> candidatesItems, trackingItems;  // thrown, and in flight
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
    std::vector<Ref<PetBehaviour>> _prohibitiveBehaviour;  // nothing makes it angry meanwhile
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

    Ref<AnimationsContainer> jumpAnim, turnLeftAnim, turnRightAnim, waitAnimation;  // `anim` is its run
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
