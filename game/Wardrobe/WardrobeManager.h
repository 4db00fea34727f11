#pragma once
// Knows which things can be worn, which of them the player has won and seen, and who wears what.

#include "game/Common/AbstractSingleton.h"
#include "game/Common/IBootstrapService.h"
#include "game/Tables/WardrobeItemsDatabase.h"

namespace Hearthlings::Wardrobe {

/// What the characters of one class can wear.
struct WardrobeOutfitData {
    std::string characterClass;
    std::vector<WardrobeItemType> wardrobeItemTypes;
    /// Item ids: what a character wears until the player chooses something.
    Module::General::SerializableDictionary<WardrobeItemType, std::string> wardrobeDefaultItemKeys;
    FIELDS(characterClass, wardrobeItemTypes, wardrobeDefaultItemKeys)

    bool CanWear(WardrobeItemType type) const { return Contains(wardrobeItemTypes, type); }
};

}  // namespace Hearthlings::Wardrobe

using Hearthlings::Wardrobe::WardrobeOutfitData;

/// What one character wears, as it is saved.
struct WardrobeManagerData {
    std::map<WardrobeItemType, std::string> ItemKey;  // item ids; "" when nothing was chosen
};

/// A character is named by an id and a class: a pet by its own id and "Cat", the player in the park by its name and
/// "Ravidoduz".
class WardrobeManager final : public AbstractSingleton<WardrobeManager>, public IBootstrapService {
public:
    // ---- what there is ----
    Ref<WardrobeItemsDatabase> ItemsDatabase() const { return itemsDatabaseWithoutRavidoduzs; }
    /// Null when there is none.
    const WardrobeItem* TryGetWardrobeItem(const std::string& itemId) const;
    std::vector<const WardrobeItem*> GetItemsByStatus(WardrobeItemStatus status) const;
    std::vector<const WardrobeItem*> GetItemsByType(WardrobeItemType type) const;
    const WardrobeItem* GetRandomWardrobeItem(WardrobeItemType type) const;

    // ---- what is won ----
    /// `None` for an item that is not in the game.
    WardrobeItemStatus GetWardrobeItemStatus(const std::string& itemId) const;
    void SetItemStatus(const std::string& itemId, WardrobeItemStatus status);

    // ---- what is worn ----
    /// Null when characters of this class cannot wear anything.
    const WardrobeOutfitData* GetOutfitByCharacterClass(const std::string& characterClass) const;
    WardrobeManagerData GetWardrobeManagerData(const std::string& characterId, const std::string& characterClass) const;
    /// Does nothing while the item is locked.
    void SetCharacterEquippedItem(const std::string& characterId, const std::string& characterClass,
                                  const std::string& itemId);
    void RemoveEquippedCharacterItem(const std::string& characterId, const std::string& characterClass,
                                     WardrobeItemType type);
    /// What the player has chosen, else the default of the class, else null.
    const WardrobeItem* GetCharacterWardrobeItem(const std::string& characterId, const std::string& characterClass,
                                                 WardrobeItemType type) const;

    // ---- what is new ----
    /// Whether the player has looked at the item since it was unlocked.
    bool IsItemSeen(const std::string& itemId) const;
    void SetItemSeen(const std::string& itemId);
    /// Whether the player has ever looked at the item, even while it was locked.
    bool IsItemSeenFirstTime(const std::string& itemId) const;
    void SetSeenFirstTime(const std::string& itemId);
    /// Whether there are unlocked items of this type that the player has not looked at. `None`: of any type.
    bool HasNotSeenMark(WardrobeItemType type = WardrobeItemType::None) const;

    Event<std::string> onItemOpened;  // an item's id; also raised if it was unlocked before
    Event<std::string> onItemSaw;     // an item's id
    /// Character id, class, kind, and the item's id or "" after taking it off.
    Event<std::string, std::string, WardrobeItemType, std::string> onCharacterItemStatusChanged;

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;

    // Set in the scene.
    Ref<WardrobeItemsDatabase> itemsDatabaseWithoutRavidoduzs;
    std::vector<WardrobeOutfitData> wardrobeOutfits;
    FIELDS(itemsDatabaseWithoutRavidoduzs, wardrobeOutfits)
    void Check(ContentCheck& check) const override;

private:
    bool IsReady() const;
    void MarkSeen(const std::string& itemId, const char* key);

    Module::General::SerializableDictionary<std::string, WardrobeItemStatus> wardrobeItemsStatus;
    bool isInitialized = false;
};
