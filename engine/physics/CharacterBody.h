#pragma once

#include "engine/physics/CharacterMover.h"
#include "engine/physics/Collider.h"

namespace engine {

/// The upright capsule of somebody who walks, standing on the entity's position. It goes only where
/// Move() takes it or where the entity is put; nothing pushes it. Gravity is the caller's, too.
/// Switched off it neither moves nor stands in anybody's way.
class CharacterBody final : public Collider {
public:
    /// Moves the entity by the displacement as far as the world allows: along walls, up slopes and
    /// steps. On the ground it stays there downhill. Nothing happens while it is switched off.
    void Move(Vec3 displacement);
    /// Whether the last move ended on ground; looked up anew when the body is switched on.
    bool IsGrounded() const { return grounded; }
    /// Whether something solid cut the last move short.
    bool WasBlocked() const { return blocked; }

    bool WalksThrough(int layer) const { return mover.ignored >> layer & 1; }

    float Radius() const { return radius; }
    float Height() const { return height; }
    void SetCapsule(float newRadius, float newHeight);

    Solid WorldSolid() const override;
    void Check(ContentCheck& check) const override;
    void OnEnabled() override;

protected:
    bool MovesByItself() const override { return true; }

private:
    void FitMover();

    // Set in the scene; grow with the entity's scale.
    float radius = 0.3f;
    float height = 1;                       // both round ends included
    float stepHeight = 0.3f;                // climbs what is not higher
    float steepestSlope = 50;               // degrees
    std::vector<std::string> walksThrough;  // layers of things that do not stop it, though it pushes them aside

    CharacterMover mover;
    bool grounded = false;
    bool blocked = false;

public:
    FIELDS(radius, height, stepHeight, steepestSlope, walksThrough)
};

}  // namespace engine
