#pragma once
// Things that move by a simple rule.

#include "engine/Prelude.h"

/// Turns about its own axes.
class Rotate final : public Component {
public:
    void OnFrame() override {
        const Vec3 turn = speed * (unscaled ? Time::RealDelta() : Time::Delta());
        GetEntity().SetLocalRotation(GetEntity().LocalRotation() * FromEuler(turn));
    }

    Vec3 speed{0};          // degrees a second
    bool unscaled = false;  // also while the game stands still
    FIELDS(speed, unscaled)
};

/// Drifts to a point, the faster the farther away. No scene has one yet.
class Magnet final : public Component {
public:
    void OnLateFrame() override;

    Ref<Entity> point;
    float force = 0;
    FIELDS(point, force)
};

/// Moves other things along with itself, without turning them. No scene has one: things that are carried are children
/// of their carrier.
class KeepRelativePosition final : public Component {
public:
    void OnStart() override;
    void OnLateFrame() override;

    std::vector<Ref<Entity>> keepPositions;
    FIELDS(keepPositions)

private:
    std::vector<Vec3> relativePositions;
};
