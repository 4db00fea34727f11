#pragma once
#include "game/Views/WorldButton.h"

/// The button that pets the pet in the player's paws. The key for likes presses it, too.
class CatPetUIPointField final : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

private:
    void PetIt();
    WorldButton like{"Like"};
};
