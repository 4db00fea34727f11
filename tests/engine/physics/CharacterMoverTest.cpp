/*
 * Walks a capsule through small scenes of boxes and compares where its feet end up. TryWalk holds
 * the world, its shapes and the state that one step hands to the next: feet and grounded go into
 * Move and are replaced by its result. Tests build their scene first, then walk or call Move
 * directly.
 */
#include "engine/physics/CharacterMover.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

/// A cat-sized capsule among boxes, walking for a while in one direction.
struct TryWalk {
    PhysicsWorld world;
    std::vector<PhysicsShape*> shapes;
    CharacterMover mover;
    PhysicsShape* self;
    Vec3 feet{0};
    bool grounded = true;
    // Turns false at the first step that ends off the ground and stays so, which catches a short
    // hop in mid-walk.
    bool alwaysGrounded = true;

    TryWalk() {
        mover.radius = 0.25f;
        Add(Solid::Box({{0, -0.5f, 0}}, {40, 1, 40}));
        self = world.AddShape({});
        shapes.push_back(self);
    }
    ~TryWalk() {
        for (PhysicsShape* shape : shapes) world.RemoveShape(shape);
    }
    void Add(const Solid& solid) {
        PhysicsShape description;
        description.solid = solid;
        shapes.push_back(world.AddShape(description));
        world.SetOn(*shapes.back(), true);
    }
    void AddBox(Vec3 underside, Vec3 size, Vec3 euler = Vec3(0)) {
        Add(Solid::Box({underside + Vec3(0, size.y / 2, 0), FromEuler(euler)}, size));
    }
    /// A smooth ramp from `bottom` to `top`, as wide as given.
    void AddRamp(Vec3 bottom, Vec3 top, float width) {
        // The box is sunk by half its thickness along its own up, so that its upper face, not its
        // middle, runs through both points.
        const Quat turn = LookRotation(top - bottom);
        const float length = glm::distance(bottom, top);
        Add(Solid::Box({(bottom + top) * 0.5f - turn * Vec3(0, 0.1f, 0), turn}, {width, 0.2f, length}));
    }
    void Walk(Vec3 velocity, float seconds) {
        float fall = 0;
        // Sixty steps a second; the half keeps a product just below a whole number from losing a
        // step.
        for (int i = 0; i < int(seconds * 60 + 0.5f); ++i) {
            // Falling speed grows by a third each airborne step and starts anew on the ground, as
            // well as with each call.
            fall = grounded ? 0 : fall - 20 / 60.0f;
            const CharacterMover::Result result =
                mover.Move(world, *self, feet, (velocity + Vec3(0, fall, 0)) / 60.0f, grounded);
            feet = result.feet;
            grounded = result.grounded;
            alwaysGrounded &= grounded;
        }
    }
};

}  // namespace

TEST(CharacterMover, WalksTheHouse) {
    // Feet stop 0.26 before an upright face: the radius of 0.25 and 0.01 of air. A wall 0.2 thick
    // at z 3 has its face at 2.9, so they arrive at 2.64.
    struct Row {
        const char* name;
        std::function<void(TryWalk&)> build;
        Vec3 velocity;
        float seconds;
        Vec3 arrives;
        bool staysOnGround = true;
    };
    // clang-format off
    const Row rows[] = {
        {"over the open floor", [](TryWalk&) {}, {0, 0, 2}, 2, {0, 0, 4}},
        {"up to a wall", [](TryWalk& t) { t.AddBox({0, 0, 3}, {10, 3, 0.2f}); }, {0, 0, 2}, 4, {0, 0, 2.9f - 0.26f}},
        {"along a wall", [](TryWalk& t) { t.AddBox({0, 0, 0.5f}, {20, 3, 0.2f}); }, {1, 0, 1}, 4, {4, 0, 0.14f}},
        {"into a corner, and quiet there",
         [](TryWalk& t) { t.AddBox({0, 0, 2}, {10, 3, 0.2f}), t.AddBox({2, 0, 0}, {0.2f, 3, 10}); },
         {2, 0, 1}, 5, {1.64f, 0, 1.64f}},
        {"through a narrow door",
         [](TryWalk& t) { t.AddBox({-5.28f, 0, 2}, {10, 3, 0.2f}), t.AddBox({5.28f, 0, 2}, {10, 3, 0.2f}); },
         {0, 0, 2}, 2, {0, 0, 4}},
        {"onto a step", [](TryWalk& t) { t.AddBox({0, 0, 5}, {10, 0.25f, 8}); }, {0, 0, 2}, 2, {0, 0.25f, 4}},
        {"not onto a bench", [](TryWalk& t) { t.AddBox({0, 0, 5}, {10, 0.4f, 8}); }, {0, 0, 2}, 2, {0, 0, 0.74f}},
        {"under a low beam it stops",
         [](TryWalk& t) { t.AddBox({0, 0.9f, 5}, {10, 0.4f, 8}); }, {0, 0, 2}, 2, {0, 0, 0.83f}},
        {"up ten stairs",
         [](TryWalk& t) {
             // Each box is centred 5 behind its front edge, so stair i begins at z 1 + 0.25 * i;
             // the tenth is 1.8 high.
             for (int i = 0; i < 10; ++i) t.AddBox({0, 0, 1 + i * 0.25f + 5}, {2, 0.18f * float(i + 1), 10});
         },
         {0, 0, 2}, 3, {0, 1.8f, 6}},
        {"up the ramp of the house",
         [](TryWalk& t) { t.AddRamp({0, 0, 1}, {0, 2.7f, 5.4f}, 1.1f), t.AddBox({0, 2.5f, 8.4f}, {4, 0.2f, 6}); },
         {0, 0, 2}, 4, {0, 2.7f, 8}},
        {"not up a roof of 60 degrees",
         [](TryWalk& t) { t.AddRamp({0, 0, 1}, {0, 3.464f, 3}, 4); }, {0, 0, 2}, 4, {0, 0, 0.85f}},
    };
    // clang-format on
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        TryWalk t;
        row.build(t);
        t.Walk(row.velocity, row.seconds);
        EXPECT_NEAR(t.feet.x, row.arrives.x, 0.03f);
        EXPECT_NEAR(t.feet.y, row.arrives.y, 0.03f);
        EXPECT_NEAR(t.feet.z, row.arrives.z, 0.06f);
        EXPECT_EQ(t.alwaysGrounded, row.staysOnGround);
    }
}

TEST(CharacterMover, StaysOnTheStairsAndTheRampOnTheWayDown) {
    TryWalk t;
    t.AddRamp({0, 0, 1}, {0, 2.7f, 5.4f}, 1.1f);
    t.AddBox({0, 2.5f, 8.4f}, {4, 0.2f, 6});
    t.feet = {0, 2.7f, 6};
    // 8 units back lead down the ramp and onto the floor; the feet must follow the slope instead
    // of stepping off it into the air.
    t.Walk({0, 0, -2}, 4);
    EXPECT_NEAR(t.feet.y, 0, 0.01f);
    EXPECT_TRUE(t.alwaysGrounded);
}

TEST(CharacterMover, FallsFromAnEdgeAndLands) {
    TryWalk t;
    t.AddBox({0, 0, 0}, {2, 2, 2});
    t.feet = {0, 2, 0};
    // The edge at z 1 is passed after 0.5 seconds and a fall of 2 takes about 0.45 more, so at 0.8
    // it is still in the air.
    t.Walk({0, 0, 2}, 0.8f);
    EXPECT_FALSE(t.grounded);
    t.Walk({0, 0, 0}, 1);
    EXPECT_TRUE(t.grounded);
    EXPECT_NEAR(t.feet.y, 0, 0.01f);
}

TEST(CharacterMover, LeavesTheGroundWithAJumpAndStopsAtTheCeiling) {
    TryWalk t;
    t.AddBox({0, 1.5f, 0}, {4, 0.2f, 4});
    // Rising 0.2 must lift it off although it comes in grounded; the 0.01 of the bobbing clip
    // below must not.
    CharacterMover::Result result = t.mover.Move(t.world, *t.self, {0, 0, 0}, {0, 0.2f, 0}, true);
    EXPECT_FALSE(result.grounded);
    EXPECT_NEAR(result.feet.y, 0.2f, 0.01f);
    result = t.mover.Move(t.world, *t.self, result.feet, {0, 2, 0}, false);
    EXPECT_NEAR(result.feet.y, 0.5f, 0.02f);
}

TEST(CharacterMover, StaysOnTheGroundWhileAWalkClipBobs) {
    TryWalk t;
    for (int i = 0; i < 20; ++i) {
        const CharacterMover::Result result =
            t.mover.Move(t.world, *t.self, t.feet, {0, i % 2 ? -0.01f : 0.01f, 0.02f}, true);
        EXPECT_TRUE(result.grounded);
        EXPECT_NEAR(result.feet.y, 0, 0.001f);
        t.feet = result.feet;
    }
}

TEST(CharacterMover, FindsItsWayOutOfWhatItWasPutInto) {
    TryWalk t;
    t.AddBox({0, 0, 0.3f}, {10, 3, 0.4f});
    // The box begins at z 0.1, so the capsule reaches 0.15 into it. A walk without speed must
    // still push it out, to about -0.15.
    t.Walk({0, 0, 0}, 0.5f);
    EXPECT_NEAR(t.feet.y, 0, 0.01f);
    EXPECT_LT(t.feet.z, -0.1f);
    EXPECT_GT(t.feet.z, -0.3f);
}
