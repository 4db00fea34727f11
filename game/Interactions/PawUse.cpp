#include "game/Interactions/PawUse.h"

#include <algorithm>

#include "game/Actions/GameActionsManager.h"

static PawUse AskTarget(const Ref<Item>& held, IInterfaceApplyItem& target) {
    const IInteractable* const one = dynamic_cast<const IInteractable*>(&target);
    if ((one && !one->Active()) || !GameActionsManager::Allowed(&GameActionsManager::applyItem, ObjectOf(&target)))
        return PawUse::Nothing;
    const auto takes = [&](const Ref<Item>& item) { return target.IsAppropriateItem(item) && target.CanApply(item); };
    if (one && one->IsOffer()) {
        // A pet may be put onto a train that is still for sale. With a toy in the paws, a click means something else.
        const bool isMeant = !held || (held->IsPet() && target.CanInteract(held));
        return isMeant && takes(held) ? PawUse::Offer : PawUse::Nothing;
    }
    const bool isForBare = takes(nullptr);
    if (!held && isForBare) return PawUse::Use;
    if (!held) return target.CanInteract(held) && !target.WhyNot(held).empty() ? PawUse::Refusal : PawUse::Nothing;
    if (target.CanInteract(held)) {
        const bool isFitting = target.IsAppropriateItem(held), canApply = target.CanApply(held);
        if (isFitting && canApply) return target.TakesBarePaws() ? PawUse::Either : PawUse::Use;
        if (!isFitting && !held->IsPet()) return PawUse::Refusal;  // paws with a pet cannot wag "no"
    }
    return isForBare ? PawUse::Swap : PawUse::Nothing;
}

PawUse AskPaws(const Ref<Item>& held, const Ref<IInteractable>& thing) {
    const Ref<Entity> whole = thing && thing->Active() ? ThingOf(thing->Interface()) : nullptr;
    if (!whole) return PawUse::Nothing;
    const Ref<Item> item = whole->Get<Item>();
    const bool canTake = item && item->Active() && item->MayBeTaken() &&
                         GameActionsManager::Allowed(&GameActionsManager::takeItem, item);
    if (!held && canTake) return PawUse::Use;
    PawUse most = canTake ? PawUse::Swap : PawUse::Nothing;
    bool isForPaws = bool(item);
    whole->VisitChildren<IInterfaceApplyItem>(false, [&](IInterfaceApplyItem& target) {
        isForPaws = true;
        most = std::max(most, AskTarget(held, target));
    });
    if (!isForPaws && thing->AnswersAct()) return PawUse::Use;  // in the park the whole body acts
    return most;
}
