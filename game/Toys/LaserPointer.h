#pragma once
#include "engine/physics/Physics.h"
#include "game/Items/Item.h"
#include "game/Pets/Character.h"

class Wish;
class WishBehaviour;

/// A wish to chase the light.
class ILaserWish {
public:
    virtual ~ILaserWish() = default;
    /// How near the light must come.
    virtual float SatisfyRadius() const = 0;
    /// Lets the pet stop what it does and chase the light.
    virtual void StartNow() = 0;
};

/// While it is held it throws a red dot on whatever the player looks at, and a pet near that chases it.
class LaserPointer final : public Item {
public:
    void Taked(Ref<IItemHolder> newHolder) override;
    void Throwed(Vec3 direction) override;
    void Released() override;
    void Removed() override;
    void OnUpdate() override;
    void OnStep() override;
    void OnDisabled() override { TurnOff(); }

    /// Whether the player may take it: only once it is unlocked.
    void SetActive(bool active);
    bool IsOn() const { return isOn; }
    /// Where the dot is.
    Vec3 LaserPointPosition() const { return pointPosition; }

    bool RewardActivated = true;  // false while it is locked; set by its lock

    // Set in the scene.
    Ref<Entity> laserFX;      // the dot
    Ref<Entity> tip;          // where the beam begins; itself without one
    Vec3 direction{0, 0, 1};  // of the beam, in its own space
    float offset = 0.01f;     // of the dot from the surface, metres
    Ref<Wish> wishTemplate;   // the wish that pets near the dot get
    float maxDistance = 100;
    std::vector<std::string> passes{"Player", "PlayerBarrier"};  // layers that the beam goes through
    FIELDS(laserFX, tip, direction, offset, maxDistance, passes, wishTemplate)

private:
    void TurnOn();
    void TurnOff();
    uint32_t Solids() const;
    Vec3 Start() const { return tip ? tip->Position() : GetEntity().Position(); }
    std::optional<CastHit> FirstOnWay(Vec3 from, Vec3 way) const;
    std::optional<CastHit> Aim();
    /// Places the wish on the first free pet that the dot comes near.
    Routine FindCats();
    bool IsNear(const Character& pet, float radius) const;

    bool isOn = false;
    std::optional<CastHit> hit;
    Vec3 pointPosition{0};
    Ref<Entity> laserPoint;
    Ref<WishBehaviour> wishInst;
    RoutineHandle searching;
};
