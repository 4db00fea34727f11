#include <gtest/gtest.h>

#include "engine/platform/Translations.h"
#include "game/Common/Utils.h"
#include "tests/game/GameWorld.h"

TEST(Utils, AnalyticsStringsNestTheirParts) {
    struct Row {
        const char* entry;
        const char* name;
        const char* parameters;
    };
    const Row rows[] = {
        {"open", "open", "null"},
        {"open>shop", "open", R"({"shop":null})"},
        {"open>shop>tickets", "open", R"({"shop":"tickets"})"},
        {"open>a>b>c", "open", R"({"a":{"b":{"c":null}}})"},
        {"open>a>b>c>d", "open", R"({"a":{"b":{"c":"d"}}})"},
    };
    for (const Row& row : rows) {
        std::string name;
        EXPECT_EQ(Utils::ParseAnalyticsString(row.entry, name).ToText(), row.parameters) << row.entry;
        EXPECT_EQ(name, row.name);
    }
}

TEST(Utils, DurationsCountTotalHours) {
    const std::string h = Translations::Get("UI/hours_short"), m = Translations::Get("UI/minutes_short"),
                      s = Translations::Get("UI/seconds_short");
    EXPECT_EQ(Utils::GetTimeStr(-5), "00" + m + " 00" + s);
    EXPECT_EQ(Utils::GetTimeStr(3599), "59" + m + " 59" + s);
    EXPECT_EQ(Utils::GetTimeStr(26 * 3600 + 69), "26" + h + " 01" + m + " 09" + s);
}

TEST(Utils, AChildNearbyWinsOverOneFurtherDown) {
    GameWorld world(R"({"entities": [{"name": "Root", "children": [
      {"name": "A", "children": [{"name": "Bell"}]}, {"name": "Bell", "position": [1, 0, 0]}]}]})");
    EXPECT_EQ(Utils::FindChild("Bell", world.Find("Root"))->Position().x, 1);
    EXPECT_FALSE(Utils::FindChild("Drum", world.Find("Root")));
}
