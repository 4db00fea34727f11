#pragma once
// Interactables that forward to another one. So a large thing can be used by any of its parts, and a device by a
// decoration that stands in front of it.

#include "game/Items/InterfaceApplyItem.h"

namespace Game::Scripts::Interactions {

/// Forwards everything to its target. Without a target the player cannot act on it.
class InteractableProvider : public Interactable {
public:
    const std::string& interfaceName() const override;
    std::string interfaceIcon() const override { return Target() ? Target()->interfaceIcon() : _interactionIcon; }
    bool Active() const override { return Enabled() && Target() && Target()->Active(); }
    Ref<IInteractable> Interface() override { return Target() ? Target() : Ref<IInteractable>(this); }
    const std::type_info& InterfaceType() const override {
        return Target() ? Target()->InterfaceType() : typeid(InteractableProvider);
    }

    Ref<IInteractable> interactableInterf;  // the target, when it is not derived from Interactable; set by code
    Ref<Interactable> interactable;         // the target as set in the scene; used before the other one
    FIELDS(interactable)

protected:
    Ref<IInteractable> Target() const { return interactable ? Ref<IInteractable>(interactable) : interactableInterf; }
};

/// Shows a name of its own instead of the target's. No scene has one yet.
class InteractableProviderNewName final : public InteractableProvider {
public:
    const std::string& interfaceName() const override { return _interfaceName; }

    std::string _interfaceName;
    FIELDS(_interfaceName)
};

/// Forwards to a target, if wanted under another name, or only after something was bought. No scene has one yet.
class InteractableProviderOverride final : public InterfaceApplyItem {
public:
    const std::string& interfaceName() const override;
    bool Active() const override;
    Ref<IInteractable> Interface() override;
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    /// Only empty paws.
    bool CanApply(Ref<Item> item) override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    // Set in the scene.
    Ref<InterfaceApplyItem> interactable;
    std::string interactableNameOverride;
    bool interactAfterThis = false;  // abilities act on this component, which then applies the item to the target
    // Works only while the preferences hold a key (conditionState on) or lack it (off).
    bool usePrefsForCheckApply = false;
    bool conditionState = true;
    std::string savePrefix = "scene_decor_upgrade", saveSeparator = "_", id;
    FIELDS(interactable, interactableNameOverride, interactAfterThis, usePrefsForCheckApply, conditionState, savePrefix,
           saveSeparator, id)
};

}  // namespace Game::Scripts::Interactions

using Game::Scripts::Interactions::InteractableProvider;
