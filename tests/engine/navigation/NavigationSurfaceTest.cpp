/*
 * Builds small houses out of boxes, hands them to a NavigationSurface and checks the paths,
 * straight walks and nearest points it finds. Parts marked as ground can be walked on, the others
 * stand in the way. A change to the parts counts only after Update, which gets the full list
 * together with the bounds of the places that changed.
 */
#include "engine/navigation/NavigationSurface.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

float LengthOf(const std::vector<Vec3>& corners) {
    float length = 0;
    // Starts at 1, so a path with no corners or a single one has length 0.
    for (size_t i = 1; i < corners.size(); ++i) length += glm::distance(corners[i - 1], corners[i]);
    return length;
}

/// Two rooms of 8 x 8 m with a doorway between them, and a gallery over the second one.
struct TryHouse {
    std::vector<NavigationPart> parts;
    NavigationSurface surface{NavigationAgent{"Cat", 0.15f, 0.5f, 0.2f, 45, 0.075f}};

    TryHouse() {
        // The top of the floor lies at height 0. The two walls after it leave a gap from z = -0.5
        // to 0.5, and the top of the gallery lies at 1.8.
        Add({0, -0.1f, 0}, {16, 0.2f, 8}, true);
        Add({0, 2.5f, -2.25f}, {0.2f, 5, 3.5f});
        Add({0, 2.5f, 2.25f}, {0.2f, 5, 3.5f});
        Add({6, 1.7f, 0}, {4, 0.2f, 8}, true);
        const Vec3 bottom(0.9f, 0, 3), top(4, 1.8f, 3);
        const Quat slope = LookRotation(top - bottom);
        // The ramp is moved down by half its thickness, along its own upright direction, so that
        // its upper face runs through both points. It climbs 1.8 over 3.1, about 30 degrees.
        parts.push_back({Solid::Box({(bottom + top) * 0.5f - slope * Vec3(0, 0.05f, 0), slope},
                                    {1.2f, 0.1f, glm::distance(bottom, top)}),
                         true});
        Update();
    }
    void Add(Vec3 center, Vec3 size, bool isGround = false) { parts.push_back({Solid::Box({center}, size), isGround}); }
    // Reports the bounds of all parts as changed, which is simple but rebuilds the whole house.
    void Update() {
        std::vector<Bounds> all;
        for (const NavigationPart& part : parts) all.push_back(part.solid.WorldBounds());
        surface.Update(parts, all);
    }
};

}  // namespace

TEST(NavigationSurface, FindsWaysThroughTheHouse) {
    TryHouse house;
    house.Add({-4, 0.4f, 0}, {2, 0.8f, 2});  // a table
    house.Update();
    struct Row {
        const char* name;
        Vec3 from, to;
        PathStatus status;
        Vec3 arrives;
        float length;
    };
    const Row rows[] = {
        {"across the open floor", {-7, 0, -3}, {-7, 0, 3}, PathStatus::Complete, {-7, 0, 3}, 6},
        {"round the table", {-6, 0, 0}, {-2, 0, 0}, PathStatus::Complete, {-2, 0, 0}, 5.1f},
        {"through the doorway", {-2, 0, -3}, {2, 0, -3}, PathStatus::Complete, {2, 0, -3}, 6.9f},
        {"onto the table, as near as it gets", {-7, 0, 0}, {-4.6f, 0.8f, 0}, PathStatus::Complete, {-5.2f, 0, 0}, 1.8f},
        {"from far outside", {-7, 0, 20}, {-4, 0, 3}, PathStatus::None, {}, 0},
    };
    std::vector<Vec3> corners;
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        ASSERT_EQ(house.surface.FindPath(row.from, row.to, corners), row.status);
        EXPECT_NEAR(LengthOf(corners), row.length, 0.35f);
        // Where no path exists there is no last corner to look at.
        if (corners.empty()) continue;
        EXPECT_LT(glm::distance(corners.back(), row.arrives), 0.25f)
            << corners.back().x << " " << corners.back().y << " " << corners.back().z;
    }
}

TEST(NavigationSurface, TakesTheShorterWayRoundAWall) {
    // A hall with a door to the kitchen, and a room that both open to.
    NavigationSurface surface(NavigationAgent{"Player", 0.3f, 1.2f, 0.2f, 40, 0.1f});
    std::vector<NavigationPart> parts{{Solid::Box({Vec3(10.55f, -0.1f, 11.5f)}, {8.9f, 0.2f, 10.8f}), true}};
    // The floor's bounds are enough, since seen from above the walls added below lie within them.
    std::vector<Bounds> all{parts[0].solid.WorldBounds()};
    const auto add = [&](float west, float south, float east, float north) {
        // Takes the four edges of a wall seen from above; it stands on the floor and is 2 high.
        parts.push_back(
            {Solid::Box({Vec3((west + east) / 2, 1, (south + north) / 2)}, {east - west, 2, north - south})});
    };
    add(6.1f, 10, 8.9f, 10.2f);
    add(11.5f, 10, 12.6f, 10.2f);
    add(14.2f, 10, 15, 10.2f);
    add(12, 6.1f, 12.2f, 8.5f);
    add(12, 9.5f, 12.2f, 10);
    add(11.6f, 10.2f, 12.5f, 10.6f);  // a shelf
    surface.Update(parts, all);
    std::vector<Vec3> corners;
    for (const Vec3 from : {Vec3(13.1f, 0, 9.7f), Vec3(12.9f, 0, 9.9f), Vec3(13.3f, 0, 9.6f)}) {
        ASSERT_EQ(surface.FindPath(from, {9.4f, 0, 11.7f}, corners), PathStatus::Complete);
        // The first step has to lead north through the gap between x = 12.6 and 14.2, not west
        // through the kitchen.
        EXPECT_GT(corners[1].z, from.z) << "not back through the kitchen";
    }
}

TEST(NavigationSurface, GoesUpTheRampToTheGalleryAndStandsExactlyOnTheFloor) {
    TryHouse house;
    std::vector<Vec3> corners;
    ASSERT_EQ(house.surface.FindPath({-3, 0, 0}, {7, 1.8f, -3}, corners), PathStatus::Complete);
    EXPECT_LT(glm::distance(corners.back(), Vec3(7, 1.8f, -3)), 1e-3f);
    for (const Vec3 corner : corners) EXPECT_TRUE(corner.y < 1.801f && corner.y > -0.01f);
}

TEST(NavigationSurface, ObstaclesComeAndGo) {
    TryHouse house;
    std::vector<Vec3> corners;
    Vec3 point;
    EXPECT_TRUE(house.surface.IsStraightFree({-2, 0, 0}, {2, 0, 0}, point));

    // Exactly as wide as the doorway, so no way round it is left.
    house.Add({0, 0.5f, 0}, {0.3f, 1, 1});
    house.surface.Update(house.parts, {house.parts.back().solid.WorldBounds()});
    EXPECT_EQ(house.surface.FindPath({-2, 0, -3}, {2, 0, -3}, corners), PathStatus::Partial);
    EXPECT_LT(corners.back().x, 0);
    EXPECT_FALSE(house.surface.IsStraightFree({-2, 0, 0}, {2, 0, 0}, point));
    // The box reaches to -0.15, and the cat's radius of 0.15 keeps its middle that much further
    // away.
    EXPECT_NEAR(point.x, -0.3f, 0.1f);
    // The nearest free floor is about 0.3 away: too far for 0.2, within reach for 0.5.
    EXPECT_FALSE(house.surface.NearestPoint({0, 0, 0}, 0.2f, point));
    EXPECT_TRUE(house.surface.NearestPoint({0, 0, 0}, 0.5f, point));

    // The bounds have to be taken before the part is removed, because the surface must rebuild the
    // place where it stood.
    const Bounds gone = house.parts.back().solid.WorldBounds();
    house.parts.pop_back();
    house.surface.Update(house.parts, {gone});
    EXPECT_EQ(house.surface.FindPath({-2, 0, -3}, {2, 0, -3}, corners), PathStatus::Complete);
    EXPECT_TRUE(house.surface.IsStraightFree({-2, 0, 0}, {2, 0, 0}, point));
}

TEST(NavigationSurface, NobodyWalksStraightToAnotherStorey) {
    TryHouse house;
    Vec3 reached;
    EXPECT_TRUE(house.surface.IsStraightFree({1.3f, 0.2f, 3}, {7, 1.8f, 3}, reached)) << "up the ramp";
    EXPECT_LT(glm::distance(reached, Vec3(7, 1.8f, 3)), 0.01f);
    // The walk gets to the right x and z but stays on the ground floor, so arriving under the
    // target does not count.
    EXPECT_FALSE(house.surface.IsStraightFree({2, 0, -3}, {7, 1.8f, -3}, reached)) << "below the gallery";
    EXPECT_LT(glm::distance(reached, Vec3(7, 0, -3)), 0.01f);
}
