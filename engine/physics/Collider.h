#pragma once

#include "engine/physics/Solid.h"
#include "engine/scene/Component.h"

namespace engine {

class RigidBody;
struct PhysicsShape;

/// Makes an entity solid or, as a trigger, gives it a region that reports what enters it. It moves, turns and scales
/// with the entity, and belongs to the nearest RigidBody on the entity or above it.
class Collider : public Component {
public:
    bool IsTrigger() const { return isTrigger; }
    void SetTrigger(bool on);

    /// The point of the collider that is closest to `point`; `point` itself when it lies inside. Works for colliders
    /// that are switched off, too.
    Vec3 ClosestPoint(Vec3 point) const { return WorldSolid().ClosestPoint(point); }
    /// Parallel to the world's axes.
    Bounds WorldBounds() const { return WorldSolid().WorldBounds(); }
    bool Contains(Vec3 point) const { return ClosestPoint(point) == point; }
    /// The collider's exact form, at the entity's present place.
    virtual Solid WorldSolid() const = 0;

    /// The body that it is part of, if any.
    Ref<RigidBody> Body() const { return LookAround().body; }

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

    /// What the collider finds in the tree around it.
    struct Surroundings {
        uint32_t treeSeen = 0;  // the tree's version then
        Ref<RigidBody> body;
        bool hearsStay = false;  // whether there is an ITriggerStayListener on its entity or on that of its body
    };
    const Surroundings& LookAround() const;
    mutable Surroundings around;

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
    Vec3 center{0};  // in the entity's own space, like the fields of all colliders
    Vec3 size{1};

public:
    FIELDS(center, size)
};

/// It stays a ball when the entity is scaled unevenly: the largest of the three factors counts.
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
