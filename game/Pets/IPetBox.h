#pragma once
#include "game/Pets/Pet.h"

/// A box in which a new pet waits.
class IPetBox {
public:
    virtual ~IPetBox() = default;
    virtual Ref<Entity> Box() const = 0;
    virtual void Open() = 0;

    Ref<Pet> pet;  // inside
};

/// The player's paws, as far as a new pet is put straight into them.
class IPetHands {
public:
    virtual ~IPetHands() = default;
    /// False when this pet cannot be carried.
    virtual bool SetPetOnHands(Ref<Pet> pet) = 0;
};
