#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Adverts/AdButton.h"
#include "game/Tables/WardrobeItemsDatabase.h"
#include "game/Unlocking/RewardActivityMenu.h"

/// How windows show something to wear, and let it fly to the wardrobe.
class DecorationFace {
public:
    void FindParts(const Component& window);
    /// False, with an error, for nothing.
    bool Show(const WardrobeItem* item);
    /// It is the player's from now on.
    void Give();
    /// Null when there is none, or it is not in the game.
    const WardrobeItem* Item() const;

private:
    std::string itemId;
    Ref<Image> itemIcon;
    Ref<Label> headerText;
};

/// What may be given for an advert.
struct DecorationChoice {
    /// The first thing to wear that the player's hearts have reached on the road, and that was never taken.
    static const WardrobeItem* MissedOnTheRoad();
    /// Any of those that wait for an advert.
    static const WardrobeItem* AnyLockedByAd();
};

/// The window of the surprise box: opens on what is in it.
class DecorationItemsMenu final : public RewardActivityMenu {
public:
    void Initialize() override;
    void Show(Turn turn) override;

protected:
    void Give() override;

private:
    DecorationFace face;
};

/// Offers one thing to wear. Whoever opens it says which.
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
    const WardrobeItem* next = nullptr;  // chosen while the last one is being taken
    bool isTaken = false;
};

/// A button of another window that gives something to wear. Beside the button; hidden while there is nothing.
class GetDecorationButton final : public Component {
public:
    void Initialize();
    void SetWardrobeItem(const WardrobeItem* item);
    bool Offers(const std::string& wardrobeItemId) const { return itemId == wardrobeItemId; }
    /// The next one may be chosen.
    Event<> OnClaimed;

    Ref<Image> currentDecorationIcon;  // shows what it is; may be absent
    std::string placement = "rew_road_decoration";
    FIELDS(currentDecorationIcon, placement)

private:
    void Claim();
    std::string itemId;
    Ref<AdButton> adButton;
};
