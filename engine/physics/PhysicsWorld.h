#pragma once
// The physics without the scene: solids, and bodies that fall. Casts and searches use our own exact geometry (Solid);
// Bullet moves the bodies.

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/physics/ShapeBoxes.h"

namespace engine {

class Collider;
class PhysicsBody;
class PhysicsWorld;

inline constexpr int LAYER_COUNT = 32;
inline constexpr uint32_t ALL_LAYERS = 0xffffffffu;

/// What the world knows of one collider. Made, moved and removed by the world only.
struct PhysicsShape {
    Solid solid;
    int layer = 0;
    const int* liveLayer = nullptr;  // the entity's own, so that a change there counts at once
    bool isTrigger = false;          // reports what touches it, and blocks nothing
    bool isCharacter = false;        // a CharacterBody's: it moves without a body, and triggers notice it
    Collider* owner = nullptr;

    int Layer() const { return liveLayer ? *liveLayer : layer; }
    PhysicsBody* Body() const { return body; }
    bool IsOn() const { return on; }
    const Bounds& Box() const { return bounds; }

private:
    friend class PhysicsWorld;
    friend class PhysicsBody;
    struct Obstacle;  // what falling bodies bump into

    uint32_t serial = 0;  // counts the shapes as they are made; results sorted by it are the same in every run
    Bounds bounds;
    bool on = false, isMover = false;
    bool changed = false;  // since the last search for touches
    int layerThen = 0;
    Obstacle* obstacle = nullptr;
    PhysicsBody* body = nullptr;
    Solid onBody;  // the solid in the body's own space
};

struct ShapeHit {
    PhysicsShape* shape = nullptr;
    SolidHit at;
};

/// Which solids a question is about.
struct ShapeFilter {
    uint32_t layers = ALL_LAYERS;
    bool triggers = false;
    bool solids = true;

    bool Accepts(const PhysicsShape& shape) const {
        return (layers >> shape.Layer() & 1) && (shape.isTrigger ? triggers : solids);
    }
};

/// Two solids of which at least one is a trigger.
struct Touch {
    enum class Phase : uint8_t { Enter, Stay, Leave };
    PhysicsShape* a = nullptr;
    PhysicsShape* b = nullptr;
    Phase phase = Phase::Enter;
};

/// A body has begun to touch something solid.
struct Bump {
    PhysicsShape* a = nullptr;
    PhysicsShape* b = nullptr;
    Vec3 point{0};
    Vec3 normal{0};    // from b towards a
    Vec3 velocity{0};  // of a as seen from b, just before
};

class PhysicsWorld {
public:
    PhysicsWorld();
    ~PhysicsWorld();
    PhysicsWorld(const PhysicsWorld&) = delete;
    PhysicsWorld& operator=(const PhysicsWorld&) = delete;

    /// `description` says solid, layer, kind and owner. The shape is off until it is switched on.
    PhysicsShape* AddShape(const PhysicsShape& description);
    void RemoveShape(PhysicsShape* shape);
    void SetOn(PhysicsShape& shape, bool on);
    void Move(PhysicsShape& shape, const Solid& solid);
    void SetTrigger(PhysicsShape& shape, bool isTrigger);

    /// The body starts kinematic and without shapes.
    PhysicsBody* AddBody(const Pose& pose);
    void RemoveBody(PhysicsBody* body);
    /// The shape moves with the body from now on; with null it stands by itself again.
    void Attach(PhysicsShape& shape, PhysicsBody* body);

    bool LayersCollide(int a, int b) const { return collides[size_t(a)] >> b & 1; }
    void SetLayersCollide(int a, int b, bool collide);

    // These write the hits into `hits`, nearest first, and return their number. When there are too many, the nearest
    // are kept. `direction` must have length 1.
    int RayCast(Vec3 from, Vec3 direction, float maxDistance, const ShapeFilter& filter, std::span<ShapeHit> hits);
    int SphereCast(Vec3 from, float radius, Vec3 direction, float maxDistance, const ShapeFilter& filter,
                   std::span<ShapeHit> hits);
    /// All switched-on shapes whose boxes overlap the bounds. The list is valid until the next cast or search.
    const std::vector<PhysicsShape*>& Near(const Bounds& bounds, const ShapeFilter& filter);

    void Step(float seconds);

    // The results of the last step.
    const std::vector<PhysicsBody*>& MovedBodies() const { return movedBodies; }
    const std::vector<Touch>& Touches() const { return touches; }
    const std::vector<Bump>& Bumps() const { return bumps; }

private:
    friend class PhysicsBody;
    struct Simulation;  // the Bullet objects of this world

    struct Pair {
        uint64_t key;
        PhysicsShape* a;
        PhysicsShape* b;
        bool operator<(const Pair& other) const { return key < other.key; }
    };
    static Pair MakePair(PhysicsShape* a, PhysicsShape* b);

    void Place(PhysicsShape& shape);
    void RefreshObstacle(PhysicsShape& shape);
    void RefreshMover(PhysicsShape& shape);
    void WakeAround(const PhysicsShape& shape);
    ShapeBoxes& BoxesOf(const PhysicsShape& shape) { return shape.isTrigger ? triggers : solids; }
    /// Fills `found` by search(boxes, visit).
    template <class Search> const std::vector<PhysicsShape*>& Find(const ShapeFilter& filter, const Search& search);
    const std::vector<PhysicsShape*>& AlongRay(Vec3 from, Vec3 direction, float maxDistance, float radius,
                                               const ShapeFilter& filter);
    template <class Test>
    int Collect(const std::vector<PhysicsShape*>& shapes, std::span<ShapeHit> hits, const Test& test);
    void FollowBodies();
    void StopAtWalls(PhysicsBody& body);
    void NoteChange(PhysicsShape& shape);
    void FindTouches();
    void FindTouchesOf(PhysicsShape& shape);
    void FindTouchesOnTheWay(PhysicsBody& body);
    void FindBumps();

    std::unique_ptr<Simulation> simulation;
    // All shapes that are switched on. Solids and triggers lie apart, because hardly any search wants both.
    ShapeBoxes solids, triggers;
    ShapeBoxes movers;  // those of characters and on bodies once more: what triggers notice
    std::vector<std::unique_ptr<PhysicsBody>> bodies;
    std::array<uint32_t, LAYER_COUNT> collides;
    uint32_t nextSerial = 1;

    std::vector<PhysicsShape*> found;
    std::vector<PhysicsBody*> movedBodies;
    std::vector<PhysicsShape*> changed;  // since the last search for touches
    std::vector<Pair> touching, touchingBefore, bumping, bumpingBefore;
    std::vector<Touch> touches;
    std::vector<Bump> bumps;
};

}  // namespace engine
