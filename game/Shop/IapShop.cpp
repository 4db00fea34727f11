#include "game/Shop/IapShop.h"

#include "engine/ui/Interface.h"
#include "engine/ui/TranslatedText.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Common/Utils.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Economy/Wallet.h"
#include "game/Look/Counter.h"
#include "game/Shop/IAPPriceInitializer.h"
#include "game/Views/UIManager.h"
#include "services/iap/Api.h"

using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

REGISTER(IapShop, Menu)
REGISTER(ShopItemCard)
REGISTER(ButtonBuyProvider)

static constexpr float TAB_WIDTH = 110;

// ---- cards ----

void ButtonBuyProvider::OnCreated() {
    if (!buttonBuy) buttonBuy = Get<Button>();
    if (buttonBuy) buttonBuy->onClick.Add(this, &ButtonBuyProvider::OnButtonBuy);
}

void ButtonBuyProvider::OnEnabled() {
    // Nothing can be bought without a connection.
    if (buttonBuy) buttonBuy->interactable = Corvale::IAP::API::IsInitialized();
    OnShow(placement);
}

void ShopItemCard::SetState(bool isShown) {
    if (state == isShown) return;
    state = isShown;
    if (Shop) Shop->RefreshRect();
}
void ShopItemCard::Place() {
    isPlaced = true;
    if (Shop) Shop->RefreshRect();
}
void ShopItemCard::Hide() { SetState(false); }
void ShopItemCard::Show() {
    SetState(true);
    OnShow(placement);
}

void ShopItemCard::ShowAmount(const std::string& term, int amount) {
    TranslatedText::Show(*GetEntity().FindChild("title"), term, amount);
}
void ShopItemCard::ShowPrice(const std::string& price) { IAPPriceInitializer::ShowPrice(GetEntity(), price); }

CardFace ShopItemCard::Face() const {
    const Ref<Entity> picture = GetEntity().FindChild("icon"), title = GetEntity().FindChild("title");
    return {picture ? picture->Get<Image>()->picture : "", title ? title->Get<Label>()->text : ""};
}

Ref<ShopItemCard> IapShop::Shelf::First() const {
    const Ref<ShopItemCard>* first = FindFirst(cards, [](const Ref<ShopItemCard>& card) { return card->IsShown(); });
    return first ? *first : nullptr;
}

// ---- the window ----

void IapShop::Initialize() {
    OnClick("Close", &IapShop::Close);
    scrollRect = Part<ScrollArea>("List");
    scrollRect->onScrolled.Add(this, &IapShop::Scrolled);
    canvasGroup = Get<Opacity>();
    if (!canvasGroup) canvasGroup = EntityRef()->Add<Opacity>();
    FillShelves();

    CardOf("heartsAdCard")->ShowAmount("shop/hearts", adProgress);
    adButton = AdButton::On(*this, "heartsAdCard", "rew_shop_hearts");
    if (adButton) adButton->OnClick().Add(this, &IapShop::BuyHearts);
    if (const Ref<Counter> tickets = Part<Counter>("WalletTickets"))
        tickets->GetEntity().Add<Wallet>()->currencyType = CurrencyType::Ticket;
    Wallet::openShopAt = [](CurrencyType type) {
        const Ref<IapShop> shop = UIManager::Instance()->GetView<IapShop>();
        if (!shop) return;
        if (!UIManager::Instance()->IsShowing<IapShop>()) shop->Open();
        shop->ScrollToCurrencies(type);
    };
    const Ref<PurchaseCards> purchases = PurchaseCards::Instance();
    purchases->OnHeartsShown.Add(this, &IapShop::MakeRoomForRoad);
    purchases->OnHeartsDone.Add(this, &IapShop::HeartsDone);
}

void IapShop::FillShelves() {
    for (const Ref<Card>& card : GetAllInChildren<Card>(true)) {
        const ShopPart* begins = FindFirst(parts, [&](const ShopPart& part) { return part.firstCard == card->Name(); });
        if (begins) {
            shelves.push_back({Part<Tab>(begins->tab), {}, begins->currency});
            if (const Ref<Tab> tab = shelves.back().tab) {
                tab->isPlaceInList = true;
                tab->onOpened.Add(
                    Callback<>(this, [this, place = shelves.size() - 1] { GlideTo(shelves[place].First()); }));
            }
        }
        if (!shelves.empty()) AddCard(card);
    }
    if (!shelves.empty() && shelves.front().tab) firstTabX = shelves.front().tab->Get<Element>()->position.x;
}

void IapShop::AddCard(const Ref<Card>& card) {
    const Ref<ShopItemCard> item = card->GetEntity().Add<ShopItemCard>();
    item->Shop = this;
    item->isPlaced = card->state != CardState::Buy;
    if (const Ref<Entity> button = card->GetEntity().FindChild("button"); button && card->state == CardState::Buy)
        button->Get<Button>()->onClick.Add(item, &ShopItemCard::TryBuy);
    shelves.back().cards.push_back(item);
    cardsByName[card->Name()] = item;
}

Ref<ShopItemCard> IapShop::CardOf(const std::string& product) const {
    const auto found = cardsByName.find(product);
    return found == cardsByName.end() ? nullptr : found->second;
}

void IapShop::Open() {
    if (!GameActionsManager::Allowed(&GameActionsManager::lockInterface, this)) return;
    UIManager::Instance()->Show<IapShop>();
    uiSoundWindowComponent.ButtonTapSoundPlay();
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities", "shop_opened");
}

void IapShop::Show(Turn turn) {
    canvasGroup->alpha = 1;
    RefreshRect();
    SoundingMenu::Show(turn);
}

void IapShop::Close() {
    uiSoundWindowComponent.ButtonTapSoundPlay();
    GoBack();
    ResetScroll();
}

void IapShop::CloseForced() {
    UIManager::Instance()->Hide<IapShop>();
    ResetScroll();
}

void IapShop::SetAvailableItems(const std::string& groupName) {
    const auto group = iapGroups.find(groupName);
    if (group == iapGroups.end()) return Log::Error(this, "[Shop] no group '" + groupName + "'");
    for (Shelf& shelf : shelves) shelf.isOpen = shelf.tab && Contains(group->second, shelf.tab->Name());
    RefreshRect();
}

void IapShop::RefreshRect() {
    float x = firstTabX;
    for (const Shelf& shelf : shelves) {
        for (const Ref<ShopItemCard>& card : shelf.cards) card->GetEntity().SetActive(shelf.isOpen && card->IsShown());
        if (!shelf.tab) continue;
        const bool isShown = shelf.isOpen && shelf.First();
        shelf.tab->GetEntity().SetActive(isShown);
        shelf.tab->Get<Element>()->position.x = x;
        if (isShown) x += TAB_WIDTH;
    }
    if (GetEntity().Active()) Scrolled();
}

// ---- scrolling ----

void IapShop::ScrollToCurrencies(CurrencyType type) {
    MyDebug::Log("[Shop] Scroll to " + EnumName(type));
    const Shelf* shelf =
        FindFirst(shelves, [&](const Shelf& one) { return one.currency == type && type != CurrencyType::None; });
    if (shelf) GlideTo(shelf->First());
}

void IapShop::ScrollTo(const std::string& card) {
    MyDebug::Log("[Shop] Scroll to " + card);
    GlideTo(CardOf(card));
}

void IapShop::ResetScroll() {
    glide.Stop();
    wanted = nullptr;
    scrollRect->Stop();
    scrollRect->ScrollTo(Vec2(0));
}

float IapShop::DepthOf(const ShopItemCard& card) const {
    const Ref<Element> place = card.Get<Element>();
    return -(card.GetEntity().LocalPosition().y + place->Size().y * (1 - place->pivot.y));
}

void IapShop::GlideTo(Ref<ShopItemCard> card) {
    if (!card) return;
    glide.Stop();
    scrollRect->Stop();
    Interface::Layout(EntityRef());
    const float beyond = scrollRect->content->Size().y - scrollRect->Get<Element>()->Size().y;
    constexpr float above = 10;  // units that stay visible above the row
    const float from = scrollRect->Scrolled().y, to = beyond > 0 ? Clamp01((DepthOf(*card) - above) / beyond) : 0;
    wanted = card;
    glideEnd = to;
    const float seconds = std::max(std::abs(to - from) * std::max(beyond, 0.0f) / moveUpSpeed, 0.01f);
    const auto scroll = [area = scrollRect, from, to](float share) { area->ScrollTo({0, from + (to - from) * share}); };
    glide = Tween::Share(scrollRect.Get(), seconds, scroll).With(moveUpEase).OnRealTime();
    Scrolled();  // the list may be at its goal already, and then no scrolling reports it
}

/// Highlights the tab of the part whose row is at the top, or of the first such part if several share a row. A tab that
/// was tapped stays highlighted until the player scrolls on, because the last rows can never reach the top.
void IapShop::Scrolled() {
    if (!glide.Running() && std::abs(scrollRect->Scrolled().y - glideEnd) > 0.001f) wanted = nullptr;
    const float top = scrollRect->Scrolled().y * (scrollRect->content->Size().y - scrollRect->Get<Element>()->Size().y);
    Ref<Tab> open;
    float depthOfOpen = 0;
    for (const Shelf& shelf : shelves) {
        const Ref<ShopItemCard> first = shelf.isOpen ? shelf.First() : nullptr;
        if (!first || !shelf.tab) continue;
        const float depth = DepthOf(*first), halfRow = first->Get<Element>()->Size().y / 2;
        const bool isTapped = wanted && Contains(shelf.cards, wanted);
        if (open && !isTapped && (depth >= top + halfRow || depth < depthOfOpen + halfRow)) continue;
        open = shelf.tab;
        depthOfOpen = depth;
        if (isTapped) break;
    }
    if (open && !open->isOpen) open->Open(true);
}

// ---- hearts ----

void IapShop::BuyHearts() { PurchaseCards::Instance()->ShowHeartsPurchase(CardOf("heartsAdCard")->Face(), adProgress); }

void IapShop::MakeRoomForRoad() {
    if (GetEntity().Active()) Tween::To(canvasGroup, &Opacity::alpha, 0, hideFadeShopDuration).OnRealTime();
}

void IapShop::HeartsDone() {
    if (GetEntity().ActiveSelf()) CloseForced();
}

void IapShop::Check(ContentCheck& check) const {
    check.That(!parts.empty(), "parts is empty: the shop would have no cards");
}
