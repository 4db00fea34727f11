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

/// Hands a new pet to the player.
class IPetHands {
public:
    virtual ~IPetHands() = default;
    /// False when that is no pet to be carried.
    virtual bool SetPetOnHands(Ref<Pet> pet) = 0;
};
