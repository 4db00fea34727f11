/*
 * Runs two interface components in small worlds written as JSON: LerpRT, which carries elements
 * between two marks, and PassEvents, which hands pointer events on and judges for itself what was
 * a click. The tests find components by entity name, let time pass and compare positions or
 * counters. The time scale is global, so the pointer test sets it back to 1 after each row.
 */
#include <gtest/gtest.h>

#include "engine/ui/PointerTrigger.h"
#include "game/Hud/Motions/LerpRT.h"
#include "game/Hud/PassEvents.h"
#include "tests/PlayWorld.h"

TEST(LerpRT, CarriesItsElementsFromMarkToMark) {
    PlayWorld world(R"({"entities": [{"name": "Hud",
      "components": [{"type": "Canvas"}, {"type": "Element", "size": [800, 400]}], "children": [
      {"name": "From", "components": [{"type": "Element", "position": [-100, 0]}]}, {"name": "To", "components": [{"type": "Element", "position": [100, 50]}]},
      {"name": "Wheel", "components": [{"type": "Element"}]},
      {"name": "Truck", "components": [{"type": "Element"}, {"type": "LerpRT", "rt": "Truck@Element", "rts": ["Wheel@Element"], "startPos": "From@Element", "targetPos": "To@Element"}]}]}]})");
    const Ref<LerpRT> road = world.Find<LerpRT>("Truck");
    float told = 0;
    road->onUpdate.Add(Callback<float>(road.Get(), [&told](float lerp) { told = lerp; }));
    world.Frames(1);
    EXPECT_EQ(world.Find("Truck")->Position(), world.Find("From")->Position());
    // Past the end the listener still hears the raw 1.5, while the place stops at To: carried on
    // in a line it would be (200, 75) instead of (100, 50).
    road->lerp = 1.5f;
    world.Frames(1);
    EXPECT_EQ(told, 1.5f);
    EXPECT_EQ(world.Find("Truck")->Position(), world.Find("To")->Position());
    EXPECT_EQ(world.Find("Wheel")->Position(), world.Find("To")->Position());
}

TEST(PassEvents, HandsPointersOnAndKnowsItsOwnClicks) {
    // The limits lie between the rows: 4 pixels are still a click and 5 are not, and 0.6 seconds
    // are too long.
    const struct {
        const char* name;
        float seconds, pixels;
        bool isPaused, isClick;
    } rows[] = {{"a tap", 0.1f, 4, false, true},
                {"held too long", 0.6f, 0, false, false},
                {"moved too far", 0.1f, 5, false, false},
                {"held while the game stands still", 3, 0, true, true}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        PlayWorld world(R"({"entities": [{"name": "List", "components": [{"type": "PointerTrigger"}]},
          {"name": "Card", "components": [{"type": "PassEvents", "passEventsTo": ["List"]}]}]})");
        const Ref<PassEvents> card = world.Find<PassEvents>("Card");
        int clicks = 0, heard = 0;
        card->onClick.Add(Callback<>(card.Get(), [&clicks] { ++clicks; }));
        for (auto* event : {&world.Find<PointerTrigger>("List")->onDown, &world.Find<PointerTrigger>("List")->onUp})
            event->Add(Callback<PointerEvent&>(card.Get(), [&heard](PointerEvent&) { ++heard; }));
        PointerEvent event;
        card->OnPointerDown(event);
        // With time stopped after the press, the 3 seconds do not count as holding.
        if (row.isPaused) Time::SetScale(0);
        world.Run(row.seconds);
        event.position.x += row.pixels;
        card->OnPointerUp(event);
        EXPECT_EQ(clicks, row.isClick ? 1 : 0);
        // Down and up both reach List, also when Card sees no click.
        EXPECT_EQ(heard, 2);
        Time::SetScale(1);
    }
}
