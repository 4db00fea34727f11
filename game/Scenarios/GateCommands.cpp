// Commands that allow and forbid what the player and the game may do.
#include "game/Actions/Allower.h"
#include "game/Activities/RewardActivityHighlight.h"
#include "game/Common/SceneObject.h"
#include "game/PointsOfInterest/PointGroups.h"
#include "game/Saving/SaveHolder.h"
#include "game/Scenarios/Scenario.h"
#include "game/Unlocking/DecorationItemsBox.h"
#include "game/Wishes/WishesManager.h"
#include "services/master/ads/Ads.h"

namespace Purrwick::Scenarios {

using Gate = Ref<GameAction> GameActionsManager::*;

void SetGate(Gate which, bool isOpen) {
    const Ref<GameAction> action = (*GameActionsManager::Instance()).*which;
    GameAction::Forbid({action}, std::string(Scenario::forbidder), !isOpen);
}
void SetWishes(bool isEnabled) {
    SetGate(&GameActionsManager::activateWish, isEnabled);
    WishesManager::Instance()->SetDisabledWishesAutoAdd(!isEnabled);
}

template <Gate Which> class GateCommand final : public Command {
public:
    void Execute() override { SetGate(Which, isEnabled); }
    bool isEnabled = false;
    FIELDS(isEnabled)
};
using SetDailyRewardEnabledCommand = GateCommand<&GameActionsManager::showDeilyRewards>;
using SetInterstitialsEnabledCommand = GateCommand<&GameActionsManager::showInterstitial>;
using SetShowAdsEnabledCommand = GateCommand<&GameActionsManager::showAds>;
using SetShowVavezeviOnLevelUpEnabledCommand = GateCommand<&GameActionsManager::showVavezeviOnLevelUp>;

class SetWishesActivationEnabledCommand final : public Command {
public:
    void Execute() override { SetWishes(isEnabled); }
    bool isEnabled = false;
    FIELDS(isEnabled)
};

class SetFeaturesMaskCommand final : public Command {
public:
    void Execute() override {
        SetGate(&GameActionsManager::showInterstitial, interstitials);
        SetGate(&GameActionsManager::showVavezeviOnLevelUp, showVavezeviOnLevelUp);
        const Ref<GameActionsManager> actions = GameActionsManager::Instance();
        SetGate(&GameActionsManager::showDeilyRewards, showDailyReward);
        if (showDailyReward) Allower::Join(actions->showDeilyRewards);
        SetGate(&GameActionsManager::showRewardActivities, showRewardActivities);
        if (showRewardActivities) Allower::Join(actions->showRewardActivities);
        SetWishes(wishesActivation);
        SetGate(&GameActionsManager::decorationItemsBox, decorationItemsBox);
        const Ref<DecorationItemsReward> boxes = SceneObject::Find<DecorationItemsReward>();
        if (decorationItemsBox && boxes) boxes->TryActivateBox();
        SaveHolder::SaveService()->Enabled = saves;
        Corvale::Master::Ads::SetRewardsFallbackMode(!rewardsDontFallback);
    }
    bool interstitials = false, showVavezeviOnLevelUp = false, showDailyReward = false, showRewardActivities = false,
         wishesActivation = false, decorationItemsBox = false, saves = false, rewardsDontFallback = false,
         fakeAdIfNotReward = false;  // the last one is kept for older stories and has no effect
    FIELDS(interstitials, showVavezeviOnLevelUp, showDailyReward, showRewardActivities, wishesActivation,
           decorationItemsBox, saves, rewardsDontFallback, fakeAdIfNotReward)
};

class SetRewardActivitiesHighlightActive final : public Command {
public:
    void Execute() override { RewardActivityHighlight::SetEnabled(value); }
    bool value = false;
    FIELDS(value)
};

/// Allows or forbids pets to choose high places by themselves.
class SetHighgroundPointsOfInterestsActive final : public Command {
public:
    void Execute() override {
        if (const Ref<HighgroundPointsOfInterest> points = Scenes::Find<HighgroundPointsOfInterest>())
            points->SetRandomSelectionActive(value);
    }
    bool value = false;
    FIELDS(value)
};

}  // namespace Purrwick::Scenarios

#define GATE_COMMAND(name) REGISTER(Purrwick::Scenarios::name, Purrwick::Scenarios::Command)
GATE_COMMAND(SetDailyRewardEnabledCommand)
GATE_COMMAND(SetInterstitialsEnabledCommand)
GATE_COMMAND(SetShowAdsEnabledCommand)
GATE_COMMAND(SetShowVavezeviOnLevelUpEnabledCommand)
GATE_COMMAND(SetWishesActivationEnabledCommand)
GATE_COMMAND(SetFeaturesMaskCommand)
GATE_COMMAND(SetRewardActivitiesHighlightActive)
GATE_COMMAND(SetHighgroundPointsOfInterestsActive)
