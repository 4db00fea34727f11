#pragma once
#include "engine/Prelude.h"

/// Makes its colliders stop only the player. So pets can jump into the pool, while the player has to walk round it.
class PlayerBarrier final : public Component {
public:
    void OnCreated() override;
};
