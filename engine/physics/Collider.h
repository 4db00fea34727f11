#pragma once

#include "engine/physics/Solid.h"
#include "engine/scene/Component.h"

namespace engine {

class RigidBody;
struct PhysicsShape;

/// Gives an entity a solid form, or, as a trigger, a region that notices who comes in. Moves, grows
/// and turns with the entity. Belongs to the nearest RigidBody at or above it.
class Collider : public Component {
public:
    bool IsTrigger() const { return isTrigger; }
    void SetTrigger(bool on);

    /// The point itself when it lies inside. Works for colliders that are switched off, too.
    Vec3 ClosestPoint(Vec3 point) const { return WorldSolid().ClosestPoint(point); }
    /// Parallel to the world's axes.
    Bounds WorldBounds() const { return WorldSolid().WorldBounds(); }
    bool Contains(Vec3 point) const { return ClosestPoint(point) == point; }
    /// Its exact form where the entity is now.
    virtual Solid WorldSolid() const = 0;

    /// The body that it is part of, if any.
    Ref<RigidBody> Body() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    ~Collider() override;

protected:
    friend class PhysicsScene;
    virtual bool MovesByItself() const { return false; }
    /// After a field has changed in play.
    void FormChanged();

    bool isTrigger = false;
    PhysicsShape* shape = nullptr;

private:
    friend class RigidBody;
    void FollowEntity();
    void Place();
    uint32_t placeSeen = 0;  // the entity's place version when shape and entity last agreed

public:
    FIELDS(isTrigger)
};

class BoxCollider final : public Collider {
public:
    Vec3 Center() const { return center; }
    Vec3 Size() const { return size; }
    void SetBox(Vec3 newCenter, Vec3 newSize);

    Solid WorldSolid() const override;
    void Check(ContentCheck& check) const override;

private:
    Vec3 center{0};  // in the entity's own space, as all of these
    Vec3 size{1};

public:
    FIELDS(center, size)
};

/// Stays round under uneven scale: the largest counts.
class SphereCollider final : public Collider {
public:
    Vec3 Center() const { return center; }
    void SetSphere(Vec3 newCenter, float newRadius);

    Solid WorldSolid() const override;
    void Check(ContentCheck& check) const override;

private:
    Vec3 center{0};
    float radius = 0.5f;

public:
    FIELDS(center, radius)
};

}  // namespace engine
