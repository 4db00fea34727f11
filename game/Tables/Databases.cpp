#include "engine/render/Recipe.h"
#include "game/Tables/AssetsReferences.h"
#include "game/Tables/DatabasesManager.h"
#include "game/Tables/WardrobeItemsDatabase.h"

REGISTER(PetsDatabase)
REGISTER(WardrobeItemsDatabase)
REGISTER(DatabasesManager)

void PetsDatabase::Check(ContentCheck& check) const {
    for (const std::string& id : Ids()) check.That(Assets::Settings<AssetsReferences>()->IsAssetExist(id), id + " has no template in AssetsReferences");
}

std::vector<const WardrobeItem*> WardrobeItemsDatabase::GetItemsByType(WardrobeItemType type) const {
    std::vector<const WardrobeItem*> items;
    for (const WardrobeItem* item : Items())
        if (item->Type == type && item->DefaultStatus != WardrobeItemStatus::None) items.push_back(item);
    return items;
}

void WardrobeItemsDatabase::Check(ContentCheck& check) const {
    for (const WardrobeItem* item : Items()) {
        check.That(item->Type != WardrobeItemType::None, item->Id + " needs a Type");
        check.That(FindRecipe(item->Id), item->Id + " has no model");
    }
}
