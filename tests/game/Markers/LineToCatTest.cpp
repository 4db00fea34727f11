#include "game/Markers/LineToCat.h"

#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

TEST(LineToCat, LaysMarksFromThePlayerToItsPlaceAndFollows) {
    PlayWorld world(R"({"entities": [{"name": "Player"}, {"name": "Line", "position": [0, 1, 2.2],
        "components": [{"type": "LineToCat", "start": "Player", "mark": "./Mark"}], "children": [{"name": "Mark"}]}]})");
    const Ref<Entity> line = world.Find("Line");
    const auto shown = [&] {
        std::vector<float> places;
        for (const Ref<Entity> mark : line->Children())
            if (mark->Active()) places.push_back(mark->Position().z);
        return places;
    };
    world.Frames(2);
    EXPECT_EQ(shown(), (std::vector<float>{0, 0.5f, 1, 1.5f, 2}));
    world.Find("Player")->SetPosition({0, 0, 1.5f});
    world.Frames(1);
    EXPECT_EQ(shown(), (std::vector<float>{1.5f, 2}));
}
