#pragma once
// The parts of the creature on which the player can act: its saddle and its body.

#include "game/Catnap/CatnapAI.h"
#include "game/Items/InterfaceApplyItem.h"

class CarryingCat;
class CarryingPlayer;
class CatnapMeeting;
class CatnapRageMode;
class HypnotizeCat;

/// Whether the item is a pet that can be given to the creature. Not while it shows a wish to the player.
bool IsFreePet(const Ref<Item>& item);

/// The saddle. With empty paws the player gets on; a player who holds a pet puts that on.
class Saddle final : public InterfaceApplyItem {
public:
    bool Active() const override;
    bool IsBusy() const;
    bool CanInteract(Ref<Item> item) override { return IsValidItem(item); }
    bool CanApply(Ref<Item> item) override { return IsValidItem(item) && IsCatnapReady(item); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    // Set in the template.
    Ref<CatnapAI> _catnapAI;
    std::vector<Ref<PetBehaviour>> _prohibitiveBehaviour;  // during these behaviours nobody can get on
    Ref<CarryingPlayer> _carryingPlayer;
    Ref<CarryingCat> _carryingCat;
    Ref<CatnapRageMode> _catnapRageMode;
    FIELDS(_catnapAI, _prohibitiveBehaviour, _carryingPlayer, _carryingCat, _catnapRageMode)

private:
    static bool IsValidItem(const Ref<Item>& item) { return !item || IsFreePet(item); }
    bool IsCatnapReady(const Ref<Item>& item) const;
};

/// The creature's body. The player can hold its toys or a pet in front of its face.
class Catnap final : public InterfaceApplyItem {
public:
    bool Active() const override { return Enabled() && !(_saddle && _saddle->IsBusy()); }
    bool CanInteract(Ref<Item> item) override;
    bool CanApply(Ref<Item> item) override { return IsValidItem(item) && IsCatnapReady(); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    // Set in the template.
    Ref<Saddle> _saddle;
    Ref<CatnapAI> _catnapAI;
    std::vector<Ref<PetBehaviour>> _prohibitiveBehaviour;  // during these behaviours it accepts nothing
    Ref<HypnotizeCat> _hypnotizeCat;
    Ref<CatnapMeeting> _mirroringCatnap, _massageCatnap;
    FIELDS(_saddle, _catnapAI, _prohibitiveBehaviour, _hypnotizeCat, _mirroringCatnap, _massageCatnap)

private:
    static bool IsValidItem(const Ref<Item>& item);
    bool IsCatnapReady() const;
};
