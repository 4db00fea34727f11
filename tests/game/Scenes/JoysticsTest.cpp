#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/input/PointerQueue.h"
#include "engine/render/CameraView.h"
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

TEST(Joystics, AClickOnNothingCapturesTheMouse) {
    GameWorld world(R"({"entities": [
      {"name": "Movement", "components": [{"type": "Element"}, {"type": "Thumbstick"}]},
      {"name": "Look", "components": [{"type": "Element"}, {"type": "Thumbstick", "stick": "Look"}]},
      {"name": "Joystics", "components": [{"type": "Joystics", "movement": "Movement", "look": "Look"}]},
      {"name": "Screen", "components": [{"type": "Canvas"}], "children": [
        {"name": "Card", "components": [{"type": "Element", "size": [200, 200]}, {"type": "Image"}]}]}]})");
    const auto click = [&](Vec2 place) {
        PointerQueue::Add({PointerHappening::Move, 0, place, {}});
        Input::Press("Point", InputSource::Mouse);
        world.Frames(2);
        Input::Release("Point", InputSource::Mouse);
        world.Frames(2);
        return Input::IsMouseCaptured();
    };
    EXPECT_FALSE(click(ScreenSize::Get() / 2.0f)) << "on the card";
    const auto drag = [&](const char* name) {
        const Ref<Thumbstick> stick = world.Find<Thumbstick>(name);
        PointerEvent finger;
        stick->OnPointerDown(finger);
        world.Frames(1);
        stick->OnPointerUp(finger);
    };
    drag("Look");
    EXPECT_TRUE(click(Vec2(10))) << "the mouse has only looked round with the stick";
    Input::CaptureMouse(false);
    drag("Movement");
    EXPECT_FALSE(click(Vec2(10))) << "the mouse walks with the stick";
    EXPECT_FALSE(click(Vec2(10))) << "also the second time";
    Input::CaptureMouse(false);
    drag("Movement");
    Input::SetAxis("Vertical", 1, InputSource::Keyboard);
    world.Frames(1);
    EXPECT_TRUE(click(Vec2(10))) << "the keys do";
    Input::Reset();
}
