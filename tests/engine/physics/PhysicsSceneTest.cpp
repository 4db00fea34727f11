/*
 * Plays scenes written as JSON and tests physics through entities and their components. Questions
 * such as RayCast are asked right after a change, often without a frame between, while movement
 * and contact need Frames, Run or Move. TestEar turns contacts into words in the shared `heard`,
 * so one comparison covers who was told, of whom and in which order.
 */
#include <gtest/gtest.h>

#include "engine/physics/CharacterBody.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "tests/PlayWorld.h"

namespace {

// Outlives a single test, so a test that reads it clears it first.
std::string heard;

class TestEar final : public Component, public ITriggerListener, public ICollisionListener {
public:
    void OnTriggerEnter(Collider& other) override { heard += Name() + ":enter " + other.Name() + " "; }
    void OnTriggerLeave(Collider& other) override { heard += Name() + ":leave " + other.Name() + " "; }
    void OnCollisionEnter(const Collision& collision) override {
        heard += Name() + ":hit " + collision.other->Name() + " ";
    }
};
REGISTER(TestEar)

constexpr const char* ROOM = R"({"entities": [
    {"name": "Floor", "position": [0, -0.5, 0], "components": [{"type": "BoxCollider", "size": [20, 1, 20]}]},
    {"name": "Shelf", "position": [0, 0, 5], "layer": "Furniture", "components": [
        {"type": "BoxCollider", "center": [0, 1, 0], "size": [2, 2, 0.5]}]},
    {"name": "Cat", "position": [0, 0, -5], "components": [
        {"type": "CharacterBody", "radius": 0.2, "height": 0.6}, {"type": "TestEar"}]},
    {"name": "Ball", "position": [3, 2, 0], "components": [
        {"type": "SphereCollider", "radius": 0.2}, {"type": "RigidBody", "isKinematic": true}, {"type": "TestEar"}]},
    {"name": "Mat", "position": [0, 0, 0], "components": [
        {"type": "BoxCollider", "isTrigger": true, "size": [1, 1, 1]}, {"type": "TestEar"}]}
]})";

std::string FirstHit(Vec3 from, Vec3 direction) {
    CastHit hit;
    return Physics::RayCast(from, direction, 100, hit) ? hit.entity->name : "";
}

}  // namespace

TEST(PhysicsScene, QuestionsSeeEveryChangeMadeBeforeThem) {
    PlayWorld world(ROOM);
    const Vec3 eye(0, 1, 0);
    const Ref<Entity> shelf = world.Find("Shelf");
    EXPECT_EQ(FirstHit(eye, FORWARD), "Shelf");

    shelf->SetPosition({5, 0, 0});
    EXPECT_EQ(FirstHit(eye, FORWARD), "");
    EXPECT_EQ(FirstHit(eye, RIGHT), "Shelf");

    const Ref<Entity> cart = Entity::New("Cart");
    shelf->SetParent(cart);
    // The cart was at the origin when it took the shelf, so the shelf stays 5 to its right and
    // goes 20 away with it.
    cart->SetPosition({0, 0, 20});
    EXPECT_EQ(FirstHit(eye, RIGHT), "");
    // Half a turn about the cart brings the shelf from x 5 to x -5.
    cart->SetEuler({0, 180, 0});
    cart->SetPosition({0, 0, 0});
    EXPECT_EQ(FirstHit(eye, -RIGHT), "Shelf");

    CastHit hit;
    EXPECT_FALSE(Physics::RayCast(eye, -RIGHT, 100, hit, Layers::Mask({"Default"})));
    // A plain field is written here, with no call that could tell physics; the next cast must
    // still see the new layer.
    shelf->layer = Layers::Index("Default");
    EXPECT_TRUE(Physics::RayCast(eye, -RIGHT, 100, hit, Layers::Mask({"Default"})));

    shelf->Get<BoxCollider>()->SetEnabled(false);
    EXPECT_EQ(FirstHit(eye, -RIGHT), "");
    shelf->Get<BoxCollider>()->SetEnabled(true);
    // The collider itself is on again, so this miss comes from the inactive parent alone.
    cart->SetActive(false);
    EXPECT_EQ(FirstHit(eye, -RIGHT), "");
}

TEST(PhysicsScene, CharactersWalkAndTriggersTellBothSides) {
    PlayWorld world(ROOM);
    heard.clear();
    const Ref<CharacterBody> cat = world.Find<CharacterBody>("Cat");
    EXPECT_TRUE(cat->IsGrounded());
    // 240 moves of 0.05 would lead 12 far, from z -5 to 7, but the shelf's face at 4.75 stops the
    // cat, whose centre stays a radius of 0.2 before it.
    for (int i = 0; i < 240; ++i) {
        cat->Move({0, -0.01f, 0.05f});
        world.Frames(1);
    }
    EXPECT_EQ(heard, "Cat:enter Mat Mat:enter Cat Cat:leave Mat Mat:leave Cat ");
    EXPECT_NEAR(cat->GetEntity().Position().z, 4.75f - 0.2f, 0.02f);
    EXPECT_TRUE(cat->WasBlocked());

    cat->SetEnabled(false);
    // Leads away from the shelf, so only being switched off can hold the cat back.
    cat->Move({0, 0, -1});
    EXPECT_NEAR(cat->GetEntity().Position().z, 4.75f - 0.2f, 0.02f);
    cat->GetEntity().SetPosition({0, 3, 0});
    cat->SetEnabled(true);
    // The floor is now 3 below, so an answer from before the switch would be out of date.
    EXPECT_FALSE(cat->IsGrounded());
}

TEST(PhysicsScene, BodiesFallWhenLetGoAndGoWhereTheyArePutInMidAir) {
    PlayWorld world(ROOM);
    heard.clear();
    const Ref<RigidBody> ball = world.Find<RigidBody>("Ball");
    world.Run(0.5);
    EXPECT_EQ(ball->GetEntity().Position(), Vec3(3, 2, 0));

    ball->SetKinematic(false);
    world.Run(0.3);
    EXPECT_LT(ball->GetEntity().Position().y, 1.8f);
    ball->GetEntity().SetPosition({3, 10, 3});
    // Without the speed gathered so far, one second of fall is 9.81 / 2, from 10 to about 5.1,
    // still clear of the floor.
    ball->SetVelocity({0, 0, 0});
    world.Run(1);
    EXPECT_NEAR(ball->GetEntity().Position().y, 10 - 9.81f / 2, 0.3f);
    EXPECT_EQ(heard, "");
    world.Run(3);
    EXPECT_NEAR(ball->GetEntity().Position().y, 0.2f, 0.01f);
    EXPECT_EQ(heard, "Ball:hit Floor ");
    EXPECT_EQ(FirstHit({3, 5, 3}, -UP), "Ball");
}

TEST(PhysicsScene, ThingsOnACarriedBodyGoAlong) {
    PlayWorld world(ROOM);
    const Ref<Entity> handle = Entity::New("Handle", world.Find("Ball"));
    handle->SetLocalPosition({0, 1, 0});
    handle->Add<SphereCollider>()->SetSphere({0, 0, 0}, 0.1f);
    // The handle has no body of its own, so its collider joins that of its parent.
    EXPECT_EQ(handle->Get<Collider>()->Body(), world.Find<RigidBody>("Ball"));
    EXPECT_EQ(FirstHit({3, 3, -5}, FORWARD), "Handle");

    // Held by the cat, then let go.
    world.Find("Ball")->SetParent(world.Find("Cat"));
    world.Find("Cat")->SetPosition({-8, 0, 0});
    EXPECT_EQ(FirstHit({3, 3, -5}, FORWARD), "");
    world.Find("Ball")->SetParent(nullptr);
    world.Find<RigidBody>("Ball")->SetKinematic(false);
    world.Run(3);
    // The ball rests at 0.2 and the handle is 1 from its middle, so it is at most 1.2 high.
    EXPECT_LT(handle->Position().y, 1.3f);
    EXPECT_EQ(FirstHit(handle->Position() + Vec3(0, 3, 0), -UP), "Handle");
}

TEST(CharacterBody, IsNotPushedByWhatItCarries) {
    PlayWorld world;
    const Ref<Entity> walker = Entity::New("Walker");
    const Ref<CharacterBody> body = walker->Add<CharacterBody>();
    const Ref<Entity> bag = Entity::New("Bag", walker);
    bag->SetLocalPosition({0, 0.5f, 0.3f});
    bag->Add<BoxCollider>();
    world.Frames(2);
    body->Move({0, 0, 0.1f});
    EXPECT_NEAR(walker->Position().z, 0.1f, 1e-4f);
    bag->SetParent(nullptr);
    body->Move({0, 0, 0.1f});
    EXPECT_LT(walker->Position().z, 0.1f) << "somebody else's bag is in the way";
}

TEST(CharacterBody, WalksRoundOthersAndNotOverThem) {
    PlayWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -0.5, 0], "size": [20, 1, 20]}]},
        {"name": "Cat", "position": [0, 0, 1], "components": [{"type": "CharacterBody", "radius": 0.12, "height": 0.3}]},
        {"name": "Walker", "components": [{"type": "CharacterBody", "radius": 0.28, "height": 1.7, "stepHeight": 0.3}]}]})");
    const Ref<CharacterBody> walker = world.Find<CharacterBody>("Walker");
    // The cat is as high as the walker's stepHeight of 0.3, so height alone would allow a step
    // onto it. The slight drift in x keeps the push from being exactly head-on.
    for (int i = 0; i < 100; ++i) walker->Move({0.001f, -0.05f, 0.03f});
    EXPECT_NEAR(walker->GetEntity().Position().y, 0, 0.01f);
}

TEST(CharacterBody, IsNotHeldUpByOneThatDrivesThroughIt) {
    PlayWorld world(R"({"entities": [
        {"name": "Cleaner", "position": [0, 0, 1], "components": [{"type": "CharacterBody", "radius": 0.09, "height": 0.18, "walksThrough": ["Pets"]}]},
        {"name": "Cat", "layer": "Pets", "components": [{"type": "CharacterBody", "radius": 0.12, "height": 0.3}]}]})");
    const Ref<CharacterBody> cat = world.Find<CharacterBody>("Cat");
    // Only the cleaner names Pets in walksThrough, yet the cat passes too: 100 times 0.02 brings
    // it through z 1 to 2.
    for (int i = 0; i < 100; ++i) cat->Move({0, 0, 0.02f});
    EXPECT_NEAR(cat->GetEntity().Position().z, 2, 0.01f);
}
