#include "game/Activities/SceneDecor.h"

#include <algorithm>

#include "game/Activities/ActivityShop.h"
#include "game/Activities/UnlockOffer.h"
#include "game/Adverts/RewardAds.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Saving/Saved.h"
#include "game/Sound/SoundManager.h"

REGISTER(SceneDecor, InterfaceApplyItem)

// ---- upgrades ----

static Saved<int> UpgradeFlag(const std::string& id) { return {"scene_decor_upgrade_" + id}; }

bool SceneDecorUpgrade::IsUnlocked() const { return UpgradeFlag(id).Get() == 1; }

void SceneDecorUpgrade::Unlock() const {
    if (playSound) SoundManager::Instance()->PlayUiSound(unlockSoundId);
    UnlockOffer::Remember(UpgradeFlag(id).Key());
    Show(true);
}

void SceneDecorUpgrade::Show(bool unlocked) const {
    if (useLockers) {
        if (locker) locker->SetActive(!unlocked);
        return;
    }
    for (const Ref<Entity>& item : items)
        if (item) item->SetActive(unlocked);
}

// ---- the decoration ----

static Saved<int> DecorFlag(const std::string& id) { return {"scene_decor_" + id}; }

bool SceneDecor::IsUnlocked() const { return DecorFlag(decorId).Get() == 1; }

void SceneDecor::OnEnabled() {
    highlight.Init(this);
    if (isStarted) RefreshMarker();  // the sign was removed when this was switched off
}

void SceneDecor::OnStart() {
    isStarted = true;
    for (const SceneDecorUpgrade& upgrade : upgrades) upgrade.Initialize();
    markerIndication.SetContext({.MarkerTargetTransform = EntityRef(),
                                 .BubbleTargetTransform = EntityRef(),
                                 .Shift = shift,
                                 .ShiftBubble = shiftBubble,
                                 .GetRewardIcon = [this] { return GetBubbleIcon(); }});
    RefreshLooks();
    RefreshMarker();
    Events<SceneDecorEvents>::AddListener(SceneDecorEvents::SceneDecorUnlocked, this, &SceneDecor::OnUnlocked);
    Events<SceneDecorEvents>::AddListener(SceneDecorEvents::SceneDecorUpgraded, this, &SceneDecor::OnUpgraded);
}

void SceneDecor::OnDisabled() {
    highlight.Release();
    markerIndication.Clear();
}

void SceneDecor::OnDestroyed() {
    Events<SceneDecorEvents>::RemoveListener(SceneDecorEvents::SceneDecorUnlocked, this, &SceneDecor::OnUnlocked);
    Events<SceneDecorEvents>::RemoveListener(SceneDecorEvents::SceneDecorUpgraded, this, &SceneDecor::OnUpgraded);
}

void SceneDecor::Apply(Ref<Item> item, Ref<IItemHolder>) {
    if (!CanApply(item)) return;
    const std::string& window = IsUnlocked() || isOpenByDefault ? upgradeViewId : unlockViewId;
    // No callback is needed: the window announces every purchase to all.
    if (IActivityShop::instance && IActivityShop::instance->ShowUnlockWindow(window, {})) return;
    RewardAds::ShowRewardedWithWindow(Callback<bool>(this, &SceneDecor::Watched), placement);
}

/// Called after an advert without a window. The first one mends the decoration, each further one brings an upgrade.
void SceneDecor::Watched(bool success) {
    if (!success) return;
    if (!IsUnlocked() && !isOpenByDefault) return OnUnlocked(decorId);
    for (const SceneDecorUpgrade& upgrade : upgrades)
        if (!upgrade.IsUnlocked()) return OnUpgraded(upgrade.id);
}

void SceneDecor::OnUnlocked(std::string id) {
    if (id != decorId) return;
    UnlockOffer::Remember(DecorFlag(decorId).Key());
    RefreshLooks();
    RefreshMarker();
}

void SceneDecor::OnUpgraded(std::string id) {
    for (const SceneDecorUpgrade& upgrade : upgrades)
        if (upgrade.id == id) upgrade.Unlock();
    RefreshLooks();
    RefreshMarker();
}

void SceneDecor::RefreshLooks() {
    isComplete = std::all_of(upgrades.begin(), upgrades.end(),
                             [](const SceneDecorUpgrade& upgrade) { return upgrade.IsUnlocked(); });
    const bool isUnlocked = IsUnlocked();
    // Parts of the other looks are hidden first, because a part can belong to several looks.
    const std::pair<const std::vector<Ref<Entity>>&, bool> looks[] = {
        {lockedRenderers, !isUnlocked},
        {unlockedRenderers, isUnlocked && !isComplete},
        {fullUnlockedRenderers, isUnlocked && isComplete},
    };
    for (const bool shown : {false, true})
        for (const auto& [parts, isNow] : looks)
            if (isNow == shown)
                for (const Ref<Entity>& part : parts)
                    if (part) part->SetActive(shown);
    highlight.SetActive(!isUnlocked);
}

void SceneDecor::RefreshMarker() {
    if (IsAllUpgradesUnlocked())
        markerIndication.Clear();
    else
        markerIndication.SwitchStrategy(indicationType);
}
