#include "game/Wardrobe/Looks/WardrobePetVisual.h"

#include "engine/scene/Layers.h"
#include "game/Pets/Pet.h"

REGISTER(WardrobePetVisual, WardrobeVisual)

void WardrobePetVisual::SetPet(Ref<Character> character) {
    const Pet* pet = dynamic_cast<Pet*>(character.Get());
    if (!pet) return;
    if (!body) body = pet->Body();
    SetCharacter(pet->Id(), pet->characterName);
}

void WardrobePetVisual::SetWardrobeItem(const WardrobeItem& item) {
    if (!body) return;
    if (!loadedItems.contains(item.Id)) loadedItems[item.Id] = PutOn(body, item.Id);
    worn[item.Type] = item.Id;
    Refresh();
}

void WardrobePetVisual::RemoveWardrobeItem(WardrobeItemType type) {
    if (worn.erase(type)) Refresh();
}

void WardrobePetVisual::SetShown(bool shown) {
    isVisible = shown;
    Refresh();
}

void WardrobePetVisual::Refresh() {
    std::vector<std::string> things;
    for (const auto& [type, id] : worn) things.push_back(id);
    for (const auto& [id, thing] : loadedItems)
        if (thing) thing->SetActive(isVisible && Contains(things, id));
    covered.Update(body, things);
}

void WardrobePetVisual::SetItemsLayer(const std::string& layerName) {
    for (const auto& [id, thing] : loadedItems)
        if (thing) thing->SetLayerDeep(Layers::Index(layerName));
}
