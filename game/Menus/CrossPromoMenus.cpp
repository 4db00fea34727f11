#include "game/Menus/CrossPromoMenus.h"

#include <cmath>

#include "engine/platform/Outside.h"
#include "engine/platform/Translations.h"
#include "engine/tween/Tween.h"
#include "game/Common/Utils.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

using namespace Corvale::Master;

REGISTER(Game::Scripts::Menus::CrossPromoScroll::CrossPromoItem)
REGISTER(Game::Scripts::Menus::CrossPromoScroll::CrossPromoScrollMenu, Menu)
REGISTER(Game::Scripts::Menus::CrossPromoScroll::CrossPromoNotify, Game::Scripts::Menus::NotifyButton)
REGISTER(Game::Scripts::Menus::CrossPromoScroll::CrossPromoMenu, Menu)

namespace Game::Scripts::Menus::CrossPromoScroll {

namespace {

/// A hop with a turn.
void HopPicture(const Ref<Entity>& picture) {
    const Ref<Element> element = picture ? picture->Get<Element>() : nullptr;
    if (!element) return;
    Tween::Share(element.Get(), 0.7f, [element](float share) {
        element->motion.move.y = 26 * std::sin(share * 3.14159265f);
        element->GetEntity().SetLocalRotation(FromAxis(FORWARD, 14 * std::sin(share * 6.2831853f)));
    }).OnRealTime();
}

}  // namespace

// ---- a card ----

void CrossPromoItem::SetUp(const CrossPromoItemSettings& settings) {
    crossPromoItemSettings = settings;
    if (const Ref<Card> card = Get<Card>()) card->isNew = settings.IsNew;
    const Ref<Entity> button = GetEntity().FindChild("button");
    if (const Ref<Button> face = button ? button->Get<Button>() : nullptr)
        face->onClick.Add(this, &CrossPromoItem::GoToURL);
}

void CrossPromoItem::PlayAnimationWithDelay(float delay) {
    tweenAnimationCall.Stop();
    tweenAnimationCall = CallLaterReal(this, delay, {this, &CrossPromoItem::Play});
}
void CrossPromoItem::Play() { HopPicture(GetEntity().FindChild("icon")); }
void CrossPromoItem::OnDisabled() { tweenAnimationCall.Stop(); }

void CrossPromoItem::GoToURL() {
    const std::string& address = GetPlatformSpecificUrl();
    if (address.empty()) return MyDebug::LogError(crossPromoItemSettings.Name + " url is empty", this);
    OnPlayButtonClick();
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities",
                         {{"cross_promo_games_tap", "crosspromo_" + crossPromoItemSettings.Name}});
    Browser::Open(address);
}

// ---- the row ----

void CrossPromoScrollMenu::Initialize() {
    for (const CrossPromoItemSettings& game : games) {
        const Ref<Entity> card = GetEntity().FindDeep(game.card);
        if (!card) {
            Log::Error(this, "There is no card '" + game.card + "' for " + game.Name + ", left out");
            continue;
        }
        const Ref<CrossPromoItem> item = card->Add<CrossPromoItem>();
        item->SetUp(game);
        item->OnPlayButtonClick.Add({this, [this] { GoBack(); }});
        crossPromoItems.push_back(item);
    }
    scrollbar = GetInChildren<ScrollArea>(true);
    OnClick("Close", &CrossPromoScrollMenu::Close);
}

void CrossPromoScrollMenu::Show(Turn turn) {
    for (const Ref<CrossPromoItem>& item : crossPromoItems)
        item->Get<Card>()->label = Translations::Get("CrossPromoMenu/look", "Look");
    Menu::Show(turn);
    if (std::exchange(wasOpened, true) && scrollbar)
        scrollbar->ScrollTo(Vec2(0));
    else
        scrolling = StartRoutine(AnimateScrollbarToZero(firstOpenScrollBarUpdateTime));
    Ads::HideBanner();
    LaunchItemsAnimation();
}

Routine CrossPromoScrollMenu::AnimateScrollbarToZero(float duration) {
    AWAIT(NextFrame());  // in the next frame the row has its final length
    if (!scrollbar) co_return;
    const float from = scrollbar->Scrolled().x;
    for (float elapsed = 0; elapsed < duration; elapsed += Time::RealDelta()) {
        scrollbar->ScrollTo({from * (1 - Clamp01(elapsed / duration)), 0});
        AWAIT(NextFrame());
    }
    scrollbar->ScrollTo(Vec2(0));
}

void CrossPromoScrollMenu::LaunchItemsAnimation() const {
    for (size_t i = 0; i < crossPromoItems.size(); ++i)
        crossPromoItems[i]->PlayAnimationWithDelay(delayStepToAnimateItems * float(i));
}

void CrossPromoScrollMenu::Hide(Turn turn) {
    Menu::Hide(turn);
    Ads::ShowBanner();
    scrolling.Stop();
}

void CrossPromoScrollMenu::Close() {
    uiSoundWindowComponent.ButtonTapSoundPlay();
    GoBack();
}

void CrossPromoNotify::Open() const { UIManager::Instance()->Show<CrossPromoScrollMenu>(); }

// ---- side by side ----

void CrossPromoMenu::Check(ContentCheck& check) const {
    check.Needs(image, "image");
    check.Needs(parent, "parent");
}

void CrossPromoMenu::Initialize() {
    for (size_t i = 0; i < promos.size(); ++i) {
        const Ref<Entity> look = promos[i].card ? promos[i].card->GetEntity().FindChild("look") : nullptr;
        if (const Ref<Button> button = look ? look->Get<Button>() : nullptr)
            button->onClick.Add({this, [this, i] { PlaySound(), GoToURL(int(i)); }});
    }
    if (const Ref<Button> look = Part<Button>("btnLook")) look->onClick.Add({this, [this] { PlaySound(), GoToURL(); }});
    OnClick("Close", &CrossPromoMenu::GoBack);
}

void CrossPromoMenu::Open() { UIManager::Instance()->Show<CrossPromoMenu>(); }

void CrossPromoMenu::ShowSimple() {
    isSimple = true;
    Open();
}

void CrossPromoMenu::Show(Turn turn) {
    if (std::exchange(isSimple, false)) return Menu::Show(turn);
    constexpr float margin = 200, cardWidth = 494;  // units
    const int count = int(promos.size());
    for (const PromoSettings& promo : promos) {
        if (!promo.card) continue;
        const float fitting = (parent->Size().x - margin) / (cardWidth * float(count));
        promo.card->GetEntity().SetLocalScale(Vec3(std::min(1.0f, fitting)));
        const auto hop = [card = promo.card] { HopPicture(card->GetEntity().FindChild("icon")); };
        tweens.push_back(CallLaterReal(this, float(promo.durationOffsetAnimatorPlayTime), {this, hop}));
    }
    currPromo = count > 0 ? Random::Range(0, count) : -1;
    if (currPromo >= 0) image->picture = promos[size_t(currPromo)].image;
    Menu::Show(turn);
    Ads::HideBanner();
}

void CrossPromoMenu::Hide(Turn turn) {
    Menu::Hide(turn);
    Ads::ShowBanner();
}

void CrossPromoMenu::OnFrame() {
    if (backMoveImage) backMoveImage->Wander(xSpeed * Time::RealDelta());
}

void CrossPromoMenu::GoToURL() {
    if (currPromo < 0 || currPromo >= int(promos.size())) return;
    const PromoSettings& promo = promos[size_t(currPromo)];
    GoBack();
    Browser::Open(promo.urlAndroid);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "crosspromo_" + promo.name);
}

void CrossPromoMenu::GoToURL(int index) {
    currPromo = index;
    GoToURL();
}

void CrossPromoMenu::OnDisabled() {
    for (RoutineHandle& call : tweens) call.Stop();
    tweens.clear();
}

}  // namespace Game::Scripts::Menus::CrossPromoScroll
