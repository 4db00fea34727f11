/*
 * Checks the directions of turns, the way to Euler angles and back, and the results for input
 * without a direction.
 */
#include <gtest/gtest.h>

#include "engine/core/Math.h"

using namespace engine;

TEST(Math, APositiveTurnAboutYTurnsForwardTowardsRight) {
    const Vec3 turned = FromEuler({0, 90, 0}) * FORWARD;
    EXPECT_NEAR(glm::distance(turned, RIGHT), 0, 1e-5);
    EXPECT_LT((FromEuler({30, 0, 0}) * FORWARD).y, 0) << "a positive turn about x looks down";
}

TEST(Math, EulerAnglesComeBack) {
    for (const Vec3 angles : {Vec3(10, 20, 30), Vec3(-80, 170, -5), Vec3(0, -90, 0), Vec3(45, 0, 120)}) {
        const Quat turn = FromEuler(angles);
        // Compares the turns and not the angles, since different angles can describe the same
        // turn.
        EXPECT_NEAR(DegreesBetween(turn, FromEuler(ToEuler(turn))), 0, 0.1);
    }
}

TEST(Math, DegenerateInputStaysHarmless) {
    EXPECT_EQ(Normalized(Vec3(1e-6f, 0, 0)), Vec3(0));
    EXPECT_EQ(LookRotation(Vec3(0)), NO_TURN);
    EXPECT_NEAR(glm::distance(LookRotation(UP) * FORWARD, UP), 0, 1e-5);
    // A share above 1 stops at the second value.
    EXPECT_FLOAT_EQ(Blend(1.0f, 3.0f, 7.0f), 3.0f);
    EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
}
