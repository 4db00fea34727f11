#include "game/Deliveries/PetNamesAtRandom.h"

#include "engine/platform/Translations.h"
#include "game/Pets/PetsManager.h"

/// A random name of the road's pets.
static std::string SpareName() {
    constexpr int first = 3, last = 31;  // the two names before are those of the first two cats, which every player has
    return Translations::Get("Interactive_Items/name_cat" + std::to_string(Random::Range(first, last + 1)));
}

std::string PetNamesAtRandom::For(const std::string& skinId) {
    constexpr size_t newest = 5;
    constexpr int attempts = 50;
    const std::vector<std::string> used = UsedNames(skinId), all = UsedNames("");
    if (used.empty()) return PetsManager::PetGivenName(skinId, skinId);
    const std::vector<std::string> ignoring(all.end() - long(std::min(newest, all.size())), all.end());
    std::string name = GetRandomPetName(ignoring);
    for (int i = 0; i < attempts && Contains(all, name); ++i) name = GetRandomPetName(ignoring);
    for (int i = 0; i < attempts && Contains(all, name); ++i) name = SpareName();
    for (int i = 0; i < attempts && Contains(used, name); ++i) name = GetRandomPetName(ignoring);
    return name;
}

std::string PetNamesAtRandom::GetRandomPetName(const std::vector<std::string>& ignoringNames) {
    constexpr int names = 19, attempts = 20;
    const auto draw = [] {
        return Translations::Get("Interactive_Items/name_pet" + std::to_string(Random::Range(1, names + 1)));
    };
    std::string name = draw();
    for (int i = 0; i < attempts && Contains(ignoringNames, name); ++i) name = draw();
    return name;
}

std::vector<std::string> PetNamesAtRandom::UsedNames(const std::string& skinId) {
    std::vector<std::string> names;
    for (const Ref<Pet>& pet : PetsManager::Instance()->GetAllPets())
        if (skinId.empty() || pet->SkinID() == skinId) names.push_back(pet->LocalizedName());
    return names;
}
