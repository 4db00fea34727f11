#pragma once
// What a pet does at a device: in the pool, on the swing, before the tablet. The device adds such a behaviour to the
// pet and later removes it.

#include "game/Doors/Door.h"
#include "game/Pets/PetAI.h"

class Pet;

/// Lets the clips move the pet: over the ground while its physical body is enabled, otherwise freely through the air.
class ClipMovedBehaviour : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition&) override { return true; }
    void OnAnimatorMoveCallback() override;

protected:
    void Play(const Ref<AnimationsContainer>& movement);
    /// Plays the movement and waits until it ends, or for `otherwise` seconds when the pet has no such clip.
    Routine PlayThrough(Ref<AnimationsContainer> movement, float otherwise);

    bool applyRootMotion = false, applyGravity = false;
    float gravity = 0, scaleXZ = 1, scaleY = 1;
};

/// Plays the clips that a device chooses, such as riding the train or standing on a board.
class PlayAnimationBehaviour final : public ClipMovedBehaviour {
public:
    void Enter() override;
    void PlayAnimation(Ref<AnimationsContainer> newAnim, bool withRootMotion);
};

/// Shows a splash and leaves a puddle on the floor under that place.
void SplashOnFloor(Vec3 at);

/// For a pet that has fallen into the pool: it swims to the nearest exit, climbs out and shakes itself. Then the
/// behaviour destroys itself.
class SwimmPoolBehaviour final : public ClipMovedBehaviour {
public:
    int priority() const override { return 14; }
    void Enter() override;
    void Exit() override;
    Routine Job() override;

    Ref<AnimationsContainer> swimAnim, jumpAnim, petShakingAnim;
    std::vector<Ref<Entity>> exitPoints;  // at the edge, facing out
    std::optional<float> surface;         // height of the water
    FIELDS(swimAnim, jumpAnim, petShakingAnim, exitPoints, surface)

    void OnAnimatorMoveCallback() override;

private:
    Routine ClimbOut();

    static constexpr float WATER_LINE = 0.15f;                 // metres from a swimming pet's feet up to the surface
    static constexpr float LEAP = 0.8f, LEAP_SECONDS = 0.75f;  // metres from the exit point to where the pet lands
    bool isSwimming = false;
    Ref<Entity> exitPoint;
};

/// Pushes an open door shut. No pet has this behaviour, because other pets cannot open a closed door: they would have
/// to wait for the player.
class CloseDoorBehaviour final : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition&) override { return IsOpen(); }
    Routine Job() override;
    void Exit() override;
    void OnAnimationEvent(const std::string& event) override;

    Ref<Door> door;
    int doorState = 1;  // the pet closes the door only from this state
    FIELDS(door, doorState)

private:
    bool IsOpen() const { return door && door->GetState() == doorState; }
};

/// What a pet on the swing needs to know of it.
class ISwing {
public:
    virtual ~ISwing() = default;
    virtual bool IsSwinging() const = 0;
    /// To be called when that pet has got off.
    virtual void Remove(Ref<Item> item) = 0;
};

/// The pet sits on a swing and gets off a second after the swing has come to rest.
class PetOnSwingBehaviour final : public PetBehaviour {
public:
    int priority() const override { return 11; }
    bool IsValid(PetBehaviourCondition&) override { return true; }
    void SetPet(Ref<PetAI> newPet) { currentPet = newPet; }
    void Enter() override;
    void Exit() override;
    void OnFrame() override;

    Ref<AnimationsContainer> useAnim;
    Ref<ISwing> swing;
    FIELDS(useAnim, swing)

private:
    void GetOff();
    Ref<PetAI> currentPet;
    float timer = 0;
};

/// The pet sits on the seesaw and gets off when nobody has rocked it for a while.
class PetOnTeeterboardBehaviour final : public PetBehaviour {
public:
    int priority() const override { return 11; }
    bool IsValid(PetBehaviourCondition&) override { return true; }
    void DropTimer() { _sitTime = 0; }
    void Enter() override;
    void Exit() override;
    void OnFrame() override;
    Event<Ref<PetOnTeeterboardBehaviour>> onExit;
    bool IsGetOutTimerActive = true;

    int _sitTimeMax = 10;  // seconds
    FIELDS(_sitTimeMax)

private:
    float _sitTime = 0;
};

// ---- places that a pet walks to and stays at ----

/// The tablet and the maternity box put a pet into its exact place when it has arrived.
class IPetTab {
public:
    virtual ~IPetTab() = default;
    virtual void PetOnTab(Ref<Pet> pet) = 0;
};
class IMaternityBox {
public:
    virtual ~IMaternityBox() = default;
    virtual void PlaceMother(Ref<Pet> pet) = 0;
    virtual void PlaceKitten(Ref<Pet> pet) = 0;
};

/// The pet walks to `myPoi` and stays there until the device lets it go.
class StayingBehaviour : public PetBehaviour {
public:
    /// Devices lend the same behaviour to one pet after another, so what the last one left behind is reset.
    void Init(Ref<PetAI> newAi) override;
    using PetBehaviour::Init;
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    /// Frees the point. To be called before the behaviour is removed from the pet.
    void Stop();

    Ref<PointOfInterest> myPoi;
    FIELDS(myPoi)

protected:
    virtual void Settle(Ref<Pet> self) = 0;

private:
    bool poiSetted = false;
};

class PetTabBehaviour final : public StayingBehaviour {
public:
    int priority() const override { return 12; }

protected:
    void Settle(Ref<Pet> self) override;
};

class KittenLayingBehaviour final : public StayingBehaviour {
public:
    Event<> OnLay;

protected:
    void Settle(Ref<Pet> self) override;
};

class PregnantLayingBehaviour final : public StayingBehaviour {
public:
    Event<> OnLay;

protected:
    void Settle(Ref<Pet> self) override;
};
