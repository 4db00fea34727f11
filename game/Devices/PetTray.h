#pragma once
#include "engine/animation/Animator.h"
#include "game/Devices/AutomatedDevice.h"

/// Whatever cleans the tray: the litter scoop.
class ICleansTray {
public:
    virtual ~ICleansTray() = default;
};

class PetTray final : public AutomatedDevice {
public:
    bool CanApply(Ref<Item> item) override;
    bool IsAppropriateItem(Ref<Item> item) override;
    std::optional<Vec3> TouchedPlace(Ref<Item>) override;
    void StartInteraction(Ref<Item> item, Ref<IItemHolder> holder) override;
    void OnCreated() override;

    /// The pet begins; the tray is no longer ready for another.
    void StartFillUp() { isReady = false; }
    void FillUp();
    bool IsPooActive() const { return poo && Content()->ActiveSelf(); }
    /// The pet has left.
    void SetFree();
    void RemovePoopByPlayer();

    // Set in the scene.
    Ref<Entity> poo, pooOnAutoHand;
    Ref<Animator> anim;
    float cleanDuration = 1, removePoopDelay = 1, unBusyDelay = 8, hideHandPoopDelay = 1;
    FIELDS(poo, pooOnAutoHand, anim, cleanDuration, removePoopDelay, unBusyDelay, hideHandPoopDelay)

protected:
    const char* saveDataKey() const override { return "AutoTray"; }
    Ref<Entity> Content() const override { return InLook(poo); }
    bool ConfirmReady() override { return !IsPooActive() && !(IsAutomatedMode() && isBusy); }
    void OnDataLoading() override;

private:
    /// Leads the player to where the scoop reaches the dirt.
    void BringPlayer() const;
    void ShowPoo(bool shown);
    void CloseCap();
    void CapIsClosed();
    void PlaySelfClean();
    Routine SelfClean();
    bool isBusy = false;  // refilling or cleaning itself
};
