#pragma once
#include "engine/Prelude.h"

/// The button that pets the pet in the player's paws.
class CatPetUIPointField final : public Component {
public:
    void OnCreated() override;

private:
    void PetIt();
};
