#include <gtest/gtest.h>

#include <set>

#include "game/Wishes/WishBatch.h"
#include "game/Wishes/WishPool.h"

namespace {

struct TestKind final : Object, IWishKind {
    bool allowed = true, reward = false;
    float weight = 1;
    bool IsAllowed() const override { return allowed; }
    bool IsRewardWishNow() const override { return reward; }
    float Weight() const override { return weight; }
};

// The catalogue holds raw pointers, so each kind sits in its own allocation and keeps its address
// while the vector grows. Reseeding in the constructor makes each test's draws repeatable,
// whichever tests ran before.
struct KindsAndPool {
    std::vector<std::unique_ptr<TestKind>> kinds;
    WishPool pool;
    explicit KindsAndPool(int count) {
        Random::Seed(7);
        for (int i = 0; i < count; ++i) {
            kinds.push_back(std::make_unique<TestKind>());
            pool.catalogue.push_back(kinds.back().get());
        }
    }
    WishKind operator[](int i) const { return kinds[size_t(i)].get(); }
};

}  // namespace

TEST(WishPool, EveryKindComesOnceARoundAndNoneTwiceInARow) {
    KindsAndPool game(7);
    std::vector<WishKind> came;
    for (int i = 0; i < 70; ++i) {
        came.push_back(game.pool.TakeRandom({}, nullptr));
        game.pool.Satisfied(came.back());
        game.pool.Finished(came.back());
    }
    for (size_t round = 0; round < 70; round += 7)
        EXPECT_EQ(std::set<WishKind>(came.begin() + long(round), came.begin() + long(round) + 7).size(), 7u);
    // Looks back across round borders, which the set check above cannot do: draw 7, the first of
    // round two, must differ from draws 4 to 6.
    for (size_t i = 3; i < 70; ++i)
        EXPECT_EQ(std::count(came.begin() + long(i) - 3, came.begin() + long(i), came[i]), 0) << i;
}

TEST(WishPool, TakesOnlyWhatFits) {
    struct Row {
        const char* name;
        bool allowed, busy, reward, rewardToo, found;
    };
    const Row rows[] = {
        {"plain", true, false, false, false, true},
        {"forbidden now", false, false, false, false, false},
        {"another pet has it", true, true, false, false, false},
        {"reward wish in an ordinary place", true, false, true, false, false},
        {"reward wish where one may come", true, false, true, true, true},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        KindsAndPool game(1);
        game.kinds[0]->allowed = row.allowed;
        game.kinds[0]->reward = row.reward;
        // The catalogue has one kind, so passing all of it as busy leaves nothing to take.
        const WishKinds busy = row.busy ? game.pool.catalogue : WishKinds();
        EXPECT_EQ(bool(game.pool.TakeRandom(busy, nullptr, row.rewardToo)), row.found);
        EXPECT_EQ(bool(game.pool.TakeReward(busy, nullptr)), row.reward && !row.busy);
    }
}

TEST(WishPool, KindWithoutAPlaceIsTriedTenTimesThenWaitsForTheNextRound) {
    KindsAndPool game(3);
    const WishKind stubborn = game.pool.TakeRandom({}, nullptr);
    for (int failure = 1; failure <= 10; ++failure) {
        game.pool.SetUpFailed(stubborn);
        // Failures 1 to 9 must bring the same kind straight back, although two others are still
        // waiting. The tenth must give way to one of those.
        EXPECT_EQ(game.pool.TakeRandom({}, nullptr) == stubborn, failure < 10) << failure;
    }
}

TEST(WishPool, DrawFollowsTheWeightsWhenThePoolHasNothing) {
    KindsAndPool game(3);
    for (int i = 0; i < 3; ++i) game.pool.TakeRandom({}, nullptr);
    // The pool now holds only a kind that may not come, so the catalogue decides.
    game.kinds[0]->allowed = false;
    game.pool.Add(game[0], true);
    game.kinds[1]->weight = 0.1f;
    game.kinds[2]->weight = 0.9f;
    int heavier = 0;
    for (int i = 0; i < 1000; ++i) heavier += game.pool.TakeRandom({}, nullptr) == game[2];
    // Kind 0 must not count towards the total: 0.9 / (0.1 + 0.9) gives 900 of 1000, while
    // including its weight of 1 would give about 450. The margin of 40 is roughly four standard
    // deviations.
    EXPECT_NEAR(heavier, 900, 40);
    EXPECT_EQ(game.pool.TakeRandom({}, game[2]), game[1]) << "a pet does not get the same wish again";
}

TEST(WishBatch, PausesWhenFullUntilEnoughHaveFinished) {
    WishesManagerOptions options;
    WishBatch batch(options);
    TestKind wishes[4];
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(batch.MayAdd(i));
        batch.Added(&wishes[i]);
    }
    EXPECT_FALSE(batch.MayAdd(3));
    batch.Removed(&wishes[0]);
    EXPECT_FALSE(batch.MayAdd(2)) << "one of two";
    EXPECT_FALSE(batch.Removed(&wishes[0])) << "counts once, however many say it";
    // Had the repeated removal counted, two would have finished and this would be true.
    EXPECT_FALSE(batch.MayAdd(2));
    batch.Removed(&wishes[1]);
    EXPECT_TRUE(batch.MayAdd(1));
    EXPECT_FALSE(batch.MayAdd(3)) << "hearts that nobody has taken yet";
    batch.Added(&wishes[3]);
    EXPECT_TRUE(batch.MayAdd(2)) << "the batch is not full again";
}

TEST(WishBatch, GoesOnWhenItIsSmallerThanWhatMustFinish) {
    WishesManagerOptions options;
    options.SetMaxWishes(1);
    WishBatch batch(options);
    TestKind wish;
    batch.Added(&wish);
    EXPECT_FALSE(batch.MayAdd(1));
    batch.Removed(&wish);
    // Only one wish existed, so waiting for two to finish would block the batch forever.
    EXPECT_TRUE(batch.MayAdd(0));
}

TEST(WishBatch, ThirdWishAndThenEveryFourthIsAReward) {
    WishesManagerOptions options;
    WishBatch batch(options);
    std::vector<std::unique_ptr<TestKind>> wishes;
    std::string slots;
    for (int i = 0; i < 12; ++i) {
        const WishBatch::Slot slot = batch.NextSlot(false);
        if (slot == WishBatch::Slot::FirstReward) batch.FirstRewardChosen();
        // Indexes the letters by enum value, so reordering Slot changes the string.
        slots += "orF"[int(slot)];
        wishes.push_back(std::make_unique<TestKind>());
        batch.Added(wishes.back().get());
        batch.SetUpDone();
        // Keeps the batch at two wishes after each turn, so the reward rhythm must follow the
        // number added: rewards fall on wishes 3, 7 and 11.
        if (batch.Wishes().size() == 3) batch.Removed(batch.Wishes().front());
    }
    EXPECT_EQ(slots, "ooFoooroooro");
}
