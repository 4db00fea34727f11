#pragma once

#include "engine/physics/CharacterMover.h"
#include "engine/physics/Collider.h"

namespace engine {

/// The upright capsule of a walking player or pet; its foot is at the entity's position. It moves only by Move() or
/// when the entity is put somewhere. Nothing pushes it, and it does not fall by itself: the caller adds gravity to the
/// displacement. While it is switched off it does not move and blocks nobody.
class CharacterBody final : public Collider {
public:
    /// Moves the entity by the displacement as far as the world allows: it slides along walls and climbs slopes and
    /// steps. When it stands on the ground it stays on it downhill. Does nothing while switched off.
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
    float stepHeight = 0.3f;                // the highest step that it climbs
    float steepestSlope = 50;               // degrees
    std::vector<std::string> walksThrough;  // layers of things that do not stop it; it pushes falling ones aside

    CharacterMover mover;
    bool grounded = false;
    bool blocked = false;

public:
    FIELDS(radius, height, stepHeight, steepestSlope, walksThrough)
};

}  // namespace engine
