#include "game/Wardrobe/Looks/WardrobeVisual.h"

REGISTER(WardrobeVisual)

void WardrobeVisual::OnCreated() {
    WardrobeManager::Instance()->onCharacterItemStatusChanged.Add(this, &WardrobeVisual::CharacterItemStatusHandler);
}

void WardrobeVisual::OnDestroyed() {
    if (const Ref<WardrobeManager> wardrobe = WardrobeManager::Present())
        wardrobe->onCharacterItemStatusChanged.RemoveAll(this, &WardrobeVisual::CharacterItemStatusHandler);
}

void WardrobeVisual::SetCharacter(const std::string& id, const std::string& itsClass) {
    characterId = id;
    characterClass = itsClass;
    UpdateWardrobeItems();
}

// A test scene has no wardrobe; then nobody wears anything.
const WardrobeOutfitData* WardrobeVisual::Wearable() const {
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    return characterId.empty() || !wardrobe->IsInitialized() ? nullptr
                                                             : wardrobe->GetOutfitByCharacterClass(characterClass);
}

void WardrobeVisual::UpdateWardrobeItems() {
    if (const WardrobeOutfitData* outfit = Wearable())
        for (const WardrobeItemType type : outfit->wardrobeItemTypes) Show(type);
}

void WardrobeVisual::UpdateWardrobeItem(WardrobeItemType type) {
    const WardrobeOutfitData* outfit = Wearable();
    if (outfit && outfit->CanWear(type)) Show(type);
}

void WardrobeVisual::Show(WardrobeItemType type) {
    if (const WardrobeItem* item =
            WardrobeManager::Instance()->GetCharacterWardrobeItem(characterId, characterClass, type))
        SetWardrobeItem(*item);
    else
        RemoveWardrobeItem(type);
}

void WardrobeVisual::CharacterItemStatusHandler(std::string id, std::string itsClass, WardrobeItemType type,
                                                std::string) {
    if (id == characterId && itsClass == characterClass) UpdateWardrobeItem(type);
}
