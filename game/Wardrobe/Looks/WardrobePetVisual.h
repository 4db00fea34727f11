#pragma once
#include <map>

#include "game/Pets/Character.h"
#include "game/Wardrobe/Looks/WardrobeVisual.h"
#include "game/Wardrobe/Looks/Worn.h"

/// Shows hats and collars on a pet, or on its copy in a window. Each thing is made once and then only shown and hidden.
class WardrobePetVisual final : public WardrobeVisual, public IWardrobePetVisual {
public:
    void SetPet(Ref<Character> pet) override;
    void SetInvisible() override { SetShown(false); }
    void SetVisible() override { SetShown(true); }
    bool HideInWardrobe() const override { return hideInWardrobe; }

    void UpdateWardrobeItems() override { WardrobeVisual::UpdateWardrobeItems(); }
    void SetWardrobeItem(const WardrobeItem& item) override;
    void RemoveWardrobeItem(WardrobeItemType type) override;
    void SetItemsLayer(const std::string& layerName) override;

    // Set in the scene.
    Ref<ModelRenderer> body;  // when empty: the body of the pet
    FIELDS(body)

private:
    void SetShown(bool shown);
    void Refresh();

    std::map<std::string, Ref<Entity>> loadedItems;  // by item id
    std::map<WardrobeItemType, std::string> worn;    // item ids
    CoveredParts covered;
    bool isVisible = true;
};
