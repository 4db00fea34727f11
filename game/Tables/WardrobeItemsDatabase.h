#pragma once
#include "game/Tables/ItemsDataBase.h"

/// Where it is worn: hat and collar by pets, the others by the player in the park.
enum class WardrobeItemType { None, Hat, Collar, RavidoduzMask, RavidoduzPaws, RavidoduzTail, RavidoduzCollar };
DESCRIBE_ENUM(WardrobeItemType, None, Hat, Collar, RavidoduzMask, RavidoduzPaws, RavidoduzTail, RavidoduzCollar)

/// How it can be won, until it is `Opened`. Saved by name.
enum class WardrobeItemStatus {
    None,  // not in the game
    LockedByKittyPass,
    LockedByAd,
    Opened,
    LockedByShop,
    LockedByDailyReward,
    LockedByPremium,
    LockedByZudorirodur,
    LockedByOffer,
};
DESCRIBE_ENUM(WardrobeItemStatus, None, LockedByKittyPass, LockedByAd, Opened, LockedByShop, LockedByDailyReward,
              LockedByPremium, LockedByZudorirodur, LockedByOffer)

/// Something to wear. Its id is also its model, and the picture of that.
struct WardrobeItem {
    std::string Id;
    WardrobeItemType Type = WardrobeItemType::None;
    WardrobeItemStatus DefaultStatus = WardrobeItemStatus::None;
    FIELDS(Type, DefaultStatus)

    const std::string& ItemIcon() const { return Id; }
};

class WardrobeItemsDatabase final : public Lumenfold::Database::ItemsDataBase<WardrobeItem> {
public:
    /// Those in the game, in the order in which the wardrobe shows them.
    std::vector<const WardrobeItem*> GetItemsByType(WardrobeItemType type) const;
    /// All of them, for each place where something is worn.
    using ItemsByType = Module::General::SerializableDictionary<WardrobeItemType, std::vector<const WardrobeItem*>>;
    ItemsByType GetItems() const;

    Module::General::SerializableDictionary<WardrobeItemType, std::vector<std::string>> sorting;  // ids
    FIELDS(collection, sorting)
    void Check(ContentCheck& check) const override;
};
