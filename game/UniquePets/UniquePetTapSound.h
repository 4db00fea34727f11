#pragma once
#include "game/Items/Item.h"
#include "game/Pets/Pet.h"

/// Lets a special cat talk when the player picks it up.
class UniquePetTapSound final : public Component {
public:
    void OnStart() override;

private:
    void OnTake();
};
