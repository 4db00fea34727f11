/*
 * Checks that an Event calls its listeners in order and copes with listeners that leave, die or
 * throw during a raise, and that a Ref notices the end of its object. Bell counts the calls it
 * gets, so most results are simple sums.
 */
#include <gtest/gtest.h>

#include "engine/core/Callback.h"

using namespace engine;

namespace {
struct Bell : Object {
    int rings = 0;
    Event<int>* event = nullptr;
    void Ring(int times) { rings += times; }
    void RingOnceAndLeave(int) {
        ++rings;
        // Changes the list while the event is walking through it.
        event->RemoveAll(this, &Bell::RingOnceAndLeave);
    }
    void Break(int) { throw std::runtime_error("broken"); }
};
}  // namespace

TEST(Event, CallsInOrderAndRemovesTheLastAdded) {
    Event<int> event;
    Bell bell;
    event.Add(&bell, &Bell::Ring);
    event.Add(&bell, &Bell::Ring);
    event(1);
    EXPECT_EQ(bell.rings, 2) << "added twice, rung twice";
    // Takes away one of the two entries, so the next raise adds 1 to the 2.
    event.Remove(&bell, &Bell::Ring);
    event(1);
    EXPECT_EQ(bell.rings, 3);
    event.RemoveAll(&bell, &Bell::Ring);
    event(1);
    EXPECT_EQ(bell.rings, 3);
}

TEST(Event, WalksASnapshotAndSkipsTheDead) {
    Event<int> event;
    Bell first;
    first.event = &event;
    auto second = std::make_unique<Bell>();
    int heard = 0;
    event.Add(&first, &Bell::RingOnceAndLeave);
    event.Add(second.get(), &Bell::Ring);
    event.Add(Event<int>::Listener(second.get(), [&](int) { ++heard; }));
    event(1);
    // One call each: the first listener's leaving must not make the walk skip the next.
    EXPECT_EQ(first.rings + second->rings + heard, 3);
    second.reset();
    event(1);
    EXPECT_EQ(first.rings, 1);
    EXPECT_EQ(heard, 1) << "the lambda outlived its owner";
}

TEST(Event, AFaultEndsTheRaiseUnlessItIsGuarded) {
    Event<int> event;
    Bell bell;
    event.Add(&bell, &Bell::Break);
    event.Add(&bell, &Bell::Ring);
    // The exception leaves the raise at once, so the second listener is not reached.
    EXPECT_THROW(event(1), std::runtime_error);
    EXPECT_EQ(bell.rings, 0);
    event.RaiseGuarded(1);
    EXPECT_EQ(bell.rings, 1);
}

TEST(Ref, KnowsWhenItsObjectIsGone) {
    auto bell = std::make_unique<Bell>();
    const Ref<Bell> one = bell.get();
    const Ref<Object> other = one;
    bell.reset();
    EXPECT_FALSE(one);
    EXPECT_TRUE(one == nullptr);
    EXPECT_TRUE(one.WasSet());
    EXPECT_TRUE(other == Ref<Object>(one)) << "two references to the same dead thing stay equal";
    EXPECT_TRUE(one == Ref<Bell>() && Ref<Bell>() == one) << "like nothing";
    EXPECT_THROW(one->Ring(1), AbsentReference);
    const auto next = std::make_unique<Bell>();  // takes the free slot
    // A reference must not take the new object for the old one.
    EXPECT_FALSE(one);
}
