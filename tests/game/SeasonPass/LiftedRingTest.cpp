#include "game/SeasonPass/LiftedRing.h"

#include <gtest/gtest.h>

#include "engine/ui/Element.h"
#include "tests/game/GameWorld.h"

TEST(LiftedRing, ReturnsToItsPlaceHoweverSoonTheNextWindowComes) {
    GameWorld world(R"({"entities": [{"name": "Screen", "components": [{"type": "Canvas"}], "children": [
        {"name": "Hud", "components": [{"type": "Element"}], "children": [
            {"name": "Ring", "components": [{"type": "Element", "anchorMin": [0, 1], "anchorMax": [0, 1], "position": [74, -74], "size": [104, 104]}, {"type": "ProgressionUI"}]}]},
        {"name": "Flying", "components": [{"type": "Element"}], "children": [{"name": "Place", "components": [{"type": "Element", "position": [0, 128]}]}]}]}]})");
    const Ref<ProgressionUI> ring = world.Find<ProgressionUI>("Ring");
    for (const float secondsBetween : {0.0f, 0.2f}) {
        LiftedRing first, second;
        first.Lift(ring, world.Find("Flying"), world.Find("Place"));
        world.Run(1);
        first.Release();
        world.Run(secondsBetween);
        second.Lift(ring, world.Find("Flying"), world.Find("Place"));
        world.Run(1);
        EXPECT_NEAR(ring->GetEntity().Position().x, world.Find("Place")->Position().x, 1) << "it is in the window";
        second.Release();
        world.Run(1);
        EXPECT_EQ(ring->Get<Element>()->position, Vec2(74, -74)) << secondsBetween << " s between the windows";
        EXPECT_EQ(ring->GetEntity().LocalScale(), Vec3(1));
    }
}
