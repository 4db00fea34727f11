#pragma once
#include "engine/physics/Physics.h"
#include "game/Playground/PoolMattress.h"
#include "game/PointsOfInterest/AnimationsContainer.h"

/// The pool's water. Pets that fall in swim to the edge, and everything splashes.
class WaterPlane final : public Component, public ITriggerListener {
public:
    void OnTriggerEnter(Collider& other) override;

    // Set in the scene.
    Ref<PoolMattress> mattress;  // takes a pet that wishes to float
    Ref<AnimationsContainer> swimAnim, jumpAnim, petShakingAnim;
    std::vector<Ref<Entity>> exitPoints;  // at the edge, facing out
    float depth = 0.9f;                   // of the pool: the surface lies that high above it
    FIELDS(mattress, swimAnim, jumpAnim, petShakingAnim, exitPoints, depth)
};
