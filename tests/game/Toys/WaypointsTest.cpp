#include "game/Toys/Waypoints.h"

#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

TEST(Waypoints, LeadRoundTheTrack) {
    PlayWorld world(R"({"entities": [{"name": "Track", "components": [{"type": "Waypoints"}], "children": [
        {"name": "A", "position": [0, 0, 0]}, {"name": "B", "position": [4, 0, 0]}, {"name": "C", "position": [4, 0, 4]}, {"name": "D", "position": [0, 0, 4]}]}]})");
    const Ref<Waypoints> track = world.Find<Waypoints>("Track");
    // A runner that always goes where `Next` says must pass all points in order, and then the first one again.
    Vec3 runner(0.1f, 0, 0);
    std::string met;
    for (int step = 0; step < 400 && met.size() < 6; ++step) {
        Ref<Entity> point;
        const Vec3 goal = track->Next(point, runner);
        ASSERT_TRUE(point);
        if (met.empty() || met.back() != point->name[0]) met += point->name;
        runner += Normalized(goal - runner) * 0.1f;
    }
    EXPECT_EQ(met, "BCDABC");
}
