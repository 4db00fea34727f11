#pragma once
#include "game/Toys/Toy.h"

/// Carries a swim toy once round the pool. One at a time.
class ChillPool final : public Component {
public:
    /// False when another one still swims.
    bool RunToy(Ref<SwimToy> toy);
    Event<> onDone;

    void OnFrame() override;

    Ref<Entity> path;     // its points, on the water
    float moveSpeed = 1;  // metres a second
    FIELDS(path, moveSpeed)

private:
    void Fly(Entity& toy);
    /// Ends the swim, because the toy has arrived or the player has taken it.
    void TakeToy();
    Ref<SwimToy> currToy;
    std::vector<Vec3> points;
    Vec3 thrownFrom{0};
    float flown = 0;  // share of its way into the water
    size_t nextPointInd = 0;
};
