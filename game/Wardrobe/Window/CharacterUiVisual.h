#pragma once
// Characters as the wardrobe shows them: alive, on its stage.

#include "engine/animation/Animator.h"
#include "engine/tween/Tween.h"
#include "game/Pets/Pet.h"
#include "game/Wardrobe/Looks/Outfit.h"
#include "game/Wardrobe/Looks/WardrobePetVisual.h"

/// A double of one character, which can be turned and dressed without the character noticing.
class CharacterUiVisual : public Component {
public:
    virtual Ref<WardrobeVisual> CharacterVisual() const = 0;
    /// Alive, or still and turned back to its front.
    void SetCharacterUiAnimateStatus(bool isAnimationPlay);
    /// As chosen, whatever was tried on.
    void UpdateWardrobeItems() { CharacterVisual()->UpdateWardrobeItems(); }
    void UpdateWardrobeItem(WardrobeItemType type) { CharacterVisual()->UpdateWardrobeItem(type); }
    /// Tries something on.
    void SetWardrobeItem(const WardrobeItem& item) { CharacterVisual()->SetWardrobeItem(item); }
    void RemoveWardrobeItem(WardrobeItemType type) { CharacterVisual()->RemoveWardrobeItem(type); }

    // Set in the scene.
    Ref<Entity> characterUiTransform;  // what is moved, sized and turned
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
    /// Nobody is shown for none, or for one that cannot be dressed.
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
