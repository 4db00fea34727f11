#pragma once
#include "game/Activities/RewardActivityHighlight.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Markers/Indication/IndicationStrategy.h"

/// An upgrade of a decoration, which is unlocked once.
struct SceneDecorUpgrade {
    std::string id;
    std::vector<Ref<Entity>> items;  // shown once it is unlocked
    bool useLockers = false;
    Ref<Entity> locker;  // shown in their place until then
    bool playSound = true;
    Ref<AudioClip> unlockSoundId = AudioClip::Named("unlock_maternity_box");
    FIELDS(id, items, useLockers, locker, playSound, unlockSoundId)

    void Initialize() const { Show(IsUnlocked()); }
    bool IsUnlocked() const;
    void Unlock() const;

private:
    void Show(bool unlocked) const;
};

/// A broken decoration of the house, such as the aquarium. The player mends it once, then buys upgrades.
class SceneDecor final : public InterfaceApplyItem {
public:
    bool Active() const override { return Enabled() && !IsAllUpgradesUnlocked(); }
    bool CanApply(Ref<Item> item) override { return !item && !IsAllUpgradesUnlocked(); }
    bool CanInteract(Ref<Item> item) override { return !item; }
    bool IsOffer() const override { return true; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    bool IsUnlocked() const;
    bool IsAllUpgradesUnlocked() const { return isComplete; }
    std::string GetBubbleIcon() const {
        return IsUnlocked() || isOpenByDefault ? iconRewardUnlocked : iconRewardLocked;
    }

    void OnEnabled() override;
    void OnStart() override;
    void OnFrame() override { markerIndication.CallStrategyUpdate(Time::Delta()); }
    void OnDisabled() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::string decorId, unlockViewId, upgradeViewId;
    std::string placement = "rew_aquarium_repair";  // of adverts without a window
    bool isOpenByDefault = false;
    std::vector<Ref<Entity>> lockedRenderers, unlockedRenderers, fullUnlockedRenderers;  // its three looks
    std::vector<SceneDecorUpgrade> upgrades;
    EMarkerIndicationType indicationType = EMarkerIndicationType::None;
    std::string iconRewardLocked, iconRewardUnlocked;
    Vec3 shift{0, 0.5f, 0}, shiftBubble{0, 1, 0};
    RewardActivityHighlight highlight;
    FIELDS(decorId, unlockViewId, upgradeViewId, placement, isOpenByDefault, lockedRenderers, unlockedRenderers,
           fullUnlockedRenderers, upgrades, indicationType, iconRewardLocked, iconRewardUnlocked, shift, shiftBubble,
           highlight)
    void Check(ContentCheck& check) const override {
        check.That(!decorId.empty(), "decorId is missing: what is mended is saved under it");
    }

private:
    void OnUnlocked(std::string id);
    void OnUpgraded(std::string id);
    void Watched(bool success);
    void RefreshLooks();
    void RefreshMarker();
    IndicationComponent markerIndication;
    bool isStarted = false;
    bool isComplete = false;  // whether all upgrades are unlocked; kept, because it is asked for in every frame
};
