#pragma once
// The things of one kind, as cards.

#include "engine/ui/CardList.h"
#include "game/Look/Card.h"
#include "game/Wardrobe/WardrobeManager.h"

/// Stands beside a card: one thing to wear, or the place that takes things off.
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

    /// Null makes it the empty place.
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

/// Stands on the group of cards.
class PetWardrobeItemsContainer final : public Component {
public:
    /// Makes all cards, once.
    void Initialize(const std::vector<const WardrobeItem*>& items, bool isCreateEmptyButton,
                    const Ref<Entity>& buttonTemplate, const std::string& coinPrice);
    /// What each card offers now, and their order: what is worn first, what is locked last.
    void UpdateButtonsStatuses(const std::string& equippedItemId, bool hasEmptyCell);
    void SetActiveStatus(bool isActive);

    /// What was worn becomes something that can be worn.
    void SetEquippedButton(const Ref<WardrobeItemButton>& button);
    void SetSelectedButton(const Ref<WardrobeItemButton>& button);
    /// Scrolls the list no farther from its beginning than it takes.
    void RevealSelected() const;
    Ref<WardrobeItemButton> EquippedButton() const { return equipped; }
    Ref<WardrobeItemButton> SelectedButton() const { return selected; }
    /// The first one: the empty place, where there is one.
    Ref<WardrobeItemButton> EmptyWardrobeItemButton() const { return buttons.empty() ? nullptr : buttons.front(); }

    Event<Ref<WardrobeItemButton>> OnItemButtonClick;

private:
    void Tapped(int place);
    void Sort();

    std::vector<Ref<WardrobeItemButton>> buttons;  // in the order of the table
    Ref<WardrobeItemButton> equipped, selected;
};
