/*
 * Checks on which side a Berth leads past a person who stands between the start and the goal, and
 * when the person ends the way.
 */
#include "game/Pets/Behaviours/Berth.h"

#include <gtest/gtest.h>

TEST(Berth, LeadsRoundWhoeverStandsInBetween) {
    struct Row {
        const char* name;
        Vec3 person;
        int side;  // on which it passes the person: 1 right, -1 left, 0 straight on
        bool endsWay;
    };
    const Row rows[] = {
        {"a little to the left: past the right", {-0.2f, 0, 4}, 1, false},
        {"a little to the right: past the left", {0.2f, 0, 4}, -1, false},
        {"out of the way", {1.5f, 0, 4}, 0, false},
        {"behind it", {0, 0, -1}, 0, false},
        {"behind the goal", {0, 0, 9}, 0, false},
        {"on the goal, which is still far", {0, 0, 6}, 0, false},
        {"on the goal, and so near that it ends there", {0, 0, 0.9f}, 0, true},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        const Berth berth{row.person, 1};
        // The start is the origin and the goal lies straight ahead on z, so the sign of way.x
        // alone tells the side; less than 0.1 counts as straight on.
        const Vec3 goal(0, 0, row.endsWay ? 1 : 6), way = berth.DirectionTo(Vec3(0), goal);
        EXPECT_EQ(way.x > 0.1f ? 1 : way.x < -0.1f ? -1 : 0, row.side);
        EXPECT_EQ(berth.EndsWay(Vec3(0), goal), row.endsWay);
    }
}
