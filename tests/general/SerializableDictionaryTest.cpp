/*
 * Checks a dictionary that keeps its entries in order, both in memory and in JSON. With unique
 * string keys it is written as a record, with repeated keys as a list of pairs, and both forms can
 * be read.
 */
#include "general/SerializableDictionary.h"

#include <gtest/gtest.h>

using Module::General::SerializableDictionary;

TEST(SerializableDictionary, KeepsOrderThroughChangesAndFiles) {
    SerializableDictionary<std::string, int> prices;
    ASSERT_TRUE(engine::FromJson(R"({"ball": 3, "mouse": 5, "yarn": 7})", prices));
    prices.Add("ball", 9);
    EXPECT_EQ(prices.At("ball"), 3) << "adding does not replace";
    prices.Set("ball", 4);
    prices.Set("fish", 1);
    EXPECT_TRUE(prices.Remove("mouse"));
    EXPECT_FALSE(prices.Remove("mouse"));
    EXPECT_EQ(prices.Keys(), (std::vector<std::string>{"ball", "yarn", "fish"}));
    EXPECT_EQ(prices.At("fish"), 1);
    EXPECT_EQ(prices.Find("mouse"), nullptr);
    EXPECT_THROW(prices.At("mouse"), std::out_of_range);
    EXPECT_EQ(engine::ToJson(prices), R"({"ball":4,"yarn":7,"fish":1})");
}

TEST(SerializableDictionary, OfARepeatedKeyTheLastValueCountsUntilItIsRemoved) {
    SerializableDictionary<int, std::string> names;
    ASSERT_TRUE(engine::FromJson(R"([[1, "a"], [2, "b"], [1, "c"]])", names));
    EXPECT_EQ(names.Count(), 3);
    EXPECT_EQ(names[1], "c");
    // Maps the index of each entry to the first index with the same key: entry 2 repeats the key
    // of entry 0, hence {2, 0}.
    EXPECT_EQ(names.GetKeysFirstIndexes(), (std::map<int, int>{{0, 0}, {1, 1}, {2, 0}}));
    EXPECT_EQ(engine::ToJson(names), R"([[1,"a"],[2,"b"],[1,"c"]])");
    // Takes only the last entry for 1, so the value of the earlier one shows again.
    EXPECT_TRUE(names.Remove(1));
    EXPECT_EQ(names[1], "a");
    SerializableDictionary<int, std::string> again;
    ASSERT_TRUE(engine::FromJson(engine::ToJson(names), again)) << "without repeats it is a record";
    EXPECT_EQ(again.Values(), (std::vector<std::string>{"a", "b"}));
}
