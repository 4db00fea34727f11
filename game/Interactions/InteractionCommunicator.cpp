#include "game/Interactions/InteractionCommunicator.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/platform/Translations.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Scenes/SceneObject.h"

namespace Quarlo::Interactions {

REGISTER(Quarlo::Interactions::InteractionCommunicator)
REGISTER(Quarlo::Interactions::InteractableInfo)

void InteractionCommunicator::OnStart() {
    abilities = GetAllInChildren<IInteractAbility>(true);
    std::stable_sort(abilities.begin(), abilities.end(), [](const auto& a, const auto& b) { return a->PriorityWeight() < b->PriorityWeight(); });
    if (finder) finder->onInteractablesChanged.Add(this, &InteractionCommunicator::Remember);
}

void InteractionCommunicator::OnFrame() {
    if (Input::Pressed("Act")) wasDown = true;
    const bool released = wasDown && Input::Released("Act");
    if (released || !Input::Held("Act")) wasDown = false;  // a cancelled press ends without acting
    const bool acts = released && !ignoredPress;
    if (released || !wasDown) ignoredPress = false;
    Interact(interactables, acts);
}

bool InteractionCommunicator::TryAbilities(const std::vector<Ref<IInteractable>>& list, bool use, bool& stopped) {
    bool success = false;
    for (size_t i = 0; i < abilities.size(); ++i) {
        const Ref<IInteractAbility> ability = abilities[i];
        if (!ability) continue;
        for (const Ref<IInteractable>& entry : list) {
            if (!entry || !ability->CanUse(entry)) continue;
            ActiveAbility = ability;
            ActiveInterface = entry;
            if (!use) break;
            const Ref<IInteractable> receiver = entry->Interface();
            if (!receiver || !ability->InteractWith(receiver)) continue;
            if (receiver) receiver->OnInteract(*ability);
            success = true;
            break;
        }
        if (ability->running()) {
            stopped = true;
            break;
        }
    }
    return success;
}

void InteractionCommunicator::Interact(std::vector<Ref<IInteractable>> tryInteractables, bool use, bool maySwap) {
    ActiveAbility = nullptr;
    ActiveInterface = nullptr;
    bool stopped = false;
    const bool success = TryAbilities(tryInteractables, use, stopped);
    if (stopped || success || !use) return;
    for (const Ref<IInteractAbility>& ability : abilities) {
        if (!ability || !ability->CanUse(nullptr)) continue;
        ActiveAbility = ability;
        ActiveInterface = nullptr;
        if (ability->Use()) return;
    }
    if (maySwap && !interactables.empty() && takeItemAbility && takeItemAbility->CurrentItem()) StartRoutine(PutAndTake());
}

/// Puts down what is held and takes what is looked at instead.
Routine InteractionCommunicator::PutAndTake() {
    const std::vector<Ref<IInteractable>> wanted = interactables;
    takeItemAbility->Put();
    AWAIT(Seconds(timeBeforeTake));
    Interact(wanted, true, false);
}

void InteractableInfo::OnFrame() {
    if (!communicator) communicator = SceneObject::Find<InteractionCommunicator>();
    const Ref<IInteractable> active = communicator ? communicator->ActiveInterface : nullptr;
    if (active == prevInterface && !(active && prevText.empty())) return;
    prevInterface = active;
    const std::string name = active ? active->interfaceName() : "";
    const std::string text = name.empty() ? "" : Translations::Get(name, name);
    if (panel) panel->SetActive(!text.empty());
    if (text == prevText) return;
    prevText = text;
    if (lblInfo) lblInfo->text = text;
}

}  // namespace Quarlo::Interactions
