#include <gtest/gtest.h>

#include "engine/ui/Label.h"
#include "game/Menus/ClosedDoorMenu.h"
#include "tests/game/GameWorld.h"

TEST(ClosedDoorMenu, ANumberStandsBetweenTwoMessages) {
    GameWorld world(R"({"entities": [{"template": "Window:ClosedRoomMenu",
        "components": [{"type": "ClosedDoorMenu"}]}]})");
    const Ref<ClosedDoorMenu> menu = world.Find<ClosedDoorMenu>();
    const auto shown = [&] {
        std::string all;
        for (const char* part : {"lblDescr", "lblLine1", "lblLine2", "lblLine3"})
            if (world.Find(part)->Active()) all += world.Find<Label>(part)->text + "|";
        return all;
    };
    menu->SetDescription("Locked", "Collect", "more hearts", -3, "door");
    EXPECT_EQ(shown(), "Collect|-3|more hearts|");
    menu->SetDescription("Locked", "Not yet", "", 5, "door");
    EXPECT_EQ(shown(), "Not yet|");
}
