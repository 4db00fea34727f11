#include "game/Offers/ShortageMenus.h"

#include "engine/platform/Translations.h"
#include "engine/ui/TranslatedText.h"
#include "game/Economy/Wallet.h"
#include "game/Effects/FlyingCoins.h"
#include "game/Views/UIManager.h"

using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

REGISTER(NotEnoughLikesMenu, Menu)
REGISTER(NotEnoughZudorirodurMenu, Menu)

// ---- likes ----

void NotEnoughLikesMenu::Initialize() {
    OnClick("Close", &NotEnoughLikesMenu::GoBack);
    OnClick("getLikeByZudorirodurButton", &NotEnoughLikesMenu::BuyLikes);
    closeButton = Part<Button>("Close");
    getLikeByZudorirodurButton = Part<Button>("getLikeByZudorirodurButton");
    getLikeByZudorirodurButton->text = std::to_string(Price());
    ShowText(Part<Label>("getLikeByZudorirodurText")->GetEntity(), "+" + std::to_string(addedLikesByZudorirodur->val));
    getLikesByAdButton = AdButton::On(*this, "getLikesByAdButton", "rew_no_likes");
    getLikesByAdButton->keepsText = true;
    getLikesByAdButton->OnClick().Add(this, &NotEnoughLikesMenu::LikesForAd);
}

void NotEnoughLikesMenu::Show(Turn turn) {
    SetInteractable(true);
    ShowText(getLikesByAdButton->GetEntity(), Translations::ForCount("Park/more_likes", addedLikesByAd->val));
    SoundingMenu::Show(turn);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "qr_meta_activities", "qr_open_window_no_like");
}

void NotEnoughLikesMenu::SetInteractable(bool on) {
    closeButton->interactable = getLikeByZudorirodurButton->interactable = on;
    getLikesByAdButton->SetInteractable(on);
}

void NotEnoughLikesMenu::BuyLikes() {
    uiSoundWindowComponent.ButtonTapSoundPlay();
    SetInteractable(false);
    const Ref<CurrencyManager> currencies = CurrencyManager::Instance();
    if (!currencies->IsCurrencyEnough(CurrencyType::Coin, float(Price()))) {
        GoBack();
        UIManager::Instance()->Show<NotEnoughZudorirodurMenu>();
        return;
    }
    currencies->SubtractCurrencyValue(CurrencyType::Coin, float(Price()));
    Give(addedLikesByZudorirodur->val);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "qr_meta_activities", "qr_like_get_for_coin");
}

void NotEnoughLikesMenu::LikesForAd() {
    uiSoundWindowComponent.ButtonTapSoundPlay();
    SetInteractable(false);
    Give(addedLikesByAd->val);
}

void NotEnoughLikesMenu::Give(int likes) {
    if (ILikes::instance) ILikes::instance->AddLikes(likes);
    FlyingCoinsManager::Instance()->FlyLikes({this, &NotEnoughLikesMenu::Landed});
}

/// Closes the window when the icons have landed, unless the player has already closed it with the Back key.
void NotEnoughLikesMenu::Landed() {
    if (UIManager::Instance()->CurrentView() == Ref<View>(this)) GoBack();
}

void NotEnoughLikesMenu::Check(ContentCheck& check) const {
    check.Needs(addedLikesByZudorirodur, "addedLikesByZudorirodur");
    check.Needs(oneLikeZudorirodurCost, "oneLikeZudorirodurCost");
    check.Needs(addedLikesByAd, "addedLikesByAd");
}

// ---- coins ----

void NotEnoughZudorirodurMenu::Initialize() {
    OnClick("Close", &NotEnoughZudorirodurMenu::GoBack);
    OnClick("openShopButton", &NotEnoughZudorirodurMenu::OpenShop);
    openShopButton = Part<Button>("openShopButton");
    getCoinsButton = AdButton::On(*this, "getCoinsButton", "rew_no_coins");
    getCoinsButton->keepsText = true;
    getCoinsButton->OnClick().Add(this, &NotEnoughZudorirodurMenu::CoinsForAd);
}

void NotEnoughZudorirodurMenu::Show(Turn turn) {
    openShopButton->GetEntity().SetActive(bool(Wallet::openShopAt));
    ShowText(getCoinsButton->GetEntity(), Translations::ForCount("Park/more_coins", addedZudorirodur->val));
    SoundingMenu::Show(turn);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "qr_meta_activities", "qr_open_window_no_coin");
}

void NotEnoughZudorirodurMenu::OpenShop() {
    GoBack();
    // Also closes the wardrobe if the player came from there. Otherwise the shop would lead back to it.
    const Ref<View> behind = UIManager::Instance()->CurrentView();
    if (behind && behind->viewID == "WardrobeMenu") UIManager::Instance()->GoBack();
    if (Wallet::openShopAt) Wallet::openShopAt(CurrencyType::Coin);
}

void NotEnoughZudorirodurMenu::CoinsForAd() {
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Coin, float(addedZudorirodur->val));
    GoBack();
}
