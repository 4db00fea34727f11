#include "game/Catnap/Catnap.h"

#include "game/Catnap/CarryingCat.h"
#include "game/Catnap/CarryingPlayer.h"
#include "game/Catnap/CatnapItems.h"
#include "game/Catnap/CatnapMeeting.h"
#include "game/Catnap/CatnapRage.h"
#include "game/Catnap/HypnotizeCat.h"
#include "game/Wishes/WishBehaviour.h"

REGISTER(Saddle, InterfaceApplyItem)
REGISTER(Catnap, InterfaceApplyItem)

bool IsFreePet(const Ref<Item>& item) {
    if (!item || !item->Get<PetAI>()) return false;
    const Ref<WishBehaviour> wish = item->Get<WishBehaviour>();
    return !wish || !wish->WasActivated;
}

// ---- saddle ----

bool Saddle::IsBusy() const { return _carryingPlayer && _carryingPlayer->IsCarryingActive(); }
bool Saddle::Active() const { return Enabled() && !IsBusy(); }

bool Saddle::IsCatnapReady(const Ref<Item>& item) const {
    if (IsBusy() || (_carryingCat && _carryingCat->IsCarryingActive())) return false;
    // While the creature is angry, only pets can get on.
    if (!item && _catnapRageMode && _catnapRageMode->IsActive()) return false;
    return _catnapAI && _catnapAI->IsReady(_prohibitiveBehaviour);
}

void Saddle::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (!item)
        _carryingPlayer->Activate(holder);
    else if (IsFreePet(item))
        _carryingCat->Activate(item, holder);
    else
        return;
    InterfaceApplyItem::Apply(item, holder);
}

// ---- body ----

static bool IsToy(const Ref<Item>& item) { return dynamic_cast<CatnapToy*>(item.Get()); }

bool Catnap::CanInteract(Ref<Item> item) { return item && (IsToy(item) || item->Get<PetAI>()); }
bool Catnap::IsValidItem(const Ref<Item>& item) { return !item || IsToy(item) || IsFreePet(item); }
bool Catnap::IsCatnapReady() const { return _catnapAI && _catnapAI->IsReady(_prohibitiveBehaviour); }

void Catnap::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (dynamic_cast<CatnapMirror*>(item.Get()))
        _mirroringCatnap->Activate(item, holder);
    else if (dynamic_cast<CatnapMassager*>(item.Get()))
        _massageCatnap->Activate(item, holder);
    else if (item && item->Get<PetAI>())
        _hypnotizeCat->Activate(item, holder);
    InterfaceApplyItem::Apply(item, holder);
}
