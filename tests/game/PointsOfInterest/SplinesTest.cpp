/*
 * Checks the curves through given points and the division of lines into equal steps by exact
 * points, counts and ends. ExpectNear compares with a tolerance of a thousandth and prints the
 * point that was wrong.
 */
#include "game/PointsOfInterest/Splines.h"

#include <gtest/gtest.h>

static void ExpectNear(Vec3 a, Vec3 b) { EXPECT_LT(glm::distance(a, b), 1e-3f) << a.x << " " << a.y << " " << a.z; }

TEST(Splines, PassThroughTheirPointsInEvenShares) {
    const std::vector<Vec3> straight = Splines::MakeSpline({{0, 0, 0}, {10, 0, 0}}, 10, false);
    ASSERT_EQ(straight.size(), 11u);
    // An even pace would give 1 here, so the segments are even shares of the curve's parameter and
    // not of its length.
    ExpectNear(straight[1], {0.64f, 0, 0});
    ExpectNear(straight[10], {10, 0, 0});

    const std::vector<Vec3> corners = {{0, 0, 0}, {2, 0, 1}, {2, 1, 4}, {6, 0, 4}};
    // The corners make three pieces when open and four when closed. Counts such as 7 and 100 do
    // not divide evenly by three, yet there must be exactly one point more than segments.
    for (const int segments : {3, 7, 30, 100}) {
        const std::vector<Vec3> open = Splines::MakeSpline(corners, segments, false),
                                closed = Splines::MakeSpline(corners, segments, true);
        ASSERT_EQ(open.size(), size_t(segments) + 1);
        ExpectNear(open.back(), corners.back());
        ASSERT_EQ(closed.size(), size_t(segments) + 1);
        ExpectNear(closed.back(), corners.front());
    }
    EXPECT_TRUE(Splines::MakeSpline({{1, 1, 1}}, 10, false).empty());

    Vec4 alongX;  // of the same piece, in one coordinate
    // The steps 1, 2, 1 are the square roots of the distances 1, 4, 1 between the values, and with
    // them both ways of calculating must agree.
    Splines::InitNonuniformCatmullRom(0, 1, 5, 6, 1, 2, 1, alongX);
    EXPECT_NEAR(Splines::EvalCubicPoly(alongX, 0.3f),
                Splines::GetSplinePoint3D({0, 0, 0}, {1, 0, 0}, {5, 0, 0}, {6, 0, 0}, 0.3f).x, 1e-4f);
}

TEST(Splines, LinesAreCutIntoEqualSteps) {
    // The line is 6 long, so three steps are 2 each. The second ends 4 from the start, which is 1
    // beyond the corner.
    const std::vector<Vec3> even = Splines::NormalizeSegmentNum({{0, 0, 0}, {3, 0, 0}, {3, 0, 3}}, 3);
    ASSERT_EQ(even.size(), 4u);
    ExpectNear(even[1], {2, 0, 0});
    ExpectNear(even[2], {3, 0, 1});
    ExpectNear(even[3], {3, 0, 3});
    // This line has no length. A division by it would give NaN, and ExpectNear fails on that.
    for (const Vec3 point : Splines::NormalizeSegmentNum({{1, 2, 3}, {1, 2, 3}}, 4)) ExpectNear(point, {1, 2, 3});
}
