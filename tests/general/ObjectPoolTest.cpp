/*
 * Checks a pool that lends copies of an entity and takes them back for later use. Aviary loads a
 * bird as the original and a tree as a parent, then creates and initializes the pool. The tests
 * lend, return and destroy copies and watch which one comes next and in what state.
 */
#include "general/ObjectPool.h"

#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

using namespace Module::General;

namespace {

// The flag shows whether the pool has called ResetSettings by the time a copy is lent again.
class PaperBird final : public Component, public IResettable {
public:
    void ResetSettings() override { isTired = false; }
    bool isTired = false;
};

struct Aviary : PlayWorld {
    Aviary()
        : PlayWorld(R"({"entities": [
        {"name": "Tree", "position": [5, 0, 0], "scale": [2, 2, 2]},
        {"name": "Bird", "position": [0, 3, 0], "components": [{"type": "PaperBird"}]}]})") {
        pool = SelfInstancingService::CreateSelfInstance<ObjectPool>();
        pool->Initialize();
    }
    Ref<ObjectPool> pool;
    // These run after the PlayWorld base has loaded the scene, so Find has something to look in,
    // and before the constructor body makes the pool.
    Ref<Entity> bird = Find("Bird"), tree = Find("Tree");
};

}  // namespace

REGISTER(PaperBird)

TEST(ObjectPool, HandsOutAgainWhatCameBackFirst) {
    Aviary world;
    const Ref<Entity> first = world.pool->GetFromPool(world.bird, world.tree),
                      second = world.pool->GetFromPool(world.bird, world.tree);
    EXPECT_NE(first, second);
    EXPECT_EQ(first->name, "Bird");
    EXPECT_TRUE(first->Active());
    first->Get<PaperBird>()->isTired = true;
    first->SetPosition({1, 2, 3});

    world.pool->ReturnToPool(first);
    world.pool->ReturnToPool(second);
    // A second entry for the same copy would lend it to two users at once.
    world.pool->ReturnToPool(first);  // twice
    EXPECT_FALSE(first->Active());
    EXPECT_EQ(first->Parent()->name, "Container 0");

    // The copy that came back first goes out first.
    EXPECT_EQ(world.pool->GetFromPool(world.bird, nullptr), first);
    EXPECT_EQ(first->Position(), Vec3(1, 2, 3)) << "where it was left";
    EXPECT_FALSE(first->Get<PaperBird>()->isTired);
    EXPECT_EQ(world.pool->GetFromPool(world.bird, nullptr), second);
    EXPECT_NE(world.pool->GetFromPool(world.bird, nullptr), first) << "returned twice, listed once";
}

TEST(ObjectPool, PlacesACopyThatIsAskedForByItsComponent) {
    Aviary world;
    const Ref<PaperBird> bird = world.pool->GetFromPool(world.bird->Get<PaperBird>(), world.tree);
    // The copy lies at the world's origin, although the tree stands at x = 5 and the original at y
    // = 3. Its own scale is 1 under a tree scaled by 2.
    EXPECT_EQ(bird->GetEntity().Position(), Vec3(0));
    EXPECT_EQ(bird->GetEntity().LocalScale(), Vec3(1));
    EXPECT_EQ(bird->GetEntity().Parent(), world.tree);
}

TEST(ObjectPool, NeverHandsOutWhatOthersDestroyed) {
    Aviary world;
    const Ref<Entity> idle = world.pool->GetFromPool(world.bird, nullptr),
                      lent = world.pool->GetFromPool(world.bird, world.tree);
    world.pool->ReturnToPool(idle);
    Destroy(idle);
    // The lent copy hangs on the tree and goes with it, so one copy dies inside the pool and one
    // outside.
    Destroy(world.tree);
    world.Frames(1);
    // The pool still has the destroyed copy on its list and must pass it over and give a living
    // one.
    const Ref<Entity> next = world.pool->GetFromPool(world.bird, nullptr);
    ASSERT_TRUE(next);
    EXPECT_TRUE(next->Active());
    // Returning a copy that no longer exists must do nothing, and the copy lent just now must stay
    // active.
    world.pool->ReturnToPool(lent);
    world.pool->ReturnToPool(world.bird);  // the original was never lent
    EXPECT_FALSE(world.bird->Active());
    EXPECT_TRUE(next->Active());
}
