#pragma once
#include "engine/ui/Image.h"
#include "game/Adverts/AdButton.h"
#include "game/Tables/WardrobeItemsDatabase.h"
#include "game/Unlocking/RewardActivityMenu.h"

/// The part of a window that shows something to wear, and lets it fly to the wardrobe.
class DecorationFace {
public:
    void FindParts(const Component& window);
    /// False, with an error in the log, for null.
    bool Show(const WardrobeItem* item);
    /// Gives the thing to the player.
    void Give();
    /// Null when nothing is shown, or the item does not exist any more.
    const WardrobeItem* Item() const;

private:
    std::string itemId;
    Ref<Image> itemIcon;
    Ref<Entity> headerText;
};

/// Chooses what may be given for an advert.
struct DecorationChoice {
    /// The first thing to wear that the player has reached on the hearts road but not taken.
    static const WardrobeItem* MissedOnTheRoad();
    /// A random thing that can be unlocked with an advert.
    static const WardrobeItem* AnyLockedByAd();
};

/// The window of the box: shows what is inside.
class DecorationItemsMenu final : public RewardActivityMenu {
public:
    void Initialize() override;
    void Show(Turn turn) override;

protected:
    void Give() override;

private:
    DecorationFace face;
};

/// Offers one thing to wear, which is set before the window is shown.
class GetDecorationMenu final : public AdOrTicketMenu {
public:
    GetDecorationMenu() { placement = "rew_skin_scene_box"; }
    void Initialize() override;
    void Show(Turn turn) override;
    void SetInventoryItem(const WardrobeItem* item);

protected:
    bool CanWatch() const override;
    bool CanPay() const override;
    void PayWithTickets() override;
    void Give() override;
    void ReportAdvert() override;

private:
    DecorationFace face;
    const WardrobeItem* next = nullptr;  // the next thing to show, set while the last one is being taken
    bool isTaken = false;
};

/// For a button in another window that gives something to wear. Hides the button while there is nothing to give.
class GetDecorationButton final : public Component {
public:
    void Initialize();
    void SetWardrobeItem(const WardrobeItem* item);
    bool Offers(const std::string& wardrobeItemId) const { return itemId == wardrobeItemId; }
    /// Raised when the player has got the thing, so that the next one can be chosen.
    Event<> OnClaimed;

    Ref<Image> currentDecorationIcon;  // picture of the thing; may be absent
    std::string placement = "rew_road_decoration";
    FIELDS(currentDecorationIcon, placement)

private:
    void Claim();
    std::string itemId;
    Ref<AdButton> adButton;
};
