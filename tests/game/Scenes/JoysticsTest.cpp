#include <gtest/gtest.h>

#include "game/Scenes/Joystics.h"
#include "tests/game/GameWorld.h"

TEST(Joystics, ASoftLockWaitsUntilTheFingerLifts) {
    GameWorld world(R"({"entities": [
      {"name": "Movement", "components": [{"type": "Element"}, {"type": "Thumbstick"}]},
      {"name": "Look", "components": [{"type": "Element"}, {"type": "Thumbstick", "stick": "Look"}]},
      {"name": "Joystics", "components": [{"type": "Joystics", "movement": "Movement", "look": "Look"}]}]})");
    const Ref<Joystics> sticks = Joystics::Instance();
    const Ref<Thumbstick> movement = world.Find<Thumbstick>("Movement"), look = world.Find<Thumbstick>("Look");
    PointerEvent finger;
    movement->OnPointerDown(finger);

    sticks->SetSoftLock(true);
    EXPECT_TRUE(movement->isTouchTarget && !look->isTouchTarget);
    movement->OnPointerUp(finger);
    EXPECT_FALSE(movement->isTouchTarget);

    sticks->SetSoftLock(false);
    movement->OnPointerDown(finger);
    sticks->SetSoftLock(true);
    sticks->SetSoftLock(false);  // before it lifts
    movement->OnPointerUp(finger);
    EXPECT_TRUE(movement->isTouchTarget && look->isTouchTarget);
}
