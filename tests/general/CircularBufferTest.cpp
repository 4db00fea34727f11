/*
 * Compares the ring buffer with a std::deque that is cut to size by hand, and then checks its
 * error messages. Random pushes and pops go to both, and after each step the whole content and
 * both ends must agree.
 */
#include "general/CircularBuffer.h"

#include <gtest/gtest.h>

#include <deque>

#include "engine/core/Random.h"

using Module::General::CircularBuffer;

TEST(CircularBuffer, HoldsWhatAQueueWouldHoldThatForgetsTheOtherEnd) {
    // The fixed seed gives the same steps in each run, so a failure can be found again by its
    // capacity and step.
    engine::RandomSource chance(7);
    for (int capacity = 1; capacity <= 4; ++capacity) {
        CircularBuffer<int> buffer(capacity);
        std::deque<int> expected;
        for (int i = 1; i < 2000; ++i) {
            // The upper end is left out: an empty queue gets only 0 or 1, the two pushes, since
            // there is nothing to pop.
            const int what = chance.Range(0, expected.empty() ? 2 : 4);
            if (what == 0) buffer.PushBack(i), expected.push_back(i);
            if (what == 1) buffer.PushFront(i), expected.push_front(i);
            if (what == 2) buffer.PopBack(), expected.pop_back();
            if (what == 3) buffer.PopFront(), expected.pop_front();
            // A push into a full buffer drops the element at the other end. With capacity 2 and 1,
            // 2 inside, PushBack(3) leaves 2, 3 and PushFront(3) leaves 3, 1.
            if (int(expected.size()) > capacity) what == 0 ? expected.pop_front() : expected.pop_back();

            ASSERT_EQ(buffer.ToArray(), std::vector<int>(expected.begin(), expected.end()))
                << "capacity " << capacity << ", step " << i;
            ASSERT_EQ(buffer.IsFull(), int(expected.size()) == capacity);
            // An empty buffer has no ends to compare, and asking for them throws.
            if (expected.empty()) continue;
            ASSERT_EQ(buffer.Front(), expected.front());
            ASSERT_EQ(buffer.Back(), expected.back());
            ASSERT_EQ(buffer[buffer.Count() - 1], expected.back());
        }
    }
}

TEST(CircularBuffer, SaysWhatIsWrongAndStaysAsItWas) {
    // An empty result means that nothing was thrown. Exceptions not derived from std::logic_error
    // pass through and fail the test.
    const auto messageOf = [](const auto& action) -> std::string {
        try {
            action();
        } catch (const std::logic_error& fault) {
            return fault.what();
        }
        return "";
    };
    EXPECT_EQ(messageOf([] { CircularBuffer<int>(0); }), "Circular buffer cannot have negative or zero capacity.");
    EXPECT_EQ(messageOf([] { CircularBuffer<int>(1, {1, 2}); }), "Too many items to fit circular buffer");
    CircularBuffer<int> buffer(3, {1, 2, 3});
    EXPECT_EQ(messageOf([&] { buffer[3]; }), "Cannot access index 3. Buffer size is 3");
    // The index has to be refused before the assignment, or the 5 would be written outside the
    // three elements.
    EXPECT_EQ(messageOf([&] { buffer[-1] = 5; }), "Cannot access index -1. Buffer size is 3");
    EXPECT_EQ(buffer.ToArray(), (std::vector<int>{1, 2, 3}));
    buffer.Clear();
    EXPECT_EQ(messageOf([&] { buffer[0]; }), "Cannot access index 0. Buffer is empty");
    EXPECT_EQ(messageOf([&] { buffer.Back(); }), "Cannot access an empty buffer.");
    EXPECT_EQ(messageOf([&] { buffer.PopFront(); }), "Cannot take elements from an empty buffer.");
    EXPECT_TRUE(buffer.IsEmpty());
}
