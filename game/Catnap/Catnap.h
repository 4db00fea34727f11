#pragma once
// Where the player's paws reach the creature: its saddle and its body.

#include "game/Catnap/CatnapAI.h"
#include "game/Items/InterfaceApplyItem.h"

class CarryingCat;
class CarryingPlayer;
class CatnapMeeting;
class CatnapRageMode;
class HypnotizeCat;

/// A pet may be handed over, unless the player knows already what it wishes.
bool IsFreePet(const Ref<Item>& item);

/// Empty paws: the player gets on. With a pet in them: the pet does.
class Saddle final : public InterfaceApplyItem {
public:
    bool Active() const override;
    bool IsBusy() const;
    bool CanInteract(Ref<Item> item) override { return IsValidItem(item); }
    bool CanApply(Ref<Item> item) override { return IsValidItem(item) && IsCatnapReady(item); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    // Set in the template.
    Ref<CatnapAI> _catnapAI;
    std::vector<Ref<PetBehaviour>> _prohibitiveBehaviour;  // nobody gets on meanwhile
    Ref<CarryingPlayer> _carryingPlayer;
    Ref<CarryingCat> _carryingCat;
    Ref<CatnapRageMode> _catnapRageMode;
    FIELDS(_catnapAI, _prohibitiveBehaviour, _carryingPlayer, _carryingCat, _catnapRageMode)

private:
    static bool IsValidItem(const Ref<Item>& item) { return !item || IsFreePet(item); }
    bool IsCatnapReady(const Ref<Item>& item) const;
};

/// Its toys and pets are held before its face.
class Catnap final : public InterfaceApplyItem {
public:
    bool Active() const override { return Enabled() && !(_saddle && _saddle->IsBusy()); }
    bool CanInteract(Ref<Item> item) override;
    bool CanApply(Ref<Item> item) override { return IsValidItem(item) && IsCatnapReady(); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    // Set in the template.
    Ref<Saddle> _saddle;
    Ref<CatnapAI> _catnapAI;
    std::vector<Ref<PetBehaviour>> _prohibitiveBehaviour;  // it takes nothing meanwhile
    Ref<HypnotizeCat> _hypnotizeCat;
    Ref<CatnapMeeting> _mirroringCatnap, _massageCatnap;
    FIELDS(_saddle, _catnapAI, _prohibitiveBehaviour, _hypnotizeCat, _mirroringCatnap, _massageCatnap)

private:
    static bool IsValidItem(const Ref<Item>& item);
    bool IsCatnapReady() const;
};
