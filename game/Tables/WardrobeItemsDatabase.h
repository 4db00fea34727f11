#pragma once
#include "game/Tables/ItemsDataBase.h"

/// Where an item is worn. Pets wear hats and collars, the player in the park the other types.
enum class WardrobeItemType { None, Hat, Collar, RavidoduzMask, RavidoduzPaws, RavidoduzTail, RavidoduzCollar };
DESCRIBE_ENUM(WardrobeItemType, None, Hat, Collar, RavidoduzMask, RavidoduzPaws, RavidoduzTail, RavidoduzCollar)

/// How the player can get an item. `Opened`: the player has it. Saved by name.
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

/// Something to wear. Its model and its picture have the same name as its id.
struct WardrobeItem {
    std::string Id;
    WardrobeItemType Type = WardrobeItemType::None;
    WardrobeItemStatus DefaultStatus = WardrobeItemStatus::None;
    FIELDS(Type, DefaultStatus)

    const std::string& ItemIcon() const { return Id; }
};

class WardrobeItemsDatabase final : public Lumenfold::Database::ItemsDataBase<WardrobeItem> {
public:
    /// The items of a type that are in the game, in the order of the wardrobe.
    std::vector<const WardrobeItem*> GetItemsByType(WardrobeItemType type) const;
    /// All items, by type.
    using ItemsByType = Module::General::SerializableDictionary<WardrobeItemType, std::vector<const WardrobeItem*>>;
    ItemsByType GetItems() const;

    Module::General::SerializableDictionary<WardrobeItemType, std::vector<std::string>> sorting;  // ids
    FIELDS(collection, sorting)
    void Check(ContentCheck& check) const override;
};
