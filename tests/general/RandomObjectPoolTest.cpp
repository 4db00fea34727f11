/*
 * Puts a weighted pool through draws, a chance of zero and the removal of entries. The seed set
 * before the first test's draws makes its counts repeatable. The other two tests do not depend on
 * which item comes first.
 */
#include "general/RandomObjectPool.h"

#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

using Module::General::Utils::RandomObjectPool;

TEST(RandomObjectPool, DrawsByChance) {
    engine::Random::Seed(3);
    RandomObjectPool<std::string> pool;
    pool.AddItem("rare", 1);
    pool.AddItem("common", 3);
    const auto drawn = pool.GetTestDispersion(4000);
    ASSERT_EQ(drawn.size(), 2u);
    EXPECT_EQ(drawn[0].first, "common") << "the likeliest stands first";
    EXPECT_NEAR(drawn[0].second.count, 3000, 100);
    EXPECT_FLOAT_EQ(drawn[1].second.percent, 0.25f);
    // The chances add up to 1 + 3 = 4, so 3 / 4 gives 75.00 and 1 / 4 gives 25.00.
    EXPECT_EQ(pool.Test(0), "Test:\t4\t100%\t\ncommon\t3\t75.00\t\nrare\t1\t25.00\t\n");
    pool.AddItem("common", 1);
    EXPECT_THROW(pool.GetTestDispersion(1), std::invalid_argument);
}

TEST(RandomObjectPool, LeavesOutWhatHasNoChance) {
    const PlayWorld world;
    RandomObjectPool<std::string> pool;
    pool.AddItem("never", 0);
    EXPECT_TRUE(world.Logged("<b>Element never with chance 0 ignored.</b>\nRandomObjectPool"));
    std::string item = "old";
    EXPECT_FALSE(pool.TryTake(item));
    EXPECT_EQ(item, "");
}

TEST(RandomObjectPool, TakesAwayWhatWasDrawnOrNamed) {
    RandomObjectPool<int> pool(std::vector<std::pair<int, float>>{{1, 1}, {2, 5}, {1, 2}, {3, 1}});
    // Of the entries 1, 2, 1, 3 this takes the 3 and the first 1, though 1 is named twice, which
    // leaves 1 + 2 = 3 for the sum.
    pool.RemoveRange({1, 1, 3});
    EXPECT_EQ(pool.Count(), 2) << "the second entry of 1 stays";
    int sum = 0;
    for (int item; pool.TryPop(item);) sum += item;
    EXPECT_EQ(sum, 3);
    EXPECT_EQ(pool.Count(), 0);
}
