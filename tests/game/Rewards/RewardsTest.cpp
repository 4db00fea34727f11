/*
 * Compares the rewards of the road with the tables they refer to, and checks how a claimed reward
 * is saved and how wardrobe items are listed. The first test reads the game's own settings, so it
 * fails when content is changed in one table and not in the other. The last one fills a table of
 * its own.
 */
#include <gtest/gtest.h>

#include "game/Rewards/RewardsManager.h"
#include "game/Tables/DatabasesManager.h"
#include "tests/game/GameWorld.h"

TEST(Rewards, TheRoadGivesWhatTheTablesKnow) {
    GameWorld world;
    const Ref<RewardsDataBase> road = Assets::Settings<RewardsDataBase>();
    const Ref<PetsDatabase> pets = Assets::Settings<PetsDatabase>();
    const Ref<WardrobeItemsDatabase> wardrobe = Assets::Settings<WardrobeItemsDatabase>();
    const std::vector<int> levels = Assets::Settings<VavezeviDatabase>()->Thresholds();
    ASSERT_FALSE(road->Items().empty());
    for (const Ref<Reward>& reward : road->Items()) {
        SCOPED_TRACE(reward->id());
        if (const PetReward* pet = dynamic_cast<PetReward*>(reward.Get())) {
            const PetInfo* info = pets->TryGetInfo(pet->SkinId());
            ASSERT_TRUE(info);
            EXPECT_FALSE(info->IsIap) << "those are sold";
            // The first six characters of the id are cut off and the rest is the level, which
            // serves as an index into the thresholds. A level beyond the table makes at() throw,
            // so the test fails instead of reading past the end.
            const size_t level = size_t(ParseNumber(reward->id().substr(6)));
            EXPECT_EQ(reward->score, levels.at(level)) << "comes with its level";
        }
        if (const WardrobeReward* gift = dynamic_cast<WardrobeReward*>(reward.Get())) {
            const WardrobeItem* item = wardrobe->TryGetInfo(gift->Item);
            ASSERT_TRUE(item);
            EXPECT_EQ(item->DefaultStatus, WardrobeItemStatus::LockedByKittyPass);
        }
    }
    // The road has to end with the finish, at the same score as the last threshold.
    EXPECT_EQ(road->Items().back()->Type(), Reward::RewardType::Finish);
    EXPECT_EQ(road->Items().back()->score, levels.back());
}

TEST(Rewards, AreRememberedOnceClaimed) {
    GameWorld world(R"({"entities": [
      {"name": "Rewards", "components": [{"type": "RewardsManager", "rewardsDataBaseWithoutRavidoduzs": "RewardsDataBase"}]}]})");
    const Ref<RewardsManager> rewards = RewardsManager::Instance();
    const Ref<Reward> key = rewards->Get("key_bath");
    ASSERT_TRUE(key);
    // An id that is not in the table gives null and no reward.
    EXPECT_FALSE(rewards->Get("key_cellar"));
    EXPECT_FALSE(rewards->IsRewardClaimed(key->id()));
    key->Rewarded();
    EXPECT_TRUE(rewards->IsRewardClaimed(key->id()));
    // The claim is kept in the save as 1 under a key made of a fixed beginning and the reward's
    // id, so a changed id would lose the claims of existing players.
    EXPECT_EQ(SaveHolder::SaveService()->GetInt("IsRewardClaimedkey_bath", 0), 1);
}

TEST(WardrobeItemsDatabase, ShowsTheItemsOfASlotInItsOrder) {
    const Ref<WardrobeItemsDatabase> table = Assets::Make<WardrobeItemsDatabase>("try_wardrobe");
    ASSERT_TRUE(FromJson(R"({"cap": {"Type": "Hat", "DefaultStatus": "Opened"}, "old": {"Type": "Hat"},
                             "bell": {"Type": "Collar", "DefaultStatus": "Opened"}, "bow": {"Type": "Hat", "DefaultStatus": "LockedByAd"}})",
                         table->collection));
    // Of these four, "old" has no DefaultStatus and "lost" is not in the collection, so both drop
    // out. The bell belongs to another slot. What remains is "bow" and "cap", in the order given
    // here and not in that of the collection.
    table->sorting.Set(WardrobeItemType::Hat, {"bow", "old", "lost", "cap"});
    // Called by hand once collection and sorting are filled, since this table was made in code and
    // not loaded.
    table->OnLoaded();
    std::vector<std::string> ids;
    for (const WardrobeItem* item : table->GetItemsByType(WardrobeItemType::Hat)) ids.push_back(item->Id);
    EXPECT_EQ(ids, (std::vector<std::string>{"bow", "cap"})) << "without what is not in the game";
}
