/*
 * Steps a counting object through a service that ticks its objects every frame, and checks when it
 * joins, rests and leaves. An object joins a frame after it was added, and one removed during its
 * tick still gets the late tick of that frame. The tests therefore count frames as carefully as
 * ticks.
 */
#include "general/SceneUpdateService.h"

#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

using namespace Module::General;

namespace {

class PaperClockHand final : public UpdatableObject {
public:
    void OnTick() override {
        ++ticks;
        // An empty `std::function` throws when it is called, so a hand without a hook must skip
        // it.
        if (onTick) onTick();
    }
    void OnLateTick() override { ++lateTicks; }
    int ticks = 0, lateTicks = 0;
    std::function<void()> onTick;
};

struct ClockTower : PlayWorld {
    ClockTower() : service(Entity::New("Service")->Add<SceneUpdateService>()) { hand = NewHand(); }
    static Ref<PaperClockHand> NewHand() { return Entity::New("Hand")->Add<PaperClockHand>(); }
    Ref<SceneUpdateService> service;
    Ref<PaperClockHand> hand;
};

}  // namespace

REGISTER(PaperClockHand)

TEST(SceneUpdateService, StepsFromTheNextFrameUntilTheEndOfTheLast) {
    ClockTower world;
    world.service->AddUpdatableObject(world.hand);
    world.service->AddUpdatableObject(world.hand);
    world.Frames(1);
    EXPECT_EQ(world.hand->ticks, 0);
    world.Frames(1);
    EXPECT_EQ(world.hand->ticks, 1) << "added twice, stepped once";

    world.hand->SetActive(false);
    world.Frames(1);
    EXPECT_EQ(world.hand->ticks, 1);

    world.hand->SetActive(true);
    world.hand->onTick = [&] {
        world.service->RemoveUpdatableObject(world.hand), world.service->AddUpdatableObject(world.hand);
    };
    // The first of these frames brings both counters to 2 and drops the hand, the second adds
    // nothing.
    world.Frames(2);
    EXPECT_EQ(world.hand->ticks, 2) << "removed and added again within a frame: gone";
    EXPECT_EQ(world.hand->lateTicks, 2) << "the frame in which it left was played to its end";
}

TEST(SceneUpdateService, NeverStepsWhatCameAndWentOrWasDestroyed) {
    ClockTower world;
    world.service->AddUpdatableObject(world.hand);
    world.service->RemoveUpdatableObject(world.hand);
    world.Frames(2);
    EXPECT_EQ(world.hand->ticks, 0);

    const Ref<PaperClockHand> after = ClockTower::NewHand();
    world.service->AddUpdatableObject(world.hand);
    world.service->AddUpdatableObject(after);
    world.Frames(2);
    Destroy(world.hand->EntityRef());
    world.Frames(2);
    // Joining takes one frame, so the two frames before the destruction give one tick and the two
    // after it give two: 1 + 2 = 3.
    EXPECT_EQ(after->ticks, 3);
}
