#include "game/Interactions/PawUse.h"

/// Visits everything on or in the thing to which an item can be applied.
template <class Visitor> static void VisitTargets(const Ref<IInteractable>& thing, Visitor visit) {
    if (const Ref<Entity> whole = ThingOf(thing)) whole->VisitChildren<IInterfaceApplyItem>(false, visit);
}

/// With `isShopIncluded`, things count that only offer something for sale, such as the decorations around the basket.
static bool IsOfUse(const Ref<Item>& held, const Ref<IInteractable>& thing, bool isShopIncluded) {
    const Item* item = dynamic_cast<const Item*>(thing.Get());
    if (!held && item && item->MayBeTaken()) return true;
    bool isAppropriate = false, canApply = !held;
    VisitTargets(thing, [&](IInterfaceApplyItem& target) {
        const IInteractable* one = dynamic_cast<const IInteractable*>(&target);
        if (!isShopIncluded && one && !one->IsWorthFreePaws()) return;
        isAppropriate = isAppropriate || target.IsAppropriateItem(held);
        canApply = canApply || target.CanApply(held);
    });
    return isAppropriate && canApply;
}

bool PawUse::IsPossible(const Ref<Item>& held, const Ref<IInteractable>& thing) { return IsOfUse(held, thing, true); }

bool PawUse::IsMeantFor(const Ref<Item>& held, const Ref<IInteractable>& thing) {
    bool isMeant = false;
    VisitTargets(thing, [&](IInterfaceApplyItem& target) {
        isMeant = isMeant || (target.CanInteract(held) && target.IsAppropriateItem(held) && target.CanApply(held) &&
                              !target.IsAppropriateItem(nullptr));
    });
    return isMeant;
}

bool PawUse::IsWorthFreePaws(const Ref<IInteractable>& thing) {
    return thing && thing->Active() && thing->IsWorthFreePaws() && IsOfUse(nullptr, thing, false);
}
