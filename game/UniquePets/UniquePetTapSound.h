#pragma once
#include "game/Items/Item.h"
#include "game/Pets/Pet.h"

/// A special cat talks when it is taken up.
class UniquePetTapSound final : public Component {
public:
    void OnStart() override;

private:
    void OnTake();
};
