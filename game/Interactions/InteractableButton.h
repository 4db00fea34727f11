#pragma once
#include "engine/animation/Animator.h"
#include "game/Items/InterfaceApplyItem.h"

/// A button in the world that the player presses with a paw. With an animator, `onPressed` is raised by an event of its
/// "Press" clip; without one, at once.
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
    bool allowInteractWItem = false;  // can be pressed while the paws hold something
    Ref<Animator> anim;
    FIELDS(onPressed, allowInteractWItem, anim)

private:
    Ref<Item> item;
};
