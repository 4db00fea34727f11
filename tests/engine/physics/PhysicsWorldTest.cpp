/*
 * Tests the physics world without entities: casts and overlaps against geometry that can be worked
 * out by hand, bodies that fall, collide and sleep, and touches between triggers and what moves.
 * TryWorld keeps the shapes and bodies that a test makes and removes them at its end. Changes made
 * with Move or SetOn count for the next cast at once; touches and bumps are read after a Step and
 * tell of that step, so tests gather them step by step.
 */
#include "engine/physics/PhysicsWorld.h"

#include <gtest/gtest.h>

#include "engine/physics/PhysicsBody.h"

using namespace engine;

namespace {

/// A physics world that destroys its shapes and bodies at the end.
struct TryWorld {
    PhysicsWorld world;
    std::vector<PhysicsShape*> shapes;
    std::vector<PhysicsBody*> bodies;

    // Shapes go first, so that none is left attached to a body that has been removed.
    ~TryWorld() {
        for (PhysicsShape* shape : shapes) world.RemoveShape(shape);
        for (PhysicsBody* body : bodies) world.RemoveBody(body);
    }
    PhysicsShape* Add(const Solid& solid, int layer = 0, bool trigger = false) {
        PhysicsShape description;
        description.solid = solid;
        description.layer = layer;
        description.isTrigger = trigger;
        shapes.push_back(world.AddShape(description));
        world.SetOn(*shapes.back(), true);
        return shapes.back();
    }
    PhysicsShape* AddBox(Vec3 center, Vec3 size, int layer = 0, bool trigger = false) {
        return Add(Solid::Box({center}, size), layer, trigger);
    }
    PhysicsBody* AddBall(Vec3 center, float radius, int layer = 0) {
        bodies.push_back(world.AddBody({center}));
        world.Attach(*Add(Solid::Sphere(center, radius), layer), bodies.back());
        bodies.back()->SetKinematic(false);
        return bodies.back();
    }
    // Steps of 0.02, fifty a second; adding a half rounds to the nearest count, so 1 / 0.02f
    // cannot end up as 49.
    void Run(float seconds) {
        for (int i = 0; i < int(seconds / 0.02f + 0.5f); ++i) world.Step(0.02f);
    }
    // Names the phases but not the shapes, so it suits tests with a single pair; an empty text
    // means that nothing was reported.
    std::string Touches() {
        std::string text;
        using Phase = Touch::Phase;
        for (const Touch& touch : world.Touches())
            text += touch.phase == Phase::Enter ? "enter " : touch.phase == Phase::Stay ? "stay " : "leave ";
        return text;
    }
};

}  // namespace

TEST(PhysicsQuestions, CastsReportWhatTheyMeetAndWhere) {
    TryWorld t;
    // Along z the box spans 4 to 6, the ball 9 to 11, and the capsule, upright with a radius of
    // 0.5, begins at 14.5.
    PhysicsShape* box = t.AddBox({0, 0, 5}, {2, 2, 2});
    PhysicsShape* ball = t.Add(Solid::Sphere({0, 0, 10}, 1));
    PhysicsShape* capsule = t.Add(Solid::Capsule({0, 0, 15}, UP, 4, 0.5f));
    // clang-format off
    struct Row { const char* name; Vec3 from; float radius, reach; std::vector<std::pair<PhysicsShape*, float>> hits; };
    // A ray leaves out the shape it starts in, while a sphere reports it at distance 0. The
    // grazing sphere flies 0.2 above the box's edge, so it meets the edge sqrt(0.5 * 0.5 - 0.2 *
    // 0.2) = 0.458 early, at 3.542.
    const Row rows[] = {
        {"ray through all, nearest first",      {0, 0, 0},     0,    100, {{box, 4}, {ball, 9}, {capsule, 14.5f}}},
        {"ray that ends before the ball",       {0, 0, 0},     0,    8,   {{box, 4}}},
        {"ray from inside the box",             {0, 0, 5},     0,    100, {{ball, 4}, {capsule, 9.5f}}},
        {"ray from inside the ball",            {0, 0, 10.5f}, 0,    100, {{capsule, 4}}},
        {"ray past the box, above the ball",    {0, 1.5f, 0},  0,    100, {{capsule, 14.5f}}},
        {"sphere meets the box a radius early", {0, 0, 0},     0.5f, 5,   {{box, 3.5f}}},
        {"sphere grazes what a ray misses",     {0, 1.2f, 0},  0.5f, 5,   {{box, 4 - 0.4582576f}}},
        {"sphere touching at its start",        {0, 1.2f, 5},  0.5f, 3,   {{box, 0}}},
        {"sphere wholly inside at its start",   {0, 0, 5},     0.1f, 1,   {{box, 0}}},
        {"sphere without a way",                {0, 0, 5},     0.1f, 0,   {{box, 0}}},
    };
    // clang-format on
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        ShapeHit hits[8];
        const int count = row.radius > 0 ? t.world.SphereCast(row.from, row.radius, FORWARD, row.reach, {}, hits)
                                         : t.world.RayCast(row.from, FORWARD, row.reach, {}, hits);
        ASSERT_EQ(count, int(row.hits.size()));
        for (int i = 0; i < count; ++i) {
            EXPECT_EQ(hits[i].shape, row.hits[size_t(i)].first);
            EXPECT_NEAR(hits[i].at.distance, row.hits[size_t(i)].second, 1e-3f);
        }
    }
}

TEST(PhysicsQuestions, HitPointLiesOnTheSurfaceOfATurnedBox) {
    TryWorld t;
    t.Add(Solid::Box({{0, 0, 5}, FromEuler({0, 45, 0})}, {2, 2, 2}));
    ShapeHit hit[1];
    ASSERT_EQ(t.world.RayCast({0.5f, 0, 0}, FORWARD, 10, {}, hit), 1);
    // The box turns a corner towards the ray's side, sqrt(2) before its centre, and the face runs
    // back from it at 45 degrees: 0.5 to the side means 0.5 farther.
    EXPECT_NEAR(hit[0].at.distance, 5 - std::sqrt(2.0f) + 0.5f, 1e-4f);
    EXPECT_NEAR(glm::distance(hit[0].at.normal, glm::normalize(Vec3(1, 0, -1))), 0, 1e-4f);
    ASSERT_EQ(t.world.SphereCast({0.5f, 0, 0}, 0.2f, FORWARD, 10, {}, hit), 1);
    // The sphere touches when its centre is 0.2 from the face, which is 0.2 * sqrt(2) along a ray
    // that meets it at 45 degrees.
    EXPECT_NEAR(hit[0].at.distance, 5 - std::sqrt(2.0f) + 0.5f - 0.2f * std::sqrt(2.0f), 1e-4f);
    EXPECT_NEAR(hit[0].at.point.z - hit[0].at.point.x, 5 - std::sqrt(2.0f), 1e-3f);
}

TEST(PhysicsQuestions, MasksTriggersSwitchesAndFullBuffers) {
    TryWorld t;
    // Added farthest first, so that the order of the answers must come from distance and not from
    // the order of adding.
    PhysicsShape* far = t.AddBox({0, 0, 9}, Vec3(1), 1);
    PhysicsShape* trigger = t.AddBox({0, 0, 3}, Vec3(1), 1, true);
    PhysicsShape* middle = t.AddBox({0, 0, 6}, Vec3(1), 2);
    const auto found = [&](const ShapeFilter& filter, size_t room) {
        std::vector<ShapeHit> hits(room);
        hits.resize(size_t(t.world.RayCast({0, 0, 0}, FORWARD, 100, filter, hits)));
        std::vector<PhysicsShape*> shapes;
        for (const ShapeHit& hit : hits) shapes.push_back(hit.shape);
        return shapes;
    };
    using List = std::vector<PhysicsShape*>;
    EXPECT_EQ(found({}, 8), (List{middle, far}));
    // Bit 1 picks layer 1, which the trigger shares, but triggers are left out unless the filter
    // asks for them.
    EXPECT_EQ(found({1u << 1}, 8), (List{far}));
    EXPECT_EQ(found({ALL_LAYERS, true}, 8), (List{trigger, middle, far}));
    // With room for two, the nearest two must be kept, whatever order they were found in.
    EXPECT_EQ(found({ALL_LAYERS, true}, 2), (List{trigger, middle}));
    t.world.SetOn(*middle, false);
    EXPECT_EQ(found({}, 8), (List{far}));
    t.world.Move(*far, Solid::Box({{5, 0, 9}}, Vec3(1)));
    EXPECT_EQ(found({}, 8), (List{}));
}

TEST(PhysicsQuestions, OverlapsOfAllPairsOfShapes) {
    const Quat turned = FromEuler({0, 45, 0});
    const Solid box = Solid::Box({}, {2, 2, 2});
    // clang-format off
    struct Row { const char* name; Solid other; bool overlaps; };
    // The box ends 1 from its middle. A box turned by 45 degrees reaches sqrt(2) towards x, so at
    // 2.3 its corner is at 0.886, inside; at 2.2 in both x and z it turns a flat face to the
    // corner and leaves a gap of 0.7. The ball off the corner is 0.4 * sqrt(3) = 0.693 away, more
    // than its radius of 0.5.
    const Row rows[] = {
        {"box beside",                     Solid::Box({{2.1f, 0, 0}}, {2, 2, 2}), false},
        {"turned box with its corner in",  Solid::Box({{2.3f, 0, 0}, turned}, {2, 2, 2}), true},
        {"turned box off the corner, though the bounds meet", Solid::Box({{2.2f, 0, 2.2f}, turned}, {2, 2, 2}), false},
        {"ball at a face",                 Solid::Sphere({1.4f, 0, 0}, 0.5f), true},
        {"ball off the corner",            Solid::Sphere({1.4f, 1.4f, 1.4f}, 0.5f), false},
        {"ball inside",                    Solid::Sphere({0, 0, 0}, 0.1f), true},
        {"capsule across, ends outside",   Solid::Capsule({0, 0, 0}, RIGHT, 8, 0.1f), true},
        {"capsule past an edge",           Solid::Capsule({1.4f, 0, 1.4f}, UP, 8, 0.5f), false},
    };
    // clang-format on
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        EXPECT_EQ(box.Overlaps(row.other), row.overlaps);
        EXPECT_EQ(row.other.Overlaps(box), row.overlaps);
    }
}

TEST(PhysicsBodies, FallWithExactGravityAndComeToRestOnTheFloor) {
    TryWorld t;
    t.AddBox({0, -0.5f, 0}, {20, 1, 20});
    PhysicsBody* ball = t.AddBall({0, 10, 0}, 0.2f);
    // The floor is 9.8 below the ball's underside and takes about 1.4 seconds to reach, so here it
    // is still falling freely.
    t.Run(1);
    EXPECT_NEAR(ball->Velocity().y, -9.81f, 1e-3f);
    t.Run(6);
    EXPECT_NEAR(ball->GetPose().position.y, 0.2f, 0.01f);
    EXPECT_TRUE(ball->IsSleeping());
}

TEST(PhysicsBodies, FlatThingsPutDownAskewSettleAndSleep) {
    TryWorld t;
    t.AddBox({0, -0.5f, 0}, {2, 1, 2});
    for (const Vec3 askew : {Vec3(0), Vec3(0, 0, 1), Vec3(0, 0, 5), Vec3(4, 30, 0), Vec3(10, 0, 10)}) {
        SCOPED_TRACE(askew.z);
        PhysicsBody* treat = t.world.AddBody({{0, 0.04f, 0}});
        t.bodies.push_back(treat);
        PhysicsShape* shape = t.Add(Solid::Box({{0, 0.04f, 0}, FromEuler(askew)}, {0.12f, 0.05f, 0.07f}));
        t.world.Attach(*shape, treat);
        treat->SetMass(0.3f);
        treat->SetKinematic(false);
        t.Run(5);
        EXPECT_TRUE(treat->IsSleeping());
        // The treat stays in the world until the test ends, so it is switched off and held to
        // leave the place free for the next.
        t.world.SetOn(*shape, false);
        treat->SetKinematic(true);
    }
}

TEST(PhysicsBodies, SleepersNoticeThatTheirFloorIsGone) {
    TryWorld t;
    PhysicsShape* floor = t.AddBox({0, -0.5f, 0}, {20, 1, 20});
    PhysicsBody* ball = t.AddBall({0, 0.3f, 0}, 0.2f);
    t.Run(5);
    ASSERT_TRUE(ball->IsSleeping());
    // Nothing is done to the ball itself, so the change to the floor has to wake it.
    t.world.SetOn(*floor, false);
    t.Run(1);
    EXPECT_LT(ball->GetPose().position.y, -3);
}

TEST(PhysicsBodies, LayersThatIgnoreEachOtherLetGoAtOnce) {
    TryWorld t;
    t.AddBox({0, -0.5f, 0}, {20, 1, 20}, 1);
    PhysicsBody* ball = t.AddBall({0, 0.2f, 0}, 0.2f, 2);
    t.Run(1);
    EXPECT_NEAR(ball->GetPose().position.y, 0.2f, 0.01f);
    t.world.SetLayersCollide(1, 2, false);
    t.Run(1);
    // Falling 3.2 takes about 0.8 seconds, so the test passes only if the ball is let go within
    // the first 0.2.
    EXPECT_LT(ball->GetPose().position.y, -3);
}

TEST(PhysicsBodies, ContinuousOnesDoNotPassThinWallsAndAreNoticedByThinTriggers) {
    TryWorld t;
    t.AddBox({0, 0, 10}, {10, 10, 0.05f});
    t.AddBox({0, 0, 5}, {10, 10, 0.05f}, 0, true);
    PhysicsBody* ball = t.AddBall({0, 0, 0}, 0.1f);
    ball->SetGravity(false);
    ball->SetContinuous(true);
    // Each step covers 1.2, far more than the 0.05 of wall and trigger. The ball is at z 4.8 after
    // four steps and at 6 after five, touching the trigger at neither place, so it can only be
    // noticed on the way.
    ball->SetVelocity({0, 0, 60});
    std::string touches;
    int bumps = 0;
    for (int i = 0; i < 20; ++i) {
        t.world.Step(0.02f);
        touches += t.Touches();
        for (const Bump& bump : t.world.Bumps()) {
            ++bumps;
            EXPECT_NEAR(glm::length(bump.velocity), 60, 1);
        }
    }
    EXPECT_EQ(touches, "enter leave ");
    EXPECT_EQ(bumps, 1);
    EXPECT_LT(ball->GetPose().position.z, 10);
}

TEST(PhysicsBodies, ThrownThingsStayInTheRoomAndComeToRest) {
    TryWorld t;
    t.AddBox({0, -0.1f, 0}, {8, 0.2f, 8});
    t.AddBox({0, 2.8f, 0}, {8, 0.2f, 8});
    for (const float turn : {0.0f, 90.0f, 180.0f, 270.0f})
        t.Add(Solid::Box({FromEuler({0, turn, 0}) * Vec3(0, 1.35f, 3), FromEuler({0, turn, 0})}, {8, 2.7f, 0.1f}));
    for (int i = 0; i < 12; ++i)
        t.Add(Solid::Box({{float(i % 4) * 1.5f - 2.2f, 0.4f, float(i / 4) * 2 - 2}, FromEuler({0, float(i) * 17, 0})},
                         {0.5f, 0.8f, 0.6f}));
    for (int i = 0; i < 60; ++i) {
        SCOPED_TRACE(i);
        const float angle = float(i) * 2.4f;
        const Vec3 size(0.05f + float(i % 5) * 0.05f, 0.05f + float(i % 7) * 0.04f, 0.1f);
        PhysicsBody* item = t.world.AddBody({{0, 1.5f, 0}});
        t.bodies.push_back(item);
        PhysicsShape* shape = t.AddBox({0, 1.5f, 0}, size);
        t.world.Attach(*shape, item);
        // At the top speed of about 24 an item covers 0.48 in a step, nearly five times the
        // thickness of a wall.
        item->SetContinuous(true);
        item->SetKinematic(false);
        item->SetVelocity(Vec3(std::cos(angle), float(i % 3 - 1) * 0.4f, std::sin(angle)) * (5 + float(i % 20)));
        item->SetAngularVelocity({float(i % 9), 5, float(i % 4)});
        t.Run(5);
        EXPECT_LT(glm::length(item->Velocity()), 0.5f);
        const Vec3 rests = item->CenterOfMass();
        EXPECT_TRUE(std::abs(rests.x) < 3 && std::abs(rests.z) < 3 && rests.y > 0 && rests.y < 1.5f);
        t.world.SetOn(*shape, false);
        item->SetKinematic(true);
    }
}

TEST(PhysicsBodies, ImpulseCountsTheMassAndTheBodyStaysUpright) {
    TryWorld t;
    // The origin of the crate is at its underside, as with all things in the house.
    t.AddBox({0, -0.5f, 0}, {20, 1, 20});
    PhysicsBody* crate = t.world.AddBody({});
    t.bodies.push_back(crate);
    t.world.Attach(*t.AddBox({0, 0.5f, 0}, Vec3(1)), crate);
    crate->SetMass(4);
    crate->SetKinematic(false);
    // Comes from the attached box and lies half its height above the body's origin.
    EXPECT_EQ(crate->CenterOfMass(), Vec3(0, 0.5f, 0));
    crate->AddImpulse({0, 8, 0});
    // 8 / 4 = 2, which lifts the crate about 0.2 before it comes down again.
    EXPECT_NEAR(crate->Velocity().y, 2, 1e-4f);
    t.Run(4);
    EXPECT_NEAR(crate->GetPose().position.y, 0, 0.01f);
    EXPECT_NEAR((crate->GetPose().rotation * UP).y, 1, 1e-3f);
}

TEST(PhysicsTriggers, ReportEnterStayAndLeaveOfWhatMoves) {
    TryWorld t;
    PhysicsShape* zone = t.AddBox({0, 0, 0}, Vec3(2), 0, true);
    t.AddBox({0, 0, 0}, Vec3(1));  // is in the zone from the beginning and never moves, so it must not be reported
    PhysicsShape walker;
    walker.solid = Solid::Sphere({5, 0, 0}, 0.3f);
    walker.isCharacter = true;
    PhysicsShape* cat = t.world.AddShape(walker);
    t.shapes.push_back(cat);
    t.world.SetOn(*cat, true);
    const auto at = [&](float x) {
        t.world.Move(*cat, Solid::Sphere({x, 0, 0}, 0.3f));
        t.world.Step(0.02f);
        return t.Touches();
    };
    EXPECT_EQ(at(5), "");
    EXPECT_EQ(at(1), "enter ");
    EXPECT_EQ(at(0), "stay ");
    EXPECT_EQ(at(5), "leave ");
    EXPECT_EQ(at(0), "enter ");
    t.world.SetOn(*zone, false);
    // The cat has not left, but a zone that is switched off must still report the end of the
    // touch.
    EXPECT_EQ(at(0), "leave ");
}

/// Things at rest are not compared again, so everything else that decides about a touch must be noticed by itself.
TEST(PhysicsTriggers, NoticeWhatChangesAboutThingsAtRest) {
    TryWorld t;
    int layer = 0;
    PhysicsShape* zone = t.AddBox({0, 0, 0}, Vec3(2), 0, true);
    PhysicsShape sitter;
    sitter.solid = Solid::Sphere({0, 0, 0}, 0.3f);
    sitter.isCharacter = true;
    // The layer is read through this pointer, so the test changes it by writing to `layer`,
    // without a call to the world.
    sitter.liveLayer = &layer;
    PhysicsShape* cat = t.world.AddShape(sitter);
    t.shapes.push_back(cat);
    t.world.SetOn(*cat, true);
    const auto after = [&](const auto& change) {
        change();
        t.world.Step(0.02f);
        return t.Touches();
    };
    EXPECT_EQ(after([] {}), "enter ");
    EXPECT_EQ(after([] {}), "stay ");
    EXPECT_EQ(after([&] { t.world.SetLayersCollide(0, 0, false); }), "leave ");
    // Layer 0 no longer meets itself, but 0 and 1 still meet, so moving the cat to layer 1 brings
    // the touch back.
    EXPECT_EQ(after([&] { layer = 1; }), "enter ");
    EXPECT_EQ(after([&] { t.world.SetTrigger(*zone, false); }), "leave ");
    EXPECT_EQ(after([&] { t.world.SetTrigger(*zone, true); }), "enter ");
    EXPECT_EQ(after([&] { t.world.Move(*zone, Solid::Box({{5, 0, 0}}, Vec3(2))); }), "leave ");
    EXPECT_EQ(after([&] { t.world.Move(*zone, Solid::Box({{0, 0, 0}}, Vec3(2))); }), "enter ");
    EXPECT_EQ(after([] {}), "stay ");
}
