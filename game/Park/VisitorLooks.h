#pragma once
// Dresses visitors in random things, and now and then in the golden mask.

#include "game/Common/SimplePool.h"
#include "game/Wardrobe/Looks/Outfit.h"
#include "general/SerializableDictionary.h"

/// Gives a visitor one random thing of `wardrobeItemType`. The first visitor after the game was installed wears the
/// golden mask, so that every player has seen it.
class WardrobeRavidoduzRandomizer final : public Component {
public:
    void LoadRandomWardrobeItems();
    void EquipGoldMask();
    /// A new roll each time.
    bool CanEquipGoldMask() const { return randomMaskEquipChance > 0 && Random::Range(0, 100) < randomMaskEquipChance; }

    void OnStart() override { LoadRandomWardrobeItems(); }

    // Set in the template.
    Ref<OutfitSystem> outfitSystem;
    Ref<WardrobeVisual> wardrobeVisual;
    WardrobeItemType wardrobeItemType = WardrobeItemType::RavidoduzCollar;
    Ref<Outfit> goldMaskOutfitTemplate;
    int randomMaskEquipChance = 3;  // percent
    FIELDS(outfitSystem, wardrobeVisual, wardrobeItemType, goldMaskOutfitTemplate, randomMaskEquipChance)

private:
    std::string loadedOutfitId;
};

/// Which things a character may wear, by category. The first of each list is its default.
struct RandomizeSettings {
    std::vector<std::string> categories;      // always get a random thing
    std::vector<std::string> maleCategories;  // all get random things or all their default, by one toss of a coin
    // Chance of a random thing, 0 to 1.
    Module::General::SerializableDictionary<std::string, float> categoriesWithChance;
    Module::General::SerializableDictionary<std::string, std::vector<Ref<Outfit>>> outfits;
    FIELDS(categories, maleCategories, categoriesWithChance, outfits)

    void Initialize() { pool = SimplePool::Instance(); }
    void RandomizeCharacter(const Ref<OutfitSystem>& character) const;
    void SetRandomItem(const std::string& category, const Ref<OutfitSystem>& character) const;
    void SetDefaultItem(const std::string& category, const Ref<OutfitSystem>& character) const;

private:
    void Place(const Ref<Outfit>& original, const Ref<OutfitSystem>& character) const;
    Ref<SimplePool> pool;
};

/// Dresses a character once, when it starts.
class CharacterRandomizer final : public Component {
public:
    void Initialize() { settings.Initialize(); }
    void Randomize() { Randomize(character); }
    void Randomize(const Ref<OutfitSystem>& who) const { settings.RandomizeCharacter(who); }

    void OnStart() override {
        Initialize();
        Randomize();
    }

    // Set in the template.
    RandomizeSettings settings;
    Ref<OutfitSystem> character;
    FIELDS(settings, character)
};
