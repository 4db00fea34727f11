#pragma once
#include "engine/Prelude.h"

/// Its colliders stop the player and nobody else: pets jump into the pool, the player walks round it.
class PlayerBarrier final : public Component {
public:
    void OnCreated() override;
};
