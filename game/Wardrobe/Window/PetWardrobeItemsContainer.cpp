/*
 * Fills a list with cards for things to wear and keeps each card's look in step with what the
 * wardrobe says about its thing. Initialize makes the cards and has to come first.
 * UpdateButtonsStatuses then asks the wardrobe about each thing, turns the answer into a button
 * status, lets the card turn that into a look and a label, and sorts the cards. A tap selects a
 * card and hands it on through OnItemButtonClick. Nothing is put on here: whoever changes the
 * clothes reports it with SetEquippedButton.
 */
#include "game/Wardrobe/Window/PetWardrobeItemsContainer.h"

#include "engine/platform/Translations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/ScrollArea.h"
#include "game/Common/Utils.h"
#include "game/Economy/CurrencyManager.h"

REGISTER(WardrobeItemButton)
REGISTER(PetWardrobeItemsContainer)

namespace {

using Status = WardrobeItemButton::ButtonStatus;

// Being worn counts only for an opened thing. With any other status the lock or advert is shown,
// even if the id is the worn one.
Status StatusOf(WardrobeItemStatus status, bool isEquipped) {
    switch (status) {
        case WardrobeItemStatus::LockedByKittyPass: return Status::LockedByKittypass;
        case WardrobeItemStatus::LockedByAd: return Status::Ad;
        case WardrobeItemStatus::Opened: return isEquipped ? Status::Equipped : Status::Opened;
        case WardrobeItemStatus::LockedByShop: return Status::LockedByShop;
        case WardrobeItemStatus::LockedByDailyReward: return Status::LockedByDailyReward;
        case WardrobeItemStatus::LockedByPremium: return Status::LockedByPremium;
        case WardrobeItemStatus::LockedByZudorirodur: return Status::LockedByZudorirodur;
        case WardrobeItemStatus::LockedByOffer: return Status::LockedByOffer;
        case WardrobeItemStatus::None: break;
    }
    return Status::None;
}

/// How a card shows each status; the label is a text of the wardrobe.
struct StatusLook {
    CardState state;
    const char* term;
    const char* text;
};

// Asked anew whenever a look is chosen, so a card changes between advert and ticket only when its
// status is set again.
bool HasTicket() { return CurrencyManager::Instance()->IsCurrencyEnough(CurrencyType::Ticket, 1); }

StatusLook LookOf(Status status) {
    switch (status) {
        // An empty term means that the card has no label.
        case Status::Equipped: return {CardState::Worn, "", ""};
        case Status::Ad: return {HasTicket() ? CardState::Ticket : CardState::Ad, "", ""};
        case Status::Opened: return {CardState::Own, "Wardrobe/try_on", "Try on"};
        // The label stays empty here, because the price belongs to the card and SetButtonStatus
        // fills it in.
        case Status::LockedByZudorirodur: return {CardState::Coin, "", ""};
        case Status::LockedByKittypass: return {CardState::Locked, "Wardrobe/road", "Hearts road"};
        case Status::LockedByShop: return {CardState::Locked, "Wardrobe/shop", "Shop"};
        case Status::LockedByDailyReward: return {CardState::Locked, "Wardrobe/calendar", "Calendar"};
        case Status::LockedByPremium: return {CardState::Locked, "Wardrobe/premium", "No adverts"};
        case Status::LockedByOffer:
        case Status::None: break;
    }
    return {CardState::Locked, "", ""};
}

}  // namespace

// ---- one card ----

void WardrobeItemButton::Initialize(const WardrobeItem* newItem, const std::string& price) {
    item = newItem;
    coinPrice = price;
    // The setters below use the card without a check, so they may be called only after this.
    card = Get<Card>();
    GetEntity().name = item ? item->Id : "nothing";
    card->hasFace = bool(item);
    if (const Ref<Entity> icon = GetEntity().FindChild("icon")) {
        icon->Get<Image>()->picture = item ? item->ItemIcon() : "sign_cross";
        // Scales the size that the icon has now, so a second call on the same empty card would
        // halve it again.
        if (!item) icon->Get<Element>()->size *= 0.5f;
    }
    // The price on the card is no button: a tap anywhere on the card tries the thing on, and the button below the list
    // pays.
    if (const Ref<Entity> price = GetEntity().FindChild("button")) price->Get<Button>()->isTouchTarget = false;
}

void WardrobeItemButton::SetSelectStatus(bool isSelected) { card->isChosen = isSelected; }

// Stores the status even for the empty card, whose look does not depend on it: it shows the same
// word whether it is worn or not.
void WardrobeItemButton::SetButtonStatus(ButtonStatus newStatus) {
    status = newStatus;
    if (IsEmpty()) return card->Show(CardState::Own, Translations::Get("Wardrobe/nothing", "Nothing"));
    const StatusLook look = LookOf(status);
    // Looks at the first character of the term, so no translation is asked for when the term is
    // empty.
    std::string label = *look.term ? Translations::Get(look.term, look.text) : "";
    if (status == ButtonStatus::LockedByZudorirodur) label = coinPrice;
    card->Show(look.state, label);
}

// Uses the stored status, so SetButtonStatus has to be called first. The empty card and things
// with one of these four locks are never marked as new.
void WardrobeItemButton::SetItemSeenStatus(bool isItemSeen) {
    const bool callsNobody = status == ButtonStatus::LockedByKittypass || status == ButtonStatus::LockedByShop ||
                             status == ButtonStatus::LockedByDailyReward || status == ButtonStatus::LockedByZudorirodur;
    card->isNew = item && !callsNobody && !isItemSeen;
}

// ---- all of them ----

void PetWardrobeItemsContainer::Initialize(const std::vector<const WardrobeItem*>& items, bool isCreateEmptyButton,
                                           const Ref<Entity>& buttonTemplate, const std::string& coinPrice) {
    // Also the distance between places and items: with an empty card, place 0 has no item and
    // place 3 shows items[2]; without one, place 3 shows items[3].
    const int empty = isCreateEmptyButton ? 1 : 0;
    const Ref<CardList> list = GetEntity().Add<CardList>();
    list->card = buttonTemplate;
    list->Show(int(items.size()) + empty, [&](int place, Entity& card) {
        const Ref<WardrobeItemButton> button = card.Add<WardrobeItemButton>();
        button->Initialize(place < empty ? nullptr : items[size_t(place - empty)], coinPrice);
        // Tapped uses the place as an index into this vector, so it must keep the order in which
        // the cards were made.
        buttons.push_back(button);
    });
    list->onTapped.Add(this, &PetWardrobeItemsContainer::Tapped);
    equipped = selected = EmptyWardrobeItemButton();
}

void PetWardrobeItemsContainer::Tapped(int place) {
    const Ref<WardrobeItemButton> button = buttons[size_t(place)];
    // Selects before the event, so that listeners already find the tapped card in SelectedButton.
    SetSelectedButton(button);
    OnItemButtonClick(button);
}

void PetWardrobeItemsContainer::SetActiveStatus(bool isActive) {
    // Switches the whole list, with its scroll area.
    const Ref<ScrollArea> list = GetInParents<ScrollArea>();
    (list ? list->GetEntity() : GetEntity()).SetActive(isActive);
}

void PetWardrobeItemsContainer::SetEquippedButton(const Ref<WardrobeItemButton>& button) {
    // The old card is reset before the new one is marked. If both are the same card, it therefore
    // ends as worn; the other order would leave it as merely available. The cards are not sorted
    // again here, so they stay where they are until the next full update.
    if (equipped) equipped->SetButtonStatus(Status::Opened);
    equipped = button;
    if (equipped) equipped->SetButtonStatus(Status::Equipped);
}

void PetWardrobeItemsContainer::SetSelectedButton(const Ref<WardrobeItemButton>& button) {
    if (selected) selected->SetSelectStatus(false);
    selected = button;
    if (selected) selected->SetSelectStatus(true);
}

// `hasEmptyCell` has to match what Initialize was told. Otherwise the first real thing is treated
// as the empty card, or the empty card is looked up in the wardrobe with an empty id.
void PetWardrobeItemsContainer::UpdateButtonsStatuses(const std::string& equippedItemId, bool hasEmptyCell) {
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    // The first card stands in until the loop finds the worn thing, and stays if no card has that
    // id.
    equipped = selected = EmptyWardrobeItemButton();
    for (size_t i = 0; i < buttons.size(); ++i) {
        WardrobeItemButton& button = *buttons[i];
        if (i == 0 && hasEmptyCell) {
            // An id of nothing but spaces also counts as wearing nothing.
            const bool wearsNothing = Trim(equippedItemId).empty();
            button.SetSelectStatus(wearsNothing);
            button.SetButtonStatus(wearsNothing ? Status::Equipped : Status::Opened);
            continue;
        }
        const std::string id = button.WardrobeItemId();
        const bool isEquipped = id == equippedItemId;
        const Status status = StatusOf(wardrobe->GetWardrobeItemStatus(id), isEquipped);
        if (status == Status::None) MyDebug::LogError("Unknown wardrobe item status with name " + id, this);
        button.SetSelectStatus(isEquipped);
        button.SetButtonStatus(status);
        button.SetItemSeenStatus(status == Status::Ad       ? wardrobe->IsItemSeenFirstTime(id)
                                 : status == Status::Opened ? wardrobe->IsItemSeen(id)
                                                            : false);
        // Hides such cards instead of removing them. The indices in `buttons` stay valid, and a
        // later update can show the card again when its status has changed.
        button.GetEntity().SetActive(status != Status::LockedByOffer && status != Status::None);
        if (isEquipped) equipped = selected = &button;
    }
    Sort();
}

// Goes through all cards once for each status, so cards with the same status keep the order of the
// table. Cards A to D with the statuses Ad, Opened, Equipped and Opened become C, B, D, A. Only
// the order of the entities changes, never that of `buttons`.
void PetWardrobeItemsContainer::Sort() {
    static constexpr Status order[] = {
        Status::Equipped,
        Status::Opened,
        Status::Ad,
        Status::LockedByZudorirodur,
        Status::LockedByShop,
        Status::LockedByDailyReward,
        Status::LockedByKittypass,
        Status::LockedByPremium,
        Status::LockedByOffer,
    };
    int place = 0;
    // The empty card goes before everything else, whatever its status is.
    for (const Ref<WardrobeItemButton>& button : buttons)
        if (button->IsEmpty()) button->GetEntity().SetSiblingIndex(place++);
    for (const Status status : order)
        for (const Ref<WardrobeItemButton>& button : buttons)
            if (!button->IsEmpty() && button->CurrentButtonStatus() == status)
                button->GetEntity().SetSiblingIndex(place++);
}

void PetWardrobeItemsContainer::RevealSelected() const {
    const Ref<ScrollArea> list = GetInParents<ScrollArea>();
    if (!list || !selected) return;
    Interface::Layout(list->EntityRef());  // the cards may have been sorted in this frame
    // Starts from the top each time, so that the result does not depend on where the list was
    // scrolled before.
    list->ScrollTo(Vec2(0));
    list->Reveal(*selected->Get<Element>());
}
