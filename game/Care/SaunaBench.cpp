/*
 * Setting a pet on the bench takes it from its holder, moves it to the seat and starts its thaw,
 * while the spray trigger forwards one animation event to the ISprayed that was set last.
 */
#include "game/Care/SaunaBench.h"

#include "game/Care/CareItems.h"

REGISTER(SaunaBench, CareTarget)
REGISTER(WaterSprayTrigger, InterfaceApplyItem)

void SaunaBench::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (!CanApply(item)) return;
    if (holder) holder->Remove();
    if (_sitFrostPenguinPoint)
        item->GetEntity().SetPlace(_sitFrostPenguinPoint->Position(), _sitFrostPenguinPoint->Rotation());
    if (const Ref<IUnfreezes> frost = item->GetInChildren<IUnfreezes>()) frost->StartUnfreeze();
}

bool WaterSprayTrigger::SetStopFightWish(Ref<ISprayed> newWish) {
    wish = newWish;
    return bool(wish);
}

bool WaterSprayTrigger::CanApply(Ref<Item> item) { return dynamic_cast<WaterSpray*>(item.Get()) != nullptr; }

// Events other than Spray3 pass without effect, as does Spray3 while no wish is set.
void WaterSprayTrigger::ApplyProcess(Ref<Item>, Ref<IItemHolder>, const std::string& animationEventKey) {
    if (animationEventKey == "Spray3" && wish) wish->OnSprayApplied();
}
