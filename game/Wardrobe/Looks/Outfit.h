#pragma once
// Clothes of the park's characters: one thing for each part of the body.

#include "game/Wardrobe/Looks/WardrobeVisual.h"
#include "game/Wardrobe/Looks/Worn.h"

enum class OutfitType { Face, Head, HairFront, HairBack, Top, Bottom, Feet, LowerFace, Mask, Tail, Gloves };
DESCRIBE_ENUM(OutfitType, Face, Head, HairFront, HairBack, Top, Bottom, Feet, LowerFace, Mask, Tail, Gloves)

class OutfitSystem;

/// One thing to wear. When it starts below an `OutfitSystem`, it puts itself on.
class Outfit final : public Component {
public:
    /// Appends the id to the entity's name; `ItemId` keeps the old name.
    void SetOutfitId(const std::string& id);
    std::string ItemId;

    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    // Set in the scene.
    OutfitType Type = OutfitType::Top;
    std::string model;  // the model has a piece for each part of the body that it covers; empty: nothing is worn there
    FIELDS(Type, model)

private:
    friend OutfitSystem;
    Ref<OutfitSystem> system;
    Ref<Entity> pieces;
};

/// What one character wears. Another thing of the same type takes the place of the old one.
class OutfitSystem final : public Component {
public:
    /// Creates the thing for an item of the wardrobe and puts it on.
    Ref<Outfit> Wear(const WardrobeItem& item);
    /// Called by the outfit itself.
    void AttachSkinnedOutfit(Ref<Outfit> outfit);
    Ref<Outfit> Worn(OutfitType type) const;

    /// The colours of body and clothes, from the palette's outfits.
    void SetSkin(const std::string& colors);
    /// Present place and rotation of the part of the body with that name. No value when there is none.
    std::optional<Mat4> GetBone(std::string_view name) const;

    void OnCreated() override;
    /// To be called after something was put on, taken off, shown or hidden.
    void Refresh();

    // Set in the scene.
    Ref<ModelRenderer> CharacterBody;  // when empty: the first one below this entity
    FIELDS(CharacterBody)

private:
    std::map<OutfitType, Ref<Outfit>> Outfits;
    CoveredParts covered;
};

/// Raises a character, for shoes with thick soles. The wardrobe has none yet.
class OutfitHeightChange final : public Component {
public:
    void OnStart() override;

    // Set in the scene.
    float HeightOffset = 0;  // metres; replaces the character's height in the world, is not added to it
    FIELDS(HeightOffset)
};

/// Shows what a character of the park wears, on the character or on its copy in a window.
class WardrobeRavidoduzVisual : public WardrobeVisual {
public:
    void UpdateWardrobeItems() override;
    void SetWardrobeItem(const WardrobeItem& item) override;
    void RemoveWardrobeItem(WardrobeItemType type) override;
    void SetItemsLayer(const std::string& layerName) override;

    // Set in the scene.
    Ref<OutfitSystem> outfitSystem;         // when empty: the one on the same entity
    bool isLoadFromWardrobeManager = true;  // false: the clothes are random
    FIELDS(outfitSystem, isLoadFromWardrobeManager)

    void OnCreated() override;
};
