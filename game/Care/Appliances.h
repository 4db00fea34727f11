#pragma once
#include <optional>

// Taps, heater, dryer, kit: the player switches them, time switches them off again.

#include "engine/animation/Animator.h"
#include "engine/render/ParticleEffect.h"
#include "game/Care/CareTarget.h"
#include "game/Devices/ServingItems.h"

/// The bath's tap; turns itself off after three seconds.
class WaterSwitch final : public HandSwitch {
public:
    void Apply(Ref<Item>, Ref<IItemHolder>) override;
    void OnFrame() override;
    bool IsOn() const { return isOn; }

    Ref<Entity> water;
    FIELDS(water)

private:
    static constexpr float SECONDS_ON = 3;
    void Show(bool on);
    bool isOn = false;
    float timer = 0;
};

class Sink final : public InterfaceApplyItem, public IFillsBottles {
public:
    void StartInteraction(Ref<Item> item, Ref<IItemHolder> holder) override;
    void OnDisabled() override { WaterOff(); }

    Ref<Entity> playerPoint;  // where the player stands to fill a bottle
    Ref<Entity> water;
    FIELDS(playerPoint, water)

private:
    void WaterOff();
    int waterSoundId = -1;
    RoutineHandle ending;
};

class Dryer final : public InterfaceApplyItem {
public:
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    void Stop();
    bool IsOn() const { return isOn; }
    void OnFrame() override;
    void OnDisabled() override { Stop(); }

    Ref<Animator> anim;
    Ref<Entity> fan, air;  // turns and is shown while it works
    float workingTime = 3;
    FIELDS(anim, fan, air, workingTime)

private:
    static constexpr float FAN_SPEED = 720;  // degrees a second
    bool isOn = false;
    int soundID = -1;
};

class Heater final : public HandSwitch {
public:
    void Apply(Ref<Item>, Ref<IItemHolder>) override;
    void OnFrame() override;
    void OnDisabled() override { Switch(false); }
    bool IsOn() const { return isOn; }

    float time = 10;
    Ref<ParticleEffect> heatVfx;
    Ref<Entity> glow;
    FIELDS(time, heatVfx, glow)

private:
    void Switch(bool on);
    bool isOn = false;
    float timer = 0;
    int workSound = -1;
};

class FirstAidKit final : public CareTarget {
public:
    void Apply(Ref<Item>, Ref<IItemHolder>) override;
    void OnFrame() override;
    /// Like a door, it works with something in the paws, which they keep.
    bool CanApply(Ref<Item>) override { return true; }
    /// Whether it must be opened first to reach the item, which may also lie elsewhere.
    bool HidesInside() const { return inside ? isGuarding : !isOpened; }

    Ref<Entity> door;
    Vec3 openedDoorRotation{0, 110, 0}, closedDoorRotation{0};
    float rotationSpeed = 50;  // degrees a second
    Ref<Item> inside;          // the item in the kit; cannot be taken while the door is closed; may be absent
    FIELDS(door, openedDoorRotation, closedDoorRotation, rotationSpeed, inside)

private:
    static constexpr float DEPTH = 0.4f;  // metres
    void GuardInside();
    /// Keeps the item still: on the narrow shelf, physics would make a small thing tremble for ever.
    void HoldInside();
    bool isOpened = false, isGuarding = false;
    std::optional<Vec3> shelf;  // where the thing lies
};

class Trashbin final : public InterfaceApplyItem {
public:
    bool Active() const override { return interactable; }
    bool CanApply(Ref<Item>) override { return interactable; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    void Open() { SetOpened(true); }
    void Close() { SetOpened(false); }
    void SetInteractableState(bool state) { interactable = state; }
    /// Shows that a pet sits in it.
    void VFXState(bool shown);
    bool IsOpened() const { return opened; }
    void OnStart() override { SetOpened(opened); }
    void OnFrame() override;

    Ref<Animator> anim;
    Ref<Entity> cap;
    Vec3 openedCapPos{-100, 0, 0}, closedCapPos{0};
    std::vector<Ref<Entity>> vfx;
    bool useAnim = false;  // the animator moves the lid
    bool opened = true, interactable = false;
    FIELDS(anim, cap, openedCapPos, closedCapPos, vfx, useAnim, opened, interactable)

private:
    void SetOpened(bool state);
    bool isRumbling = false;
    float rumble = 0;  // seconds of this round
};
