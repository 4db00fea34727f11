#pragma once
#include "game/Items/InterfaceApplyItem.h"
#include "game/Pets/PetBehaviour.h"

/// The player's side of a wish: the player can look at the wishing pet and offer items to it. By default it accepts
/// none.
class WishTarget : public IInteractable, public IInterfaceApplyItem {
public:
    int priority() const final { return 0; }
    const std::type_info& InterfaceType() const override { return typeid(Interactable); }
    Ref<IInteractable> Interface() override { return this; }
    std::string interfaceIcon() const override { return {}; }
    void OnInteract(IInteractAbility&) override {}
    void OnFocusGet() override {}
    void OnFocusLost() override {}

    Ref<HandsAnimationSettings> ApplyAnimation() override;
    void ApplyProcess(Ref<Item>, Ref<IItemHolder>, const std::string&) override {}
    bool CanInteract(Ref<Item>) override { return true; }
    bool IsAppropriateItem(Ref<Item>) override { return false; }
    void StartInteraction(Ref<Item>, Ref<IItemHolder>) override {}
};

/// A wish for one toy among several.
class IToyWish {
public:
    virtual ~IToyWish() = default;
    virtual Ref<Item> DesiredToy() const = 0;
};

/// The pet's side of a wish: a behaviour with a priority. `WishTarget` has a `priority()` of its own, so kinds of
/// wishes override `WishPriority()`.
class WishRank : public PetBehaviour {
public:
    int priority() const final { return WishPriority(); }
    virtual int WishPriority() const { return 10; }
};
