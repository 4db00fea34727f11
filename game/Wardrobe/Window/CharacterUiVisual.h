#pragma once
// The copies of characters that stand on the wardrobe's stage.

#include "engine/animation/Animator.h"
#include "engine/tween/Tween.h"
#include "game/Pets/Pet.h"
#include "game/Wardrobe/Looks/Outfit.h"
#include "game/Wardrobe/Looks/WardrobePetVisual.h"

/// A copy of one character. The player can turn and dress it without changing the character itself.
class CharacterUiVisual : public Component {
public:
    virtual Ref<WardrobeVisual> CharacterVisual() const = 0;
    /// True: the copy moves. False: it sits still and faces the player.
    void SetCharacterUiAnimateStatus(bool isAnimationPlay);
    /// Shows what was chosen, and removes what was only tried on.
    void UpdateWardrobeItems() { CharacterVisual()->UpdateWardrobeItems(); }
    void UpdateWardrobeItem(WardrobeItemType type) { CharacterVisual()->UpdateWardrobeItem(type); }
    /// Tries something on.
    void SetWardrobeItem(const WardrobeItem& item) { CharacterVisual()->SetWardrobeItem(item); }
    void RemoveWardrobeItem(WardrobeItemType type) { CharacterVisual()->RemoveWardrobeItem(type); }

    // Set in the scene.
    Ref<Entity> characterUiTransform;  // the entity that is moved, scaled and turned
    Ref<ModelRenderer> model;
    Ref<Animator> characterAnimator;
    Vec3 defaultRotation{0};
    FIELDS(characterUiTransform, model, characterAnimator, defaultRotation)
    void Check(ContentCheck& check) const override;

private:
    Tween rotationTween;
};

class PetCharacterUiVisual final : public CharacterUiVisual {
public:
    /// Shows nothing when `pet` is null or cannot be dressed.
    void SetCharacterVisual(const Ref<Pet>& pet, bool isAnimationPlay);
    Ref<WardrobeVisual> CharacterVisual() const override { return clothes; }

    // Set in the scene.
    Ref<WardrobePetVisual> clothes;
    FIELDS(clothes)
};

/// The player of the park.
class RavidoduzCharacterUiVisual final : public CharacterUiVisual {
public:
    void SetCharacterVisual(const Ref<IVisualDataProvider>& player, bool isAnimationPlay);
    Ref<WardrobeVisual> CharacterVisual() const override { return clothes; }

    // Set in the scene.
    Ref<WardrobeRavidoduzVisual> clothes;
    FIELDS(clothes)
};
