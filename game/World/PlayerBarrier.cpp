#include "game/World/PlayerBarrier.h"

#include "engine/physics/Physics.h"

REGISTER(PlayerBarrier)

void PlayerBarrier::OnCreated() {
    const int own = GetEntity().layer = Layers::Index("PlayerBarrier"), player = Layers::Index("Player");
    for (int other = 0; other < 32; ++other) Physics::SetLayersCollide(own, other, other == player);
}
