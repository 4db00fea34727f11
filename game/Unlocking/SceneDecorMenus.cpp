#include "game/Unlocking/SceneDecorMenus.h"

#include <algorithm>

#include "engine/platform/Translations.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Saving/Saved.h"
#include "game/Views/UIManager.h"

using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

REGISTER(UnlockSceneDecorMenu, RewardActivityMenu)
REGISTER(UpgradeSceneDecorCard)
REGISTER(UpgradeSceneDecorMenu, Menu)

// ---- mending ----

void UnlockSceneDecorMenu::Give() {
    Events<SceneDecorEvents>::Invoke(SceneDecorEvents::SceneDecorUnlocked, decorId);
    onWatched(true);
    if (GetEntity().ActiveSelf()) UIManager::Instance()->Hide(Ref<View>(this));
    UIManager::Instance()->Show<UpgradeSceneDecorMenu>(true, upgradeViewId);
}

void UnlockSceneDecorMenu::ReportAdvert() {
    if (!watchKey.empty() && !fixWatchKey.empty())
        Analytics::SendEvent(AnalyticsProviderType::AppMetrica, rewardWatchKey, {{watchKey, fixWatchKey}});
}

void UnlockSceneDecorMenu::Check(ContentCheck& check) const {
    RewardActivityMenu::Check(check);
    check.That(!decorId.empty(), "decorId is missing: nobody would learn that it is mended");
}

// ---- what it can have ----

void UpgradeSceneDecorCard::Initialize() {
    if (upgradeId.empty()) upgradeId = Name();
    adButton = AdButton::On(GetEntity(), "rew_" + upgradeId);
    if (adButton) adButton->OnClick().Add(this, &UpgradeSceneDecorCard::Upgrade);
    RefreshButtons();
}

void UpgradeSceneDecorCard::SetUpgraded(bool value) {
    if (isUpgraded == value) return;
    isUpgraded = value;
    RefreshButtons();
    if (isUpgraded && adButton) {
        const bool isLastKeyAlone = std::count(analyticsKey.begin(), analyticsKey.end(), '>') % 2 == 1;
        adButton->SendAnalytics(analyticsKey + (isLastKeyAlone ? ">" : ""));  // a key without a value gets an empty one
    }
    OnUpgraded(this);
}

void UpgradeSceneDecorCard::RefreshButtons() {
    if (adButton) adButton->SetEnabled(!isUpgraded);
    if (const Ref<Card> card = Get<Card>(); card && isUpgraded)
        card->Show(CardState::Own, Translations::Get(ownedTerm));
}

void UpgradeSceneDecorCard::Save() const { Saved<int>(upgradeId).Set(isUpgraded); }
void UpgradeSceneDecorCard::Load() {
    isUpgraded = Saved<int>(upgradeId).Get() == 1;
    RefreshButtons();
}

void UpgradeSceneDecorMenu::Initialize() {
    OnClick("Close", &UpgradeSceneDecorMenu::GoBack);
    for (const Ref<Card>& card : GetAllInChildren<Card>(true)) {
        Ref<UpgradeSceneDecorCard> upgrade = card->Get<UpgradeSceneDecorCard>();
        if (!upgrade) upgrade = card->GetEntity().Add<UpgradeSceneDecorCard>();
        upgrade->ownedTerm = viewID + "/Owned";
        upgrade->Initialize();
        upgrade->OnUpgraded.Add(this, &UpgradeSceneDecorMenu::Upgraded);
        upgrade->Load();
    }
}

void UpgradeSceneDecorMenu::Show(Turn turn) {
    SoundingMenu::Show(turn);
    if (isPlaySoundOnShow) SoundManager::Instance()->PlayUiSound(onShowAudioClipId);
}

void UpgradeSceneDecorMenu::Upgraded(Ref<UpgradeSceneDecorCard> card) {
    card->Save();
    UIManager::Instance()->Hide(Ref<View>(this));
    Events<SceneDecorEvents>::Invoke(SceneDecorEvents::SceneDecorUpgraded, card->upgradeId);
}
