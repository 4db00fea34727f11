#pragma once
#include "engine/animation/Animator.h"
#include "game/Items/InterfaceApplyItem.h"

/// Something to press with a paw. With an animator it reports when its "Press" clip says so.
class InteractableButton final : public InterfaceApplyItem {
public:
    void Pressed() { onPressed(item); }
    METHODS(Pressed)
    SceneEvent<Ref<Item>> onPressed;

    bool CanApply(Ref<Item> with) override { return allowInteractWItem || !with; }
    void Apply(Ref<Item> with, Ref<IItemHolder>) override {
        item = with;
        if (!CanApply(with)) return;
        if (!anim || !anim->Play("Press")) Pressed();
    }

    // Set in the scene.
    bool allowInteractWItem = false;  // also with something in the paws
    Ref<Animator> anim;
    FIELDS(onPressed, allowInteractWItem, anim)

private:
    Ref<Item> item;
};
