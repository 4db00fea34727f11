#pragma once
// Clothes of the park's upright characters: one thing for each place of the body.

#include "game/Wardrobe/Looks/WardrobeVisual.h"
#include "game/Wardrobe/Looks/Worn.h"

enum class OutfitType { Face, Head, HairFront, HairBack, Top, Bottom, Feet, LowerFace, Mask, Tail, Gloves };
DESCRIBE_ENUM(OutfitType, Face, Head, HairFront, HairBack, Top, Bottom, Feet, LowerFace, Mask, Tail, Gloves)

class OutfitSystem;

/// One thing, which puts itself on when it starts below an `OutfitSystem`.
class Outfit final : public Component {
public:
    /// Marks the entity as one of that item; `ItemId` keeps its name from before.
    void SetOutfitId(const std::string& id);
    std::string ItemId;

    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    // Set in the scene.
    OutfitType Type = OutfitType::Top;
    std::string model;  // has a piece for each part of the body that carries it; empty: the place is bare
    FIELDS(Type, model)

private:
    friend OutfitSystem;
    Ref<OutfitSystem> system;
    Ref<Entity> pieces;
};

/// What one character wears. Another thing of the same type takes the place of the old one.
class OutfitSystem final : public Component {
public:
    /// Makes it, from the wardrobe.
    Ref<Outfit> Wear(const WardrobeItem& item);
    /// Called by the outfit itself.
    void AttachSkinnedOutfit(Ref<Outfit> outfit);
    Ref<Outfit> Worn(OutfitType type) const;

    /// The colours of body and clothes, from the palette's outfits.
    void SetSkin(const std::string& colors);
    /// The part of the body with that name, as it stands now; nothing when there is none.
    std::optional<Mat4> GetBone(std::string_view name) const;

    void OnCreated() override;
    /// After something was put on, taken off or switched.
    void Refresh();

    // Set in the scene.
    Ref<ModelRenderer> CharacterBody;  // the first one below when empty
    FIELDS(CharacterBody)

private:
    std::map<OutfitType, Ref<Outfit>> Outfits;
    CoveredParts covered;
};

/// Stands a character at a height of its own, for shoes with thick soles. The wardrobe has none yet.
class OutfitHeightChange final : public Component {
public:
    void OnStart() override;

    // Set in the scene.
    float HeightOffset = 0;  // metres above the ground's zero, not added to what is there
    FIELDS(HeightOffset)
};

/// Shows what a character of the park wears, or a picture of it.
class WardrobeRavidoduzVisual : public WardrobeVisual {
public:
    void UpdateWardrobeItems() override;
    void SetWardrobeItem(const WardrobeItem& item) override;
    void RemoveWardrobeItem(WardrobeItemType type) override;
    void SetItemsLayer(const std::string& layerName) override;

    // Set in the scene.
    Ref<OutfitSystem> outfitSystem;         // beside it when empty
    bool isLoadFromWardrobeManager = true;  // else chance dresses it
    FIELDS(outfitSystem, isLoadFromWardrobeManager)

    void OnCreated() override;
};
