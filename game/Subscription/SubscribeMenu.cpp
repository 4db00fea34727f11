#include "game/Subscription/SubscribeMenu.h"

#include "engine/platform/Outside.h"
#include "engine/platform/Translations.h"
#include "engine/ui/Element.h"
#include "engine/ui/Image.h"
#include "engine/ui/TranslatedText.h"
#include "game/Adverts/InterstitialAds.h"
#include "game/Common/StringConstants.h"
#include "game/Saving/Saved.h"
#include "game/Shop/IAPService.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

using namespace Corvale::Master;

REGISTER(SubscribeActivatedMenu)
REGISTER(SubscribeMenu, Menu)
REGISTER(NoAdsSubscribeMenuLocalization)
REGISTER(SubscribeNotifyBtn)
REGISTER(SubscribeUiContainer)
REGISTER(UrlButton)
REGISTER(BackgroundImageMover)

static Saved<int> WasBoughtOnce() { return {StringConstants::KEY_IAP_IS_BOUGHT}; }
static Saved<int> HadFirstSession() { return {StringConstants::KEY_SUBSCRIBE_FIRST_SESSION}; }

// ---- "Welcome to the club!" ----

void SubscribeActivatedMenu::OnCreated() {
    GetEntity().FindDeep("btnAccept")->Get<Button>()->onClick.Add(this, &SubscribeActivatedMenu::Accept);
}

void SubscribeActivatedMenu::Initialize(const std::vector<RewardData>& rewards) {
    if (const Ref<Entity> title = GetEntity().Parent()->FindChild("Title"))
        GetEntity().SetSiblingIndex(title->SiblingIndex());  // behind the title and the button to close
    const Ref<Entity> list = GetEntity().FindDeep("rewards");
    if (rewardsView.empty()) rewardsView.push_back(list->FindChild("reward"));
    while (rewardsView.size() < rewards.size()) rewardsView.push_back(Clone(rewardsView.front(), list));
    for (size_t i = 0; i < rewardsView.size(); ++i) {
        rewardsView[i]->SetActive(i < rewards.size());
        if (i >= rewards.size()) continue;
        rewardsView[i]->FindChild("icon")->Get<Image>()->picture = rewards[i].picture;
        ShowText(*rewardsView[i]->FindChild("text"), rewards[i].description);
    }
}

// ---- the window ----

void SubscribeMenu::Check(ContentCheck& check) const {
    check.Needs(_valueTickets, "_valueTickets");
    check.Needs(_subscribeSuccessMenu, "_subscribeSuccessMenu");
}

void SubscribeMenu::OpenFrom(SubscriptionTimeType from) {
    LastSubscriptionTimeType = from;
    UIManager::Instance()->Show<SubscribeMenu>(true, "NoAdsSubscribeMainMenu");
}

void SubscribeMenu::Initialize() {
    OnClick("Close", &SubscribeMenu::Close);
    OnClick("_subscribeButton", &SubscribeMenu::GetSubscribe);
    _subscribeButton = Part<Button>("_subscribeButton");
    _termsText = Part<Label>("descriptionText");
    _subscribeSuccessMenu->OnAccept.Add(this, &SubscribeMenu::Close);
    _subscribeSuccessMenu->Initialize({{"tickets_2", std::to_string(_valueTickets->val)}});
}

void SubscribeMenu::ConfigureText() {
    const bool isFirst = HadFirstSession().Get() != 1;
    HadFirstSession().Set(1);
    if (!isFirst) {
        for (const Ref<Entity>& light : _lightsInButton) Destroy(light);
        _lightsInButton.clear();
        breathingSpeed = _animationSpeedAfterFirstSession;
    }
    const bool isTrial = WasBoughtOnce().Get() != 1;
    const auto fill = [&](const char* term) {
        std::string text = Replace(Translations::Get(term), StringConstants::SYMBOL_HEART_VALUE, "");
        text = Replace(text, StringConstants::SYMBOL_TICKETS_VALUE, std::to_string(_valueTickets->val));
        return Replace(text, StringConstants::SYMBOL_VALUE, _valueSubscribe);
    };
    const bool hasPrice = _valueSubscribe != IAPService::NO_PRICE;
    _subscribeButton->interactable = hasPrice && Corvale::IAP::API::IsInitialized();
    _subscribeButton->text =
        Translations::Get(isFirst ? "UI/offer_sub_bonus_btn" : "UI/Buttoncontinue", "Нет перевода");
    if (hasPrice)
        _subscribeButton->text +=
            " " + fill(isTrial ? "UI/window_subscribe_trial_price_sticker" : "UI/window_subscribe_price_sticker");
    _termsText->text = fill(isTrial ? "UI/vip_desc_GooglePlay" : "UI/vip_desc_no_trial_GooglePlay");
    if (GetEntity().Active()) Breathe();
}

void SubscribeMenu::Breathe() {
    constexpr float seconds = 1;  // to grow, and the same time to shrink
    StopBreathing();
    Tween::Scale(_subscribeButton->EntityRef(), Vec3(1.03f), seconds / breathingSpeed)
        .With(Ease::InOutSine)
        .OnRealTime()
        .Repeat(-1, true);
}

void SubscribeMenu::StopBreathing() {
    Tween::StopAllOf(&_subscribeButton->GetEntity());
    _subscribeButton->GetEntity().SetLocalScale(Vec3(1));
}

void SubscribeMenu::UpdatedPriceValue(const std::string& price) {
    _valueSubscribe = price;
    ConfigureText();
}

void SubscribeMenu::Show(Turn turn) {
    // Hidden here and not in `Hide`, where the window would show its old content once more.
    _subscribeSuccessMenu->GetEntity().SetActive(false);
    SoundingMenu::Show(turn);
    ConfigureText();
    static constexpr const char* reports[][2] = {{"subscription_not_specified", "show_sub_not_specified"},
                                                 {"subscription_on_start", "show_sub_start"},
                                                 {"subscription_banner", "show_sub_banner"},
                                                 {"subscription_button", "show_sub_button"}};
    const auto& [placement, what] = reports[int(LastSubscriptionTimeType)];
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "offer_show", {{placement, what}});
    Ads::HideBanner();
}

void SubscribeMenu::Hide(Turn turn) {
    if (!Ads::Settings().AppOpenAdsActive) Ads::SetAppOpenEnabled(true);
    SoundingMenu::Hide(turn);
    StopBreathing();
    UIManager::RefreshBanner();
    if (!InterstitialAds::Instance()->IsAnyCountdownActive()) InterstitialAds::Instance()->ResetTimers();
}

void SubscribeMenu::OnSubscribed(bool isSubscribed) {
    if (!isSubscribed || !GetEntity().Active()) return;
    WasBoughtOnce().Set(1);
    _subscribeSuccessMenu->GetEntity().SetActive(true);
}

void SubscribeMenu::GetSubscribe() {
    StopBreathing();
    Tween::PunchScale(_subscribeButton->EntityRef(), Vec3(0.2f), 0.3f, 5)
        .OnRealTime()
        .Then({this, &SubscribeMenu::Breathe});
    uiSoundWindowComponent.ButtonTapSoundPlay();
    SubscribeButtonClicked();
}
void SubscribeMenu::Close() {
    GoBack();
    uiSoundWindowComponent.ButtonTapSoundPlay();
}

void NoAdsSubscribeMenuLocalization::OnEnabled() {
    const std::string text = Translations::ForCount("UI/offer_sub_bonus_ticket_count", valueTickets->val);
    ShowText(GetEntity(), Replace(text, StringConstants::SYMBOL_VALUE, std::to_string(valueTickets->val)));
}

// ---- what opens the window ----

void SubscribeNotifyBtn::OnCreated() {
    const Ref<Button> button = Get<Button>();
    button->badge = "!";
    button->onClick.Add(this, &SubscribeNotifyBtn::Clicked);
}
void SubscribeNotifyBtn::OnEnabled() { Hop(); }
void SubscribeNotifyBtn::OnDisabled() {
    animation.Stop();
    Get<Element>()->motion = {};
}

void SubscribeNotifyBtn::Clicked() {
    Get<Button>()->badge.clear();
    SoundManager::Instance()->PlayUiSound(AudioClipID::button);
    SubscribeMenu::OpenFrom(SubscriptionTimeType::Button);
}

void SubscribeNotifyBtn::Hop() {
    constexpr float seconds = 0.6f;
    const auto move = [element = Get<Element>(), height = hop, length = seconds / repeatInterval](float share) {
        // It hops at the end of each interval.
        const float up = std::sin(std::max(0.0f, 1 - (1 - share) / length) * 3.1415927f);
        element->motion.move = {0, height * up};
        element->motion.scale = 1 + 0.06f * up;
    };
    animation = Tween::Share(Get<Element>().Get(), repeatInterval, move).Repeat(-1);
}

void SubscribeUiContainer::SetActiveObject(bool isAllowedBeActive) {
    _isAllowedBeActive = isAllowedBeActive;
    GetEntity().SetActive(isAllowedBeActive && UIManager::Instance()->ShownHud() == HudScene::House);
}
void SubscribeUiContainer::OnEnabled() {
    if (!_isAllowedBeActive) GetEntity().SetActive(false);
}

void UrlButton::OnCreated() {
    if (const Ref<Button> button = Get<Button>()) button->onClick.Add(this, &UrlButton::Open);
    if (_url.empty()) GetEntity().SetActive(false);
}
void UrlButton::Open() { Browser::Open(_url); }

void BackgroundImageMover::OnFrame() {
    if (_backMoveImage) _backMoveImage->Wander(_xSpeed * Time::RealDelta());
}
