#pragma once
// What the creature does by itself: it strolls, rests, teleports when it is stuck, and leaves.

#include "game/Catnap/CatnapAI.h"
#include "game/Pets/Behaviours/Locomotion.h"

class CarryingCat;

/// Base class for what the creature does without walking.
class CatnapBehaviour : public PetBehaviour {
protected:
    Ref<CatnapAI> Mind() const { return dynamic_cast<CatnapAI*>(ai.Get()); }
    Ref<Pet> Self() const { return ai->Get<Pet>(); }
    void Play(const Ref<AnimationsContainer>& movement);
    /// Plays it to its end.
    Routine PlayThrough(Ref<AnimationsContainer> movement);
    /// Turns the creature on the spot until it faces that direction.
    Routine TurnTo(Vec3 direction);
    void SetBusy(bool busy);
    void SetSpiralEyes(bool on);

public:
    Ref<AnimationsContainer> leftAnimation, rightAnimation;  // clips for turning on the spot
    float rotationSpeed = 90;                                // degrees a second
    FIELDS(leftAnimation, rightAnimation, rotationSpeed)
};

/// Chooses a random free point that is meant for the creature.
class ChooserPointCatnapBehaviour final : public CatnapBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override {
        return blackboard.idleTimer <= 0 && !blackboard.pathIsValid;
    }
    void SetCondition(const std::shared_ptr<PetBehaviourCondition>& newCondition) override;
    void Enter() override { running = false; }  // over at once, so that walking begins in the same frame

    std::vector<int> allowedLevels;  // empty: all
    FIELDS(allowedLevels)
};

/// The creature vanishes and comes back where it first appeared.
class CatnapTeleportBehaviour final : public CatnapBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override { return blackboard.teleporting(); }
    void OnStart() override;
    void Enter() override;
    void Exit() override;
    Routine Job() override;

    bool CanSearchPathToPoi = true;
    Ref<CarryingCat> _carryingCat;
    float _delayBefor = 0.9f, _delayAfter = 1.2f;  // seconds
    Vec3 vfxOffset{0};
    FIELDS(CanSearchPathToPoi, _carryingCat, _delayBefor, _delayAfter, vfxOffset)

private:
    Vec3 _pointToTeleportation{0};
};

/// The creature leaves: it shrinks and is gone.
class DeactivateBehaviour final : public CatnapBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override { return blackboard.Deactivating; }
    void Enter() override;
    void Exit() override;
    Routine Job() override;

    float _delayBefor = 0.9f;  // seconds
    Vec3 _vfxOffset{0}, _deactivationPoint{0, -50, 0};
    Ref<AudioClip> _dissolvedAudioClip = AudioClip::Named("catnap_dissolved");
    FIELDS(_delayBefor, _vfxOffset, _deactivationPoint, _dissolvedAudioClip)
};

/// Like the pets' resting, but the creature holds still for a pet on its back.
class CatnapIdleBehaviour final : public PetIdleBehaviour {
public:
    void Enter() override;

    Ref<CarryingCat> _carryingCat;
    Ref<AnimationsContainer> _standAnimationsContainer;
    FIELDS(_carryingCat, _standAnimationsContainer)
};

class CatnapDoNothingBehaviour final : public DoNothingBehaviour {
public:
    void Enter() override;
    Routine Job() override;

    Ref<CarryingCat> _carryingCat;
    Ref<AnimationsContainer> _standAnimationsContainer;
    FIELDS(_carryingCat, _standAnimationsContainer)
};
