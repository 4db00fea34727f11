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
