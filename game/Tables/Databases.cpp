#include "engine/render/Recipe.h"
#include "game/Tables/AssetsReferences.h"
#include "game/Tables/DatabasesManager.h"
#include "game/Tables/WardrobeItemsDatabase.h"

REGISTER(PetsDatabase)
REGISTER(WardrobeItemsDatabase)
REGISTER(DatabasesManager)

void PetsDatabase::Check(ContentCheck& check) const {
    for (const std::string& id : Ids())
        check.That(Assets::Settings<AssetsReferences>()->IsAssetExist(id), id + " has no template in AssetsReferences");
}

std::vector<const WardrobeItem*> WardrobeItemsDatabase::GetItemsByType(WardrobeItemType type) const {
    std::vector<const WardrobeItem*> items;
    for (const std::string& id : sorting.At(type))
        if (const WardrobeItem* item = TryGetInfo(id); item && item->DefaultStatus != WardrobeItemStatus::None)
            items.push_back(item);
    return items;
}

WardrobeItemsDatabase::ItemsByType WardrobeItemsDatabase::GetItems() const {
    ItemsByType all;
    for (const auto& [type, ids] : sorting) {
        std::vector<const WardrobeItem*> items;
        for (const std::string& id : ids) items.push_back(&collection.At(id));
        all.Add(type, std::move(items));
    }
    return all;
}

void WardrobeItemsDatabase::Check(ContentCheck& check) const {
    for (const EnumEntry& slot : EnumEntries<WardrobeItemType>())
        check.That(slot.value == int(WardrobeItemType::None) || sorting.ContainsKey(WardrobeItemType(slot.value)),
                   std::string("sorting lacks ") + slot.name);
    for (const auto& [type, ids] : sorting)
        for (const std::string& id : ids) {
            const WardrobeItem* item = TryGetInfo(id);
            check.That(item && item->Type == type, "sorting has '" + id + "' under " + EnumName(type));
        }
    for (const WardrobeItem* item : Items()) {
        const std::vector<std::string>* shown = sorting.Find(item->Type);
        check.That(shown && Contains(*shown, item->Id), item->Id + " is missing in sorting");
        check.That(FindRecipe(item->Id), item->Id + " has no model");
    }
}
