#include "game/Common/CollectionExtensions.h"

#include <gtest/gtest.h>

namespace {
enum class Spice { Salt, Pepper, Thyme };
DESCRIBE_ENUM(Spice, Salt, Pepper, Thyme)
}  // namespace

TEST(CollectionExtensions, TablesFollowAGrownEnumeration) {
    std::vector<Spice> list{Spice::Thyme};
    CollectionExtensions::RefillItems(list);
    EXPECT_EQ(list, (std::vector<Spice>{Spice::Thyme, Spice::Salt, Spice::Pepper}));
    CollectionExtensions::RefillItemsReordered(list);
    EXPECT_EQ(list, (std::vector<Spice>{Spice::Salt, Spice::Pepper, Spice::Thyme}));

    Module::General::SerializableDictionary<Spice, int> prices;
    prices.Add(Spice::Thyme, 3);
    prices.Add(Spice(7), 9);
    CollectionExtensions::RefillKeys(prices);
    EXPECT_EQ(prices.Keys(), list);
    EXPECT_EQ(prices.Values(), (std::vector<int>{0, 0, 3}));
}

TEST(CollectionExtensions, AnswerAlsoForEmptyListsAndRepeatedItems) {
    EXPECT_TRUE(CollectionExtensions::IsLast<int>({}, 1));
    EXPECT_FALSE(CollectionExtensions::IsLast<int>({1, 2, 1}, 1)) << "the first one counts";
    EXPECT_TRUE(CollectionExtensions::IsLast<int>({1, 2}, 2));
    EXPECT_FALSE(CollectionExtensions::IsLast<int>({1, 2}, 3));
    EXPECT_EQ(CollectionExtensions::GetRandomItem<int>({}), 0);
    EXPECT_THROW(CollectionExtensions::GetRandom(std::vector<int>{}), std::out_of_range);
    EXPECT_EQ(CollectionExtensions::CreateDictionary<int>(std::vector<std::string>{"a", "b"}).size(), 2u);
    EXPECT_THROW(CollectionExtensions::CreateDictionary<int>(std::vector<int>{1, 1}), std::invalid_argument);
}
