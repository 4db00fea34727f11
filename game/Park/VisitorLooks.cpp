/*
 * Dresses characters at random in two separate ways. WardrobeRavidoduzRandomizer puts on one item
 * from the wardrobe and sometimes a gold mask over it, while RandomizeSettings goes through lists
 * of outfits by category and takes the pieces from a pool.
 */
#include "game/Park/VisitorLooks.h"

#include "game/Common/CollectionExtensions.h"
#include "game/Saving/Saved.h"

using Corvale::Utils::CollectionExtensions;

REGISTER(WardrobeRavidoduzRandomizer)
REGISTER(CharacterRandomizer)

// ---- one thing of the wardrobe ----

void WardrobeRavidoduzRandomizer::LoadRandomWardrobeItems() {
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    // Before the wardrobe is initialized no item is chosen and loadedOutfitId keeps its value, but
    // the mask is still decided below.
    if (const WardrobeItem* item =
            wardrobe->IsInitialized() ? wardrobe->GetRandomWardrobeItem(wardrobeItemType) : nullptr) {
        if (wardrobeVisual) wardrobeVisual->SetWardrobeItem(*item);
        loadedOutfitId = item->Id;
    }
    // The saved value defaults to 1, so the mask is forced until it has been given once. After
    // that only CanEquipGoldMask decides.
    const Saved<int> isFirst("ForceEquipGoldMask", 1);
    const bool isForced = isFirst.Get() == 1, isLucky = CanEquipGoldMask();
    if (!isForced && !isLucky) return;
    isFirst.Set(0);
    EquipGoldMask();
}

void WardrobeRavidoduzRandomizer::EquipGoldMask() {
    if (!goldMaskOutfitTemplate || !outfitSystem) return;
    const Ref<Outfit> mask = CloneOf(goldMaskOutfitTemplate, outfitSystem->EntityRef());
    // Uses the id stored by LoadRandomWardrobeItems, so the item has to be chosen before the mask
    // is put on.
    mask->SetOutfitId(loadedOutfitId);
    mask->GetEntity().SetActive(true);
}

// ---- by category ----

void RandomizeSettings::Place(const Ref<Outfit>& original, const Ref<OutfitSystem>& character) const {
    // The original serves only as the key to the pool; the piece that the pool returns is what the
    // character wears.
    const Ref<Outfit> piece = original && pool ? pool->GetObject(original) : nullptr;
    if (!piece || !character) return;
    piece->GetEntity().SetParent(character->EntityRef(), false);
}

// A category without a list is skipped, and the character gets nothing for it.
void RandomizeSettings::SetRandomItem(const std::string& category, const Ref<OutfitSystem>& character) const {
    if (const auto* const list = outfits.Find(category)) Place(CollectionExtensions::GetRandomItem(*list), character);
}

// The first outfit of a list is its default, so the order of the list matters.
void RandomizeSettings::SetDefaultItem(const std::string& category, const Ref<OutfitSystem>& character) const {
    if (const auto* const list = outfits.Find(category); list && !list->empty()) Place(list->front(), character);
}

void RandomizeSettings::RandomizeCharacter(const Ref<OutfitSystem>& character) const {
    for (const std::string& category : categories) SetRandomItem(category, character);
    // Each category is drawn for separately. With a chance of 0.3, a draw of 0.25 gives a random
    // piece and 0.5 the default.
    for (const auto& [category, chance] : categoriesWithChance)
        Random::Value() <= chance ? SetRandomItem(category, character) : SetDefaultItem(category, character);
    // Drawn once, 0 or 1, for all of maleCategories, so these are either all defaults or all
    // random and never mixed.
    const bool takesDefaults = Random::Range(0, 2) == 1;
    for (const std::string& category : maleCategories)
        takesDefaults ? SetDefaultItem(category, character) : SetRandomItem(category, character);
}
