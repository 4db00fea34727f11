/*
 * Checks a list that is walked in a circle: steps in both directions, copying, removal during the
 * round, and a place that outlives a restart. The round starts before the first element, so the
 * first Next gives that one.
 */
#include "general/CircularCollection.h"

#include <gtest/gtest.h>

using namespace Module::General;

TEST(CircularCollection, GoesRoundInBothDirections) {
    CircularCollection<std::string> voices({"a", "b", "c"});
    EXPECT_THROW(voices.CurrentCycled(), std::out_of_range) << "before the first element";
    std::string heard;
    for (int i = 0; i < 4; ++i) heard += voices.Next();
    EXPECT_EQ(heard, "abca");
    // Four steps have wrapped once and stand on "a" again, so one step back wraps to the end.
    EXPECT_EQ(voices.Previous(), "c");
    EXPECT_EQ(voices.GetElement(4), "b");
    EXPECT_EQ(voices.GetElement(-1), "c");
    EXPECT_THROW(CircularCollection<int>().Next(), std::out_of_range);
}

TEST(CircularCollection, IsCopiedOnlyWhereThereIsRoom) {
    const CircularCollection<int> numbers({1, 2});
    std::vector<int> target(3);
    numbers.CopyTo(target, 1);
    EXPECT_EQ(target, (std::vector<int>{0, 1, 2}));
    // From index 2 only one place is left for two numbers.
    EXPECT_THROW(numbers.CopyTo(target, 2), std::invalid_argument);
    std::vector<int> none;
    EXPECT_THROW(CircularCollection<int>().CopyTo(none, 0), std::out_of_range);
}

TEST(CircularCollection, RemovingKeepsThePlaceInTheRound) {
    struct Row {
        int at;
        const char* removed;
        const char* next;
    };
    // When the current "a" goes at 0, "b" moves into its place and counts as current, so Next
    // gives "c". When "a" goes while the place is 2, the place moves back with "c", and Next wraps
    // to "b".
    for (const Row& row : {Row{0, "a", "c"}, {2, "c", "a"}, {2, "a", "b"}, {0, "c", "b"}}) {
        CircularCollection<std::string> voices({"a", "b", "c"});
        voices.SetIndex(row.at);
        EXPECT_TRUE(voices.Remove(row.removed));
        EXPECT_EQ(voices.Next(), row.next) << row.removed << " removed at " << row.at;
    }
}

TEST(CircularCollection, ASavedRoundGoesOnAfterARestart) {
    // Clears the stored place, which would otherwise carry over from an earlier run and shift the
    // first result.
    engine::Preferences::Delete("test_offers_index");
    // Each call builds a new object, so the place can only come from the store. No save is called
    // here; it has to happen without one.
    const auto afterRestart = [] {
        SavableCircularCollection<int> offers(std::make_unique<CircularCollection<int>>(std::vector<int>{1, 2, 3}),
                                              "test_offers");
        offers.Load();
        return offers.Next();
    };
    EXPECT_EQ(afterRestart(), 1);
    EXPECT_EQ(afterRestart(), 2);
    engine::Preferences::Delete("test_offers_index");
}
