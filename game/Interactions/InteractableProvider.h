#pragma once
// Interactables that stand for another one: a large thing can be focused on any of its parts, and a
// decoration can stand before a device.

#include "game/Items/InterfaceApplyItem.h"

namespace Game::Scripts::Interactions {

/// Forwards everything to its target. Without one no ability works on it.
class InteractableProvider : public Interactable {
public:
    const std::string& interfaceName() const override;
    std::string interfaceIcon() const override { return Target() ? Target()->interfaceIcon() : _interactionIcon; }
    bool Active() const override { return Enabled() && Target() && Target()->Active(); }
    Ref<IInteractable> Interface() override { return Target() ? Target() : Ref<IInteractable>(this); }
    const std::type_info& InterfaceType() const override {
        return Target() ? Target()->InterfaceType() : typeid(InteractableProvider);
    }

    Ref<IInteractable> interactableInterf;  // set by code, for what is no Interactable
    Ref<Interactable> interactable;         // set in the scene; comes first
    FIELDS(interactable)

protected:
    Ref<IInteractable> Target() const { return interactable ? Ref<IInteractable>(interactable) : interactableInterf; }
};

/// Under a name of its own. No scene has one: each target says its own name.
class InteractableProviderNewName final : public InteractableProvider {
public:
    const std::string& interfaceName() const override { return _interfaceName; }

    std::string _interfaceName;
    FIELDS(_interfaceName)
};

/// Stands before a target, perhaps under another name, and perhaps only once something has been bought. No scene has
/// one yet: nothing stands before a device.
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
    bool interactAfterThis = false;      // receives the action itself, and passes on only the apply
    bool usePrefsForCheckApply = false;  // works only while a saved key is there, or, with conditionState off, is not
    bool conditionState = true;
    std::string savePrefix = "scene_decor_upgrade", saveSeparator = "_", id;
    FIELDS(interactable, interactableNameOverride, interactAfterThis, usePrefsForCheckApply, conditionState, savePrefix,
           saveSeparator, id)
};

}  // namespace Game::Scripts::Interactions

using Game::Scripts::Interactions::InteractableProvider;
