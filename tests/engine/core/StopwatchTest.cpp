/*
 * Checks that a Stopwatch ignores real sleeping and follows Time::Advance: a frame of 0.05 seconds
 * reads as 50 milliseconds.
 */
#include "engine/core/Stopwatch.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/core/Clock.h"

using namespace engine;

TEST(Stopwatch, MovesOnlyWithTheFramesWithoutAWindow) {
    Time::Reset();
    const Stopwatch stopwatch;
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    EXPECT_EQ(stopwatch.Seconds(), 0);
    Time::Advance(0.05f);
    EXPECT_EQ(stopwatch.Milliseconds(), 50);
    Time::Reset();
}
