#pragma once
// What the player carries to care for a pet.

#include "engine/physics/Physics.h"
#include "engine/render/ParticleEffect.h"
#include "game/Devices/PetTray.h"
#include "game/Items/Item.h"
#include "game/Items/Toss.h"

class Shampoo final : public Item {
public:
    void Use() override;
    void StopUse() override;
    void OnUpdate() override;

    Ref<Entity> vfx;
    FIELDS(vfx)

private:
    Routine Pump();
    RoutineHandle pumping;
};

class Hairbrush final : public Item {
public:
    void Use() override;
    void StopUse() override;
    void Released() override;
    void OnUpdate() override;

    Ref<Entity> vfx;
    FIELDS(vfx)

private:
    float timer = -1;  // seconds until the hairs fly
};

/// Digs into the litter tray, then tips into a bag.
class Scoop final : public Item, public ICleansTray {
public:
    void OnCreated() override;
    void OnAnimationEvent(const std::string& event) override;

    Ref<Entity> poop;
    Ref<Item> bag;
    Ref<PetTray> tray;
    FIELDS(poop, bag, tray)

private:
    void TidyUp();
    /// Into the bin beside the tray, if that is open.
    void ThrowBagAway();
    void PutBagAway();
    Tween flying;  // the bag
    bool finished = true;
};

/// Removes the spots of dirt that its nozzle touches. That slides over the ground before the player.
class VacuumCleaner final : public Item, public ITriggerListener {
public:
    void Taked(Ref<IItemHolder> newHolder) override;
    void Throwed(Vec3 direction) override;
    void Dropped(Vec3 force) override { Throwed(force); }
    void Removed() override;
    void OnTriggerEnter(Collider& other) override;
    void OnUpdate() override;

    Ref<Entity> nozzle;
    FIELDS(nozzle)

private:
    void SwitchOff();
    /// Where the nozzle lies.
    Vec3 SweptPlace();
    int startSound = -1, loopSound = -1;
    float lowered = 0;         // share of the way from the paw to the ground
    float pushedAhead = 0.5f;  // metres from the player to the nozzle
};

/// Parts fighting pets; works on them from afar.
class WaterSpray final : public Item, public IUsable {
public:
    bool CanUse(Ref<Object> interactable) override;
    void UseProcess(const std::string&) override {}
    void Use() override {}
    void OnAnimationEvent(const std::string& event) override;

    Ref<ParticleEffect> sprayFX;
    FIELDS(sprayFX)
};

class Vitamins final : public Item {};
class Yummy final : public Item {};
