#pragma once
// The cards for all things of one type.

#include "engine/ui/CardList.h"
#include "game/Look/Card.h"
#include "game/Wardrobe/WardrobeManager.h"

/// Makes a card show one thing to wear, or the empty card, which takes the present thing off.
class WardrobeItemButton final : public Component {
public:
    enum class ButtonStatus {
        None,
        Equipped,
        Ad,
        Opened,
        LockedByKittypass,
        LockedByShop,
        LockedByDailyReward,
        LockedByPremium,
        LockedByZudorirodur,
        LockedByOffer,
    };

    /// Null makes it the empty card.
    void Initialize(const WardrobeItem* item, const std::string& coinPrice);
    const WardrobeItem* Item() const { return item; }
    std::string WardrobeItemId() const { return item ? item->Id : ""; }
    bool IsEmpty() const { return !item; }

    void SetSelectStatus(bool isSelected);
    void SetButtonStatus(ButtonStatus status);
    void SetItemSeenStatus(bool isItemSeen);
    ButtonStatus CurrentButtonStatus() const { return status; }

private:
    const WardrobeItem* item = nullptr;
    std::string coinPrice;
    ButtonStatus status = ButtonStatus::None;
    Ref<Card> card;
};
DESCRIBE_ENUM(WardrobeItemButton::ButtonStatus, None, Equipped, Ad, Opened, LockedByKittypass, LockedByShop,
              LockedByDailyReward, LockedByPremium, LockedByZudorirodur, LockedByOffer)

/// Holds the cards; it is on their parent.
class PetWardrobeItemsContainer final : public Component {
public:
    /// Makes all cards, once.
    void Initialize(const std::vector<const WardrobeItem*>& items, bool isCreateEmptyButton,
                    const Ref<Entity>& buttonTemplate, const std::string& coinPrice);
    /// Updates what each card offers, and sorts them: the thing that is worn comes first, locked ones come last.
    void UpdateButtonsStatuses(const std::string& equippedItemId, bool hasEmptyCell);
    void SetActiveStatus(bool isActive);

    /// Marks this card as worn, and the old one as available.
    void SetEquippedButton(const Ref<WardrobeItemButton>& button);
    void SetSelectedButton(const Ref<WardrobeItemButton>& button);
    /// Scrolls the list just far enough to show the selected card.
    void RevealSelected() const;
    Ref<WardrobeItemButton> EquippedButton() const { return equipped; }
    Ref<WardrobeItemButton> SelectedButton() const { return selected; }
    /// The first card, which is the empty one if there is one.
    Ref<WardrobeItemButton> EmptyWardrobeItemButton() const { return buttons.empty() ? nullptr : buttons.front(); }

    Event<Ref<WardrobeItemButton>> OnItemButtonClick;

private:
    void Tapped(int place);
    void Sort();

    std::vector<Ref<WardrobeItemButton>> buttons;  // in the order of the table
    Ref<WardrobeItemButton> equipped, selected;
};
