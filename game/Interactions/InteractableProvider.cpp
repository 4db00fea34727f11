#include "game/Interactions/InteractableProvider.h"

#include "game/Saving/SaveHolder.h"

namespace Game::Scripts::Interactions {

REGISTER(Game::Scripts::Interactions::InteractableProvider, Interactable)
REGISTER(Game::Scripts::Interactions::InteractableProviderNewName, Game::Scripts::Interactions::InteractableProvider)
REGISTER(Game::Scripts::Interactions::InteractableProviderOverride, InterfaceApplyItem)

const std::string& InteractableProvider::interfaceName() const {
    static const std::string nobody;
    return Target() ? Target()->interfaceName() : nobody;
}

const std::string& InteractableProviderOverride::interfaceName() const {
    const bool showsTarget = !interactAfterThis && interactable && interactableNameOverride.empty();
    return showsTarget ? interactable->interfaceName() : interactableNameOverride;
}

bool InteractableProviderOverride::Active() const {
    if (interactAfterThis) return Enabled();
    return interactable && interactable->Active();
}

Ref<IInteractable> InteractableProviderOverride::Interface() {
    return interactAfterThis || !interactable ? Ref<IInteractable>(this) : Ref<IInteractable>(interactable);
}

bool InteractableProviderOverride::CanApply(Ref<Item> item) {
    if (item) return false;
    return !usePrefsForCheckApply ||
           SaveHolder::SaveService()->HasKey(savePrefix + saveSeparator + id) == conditionState;
}

void InteractableProviderOverride::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (interactable) interactable->Apply(item, holder);
}

}  // namespace Game::Scripts::Interactions
