#include <set>

#include "engine/platform/Preferences.h"
#include "engine/ui/Interface.h"
#include "game/Deliveries/DeliveryManager.h"
#include "game/Economy/LevelScore.h"
#include "game/Menus/SettingsWindowController.h"
#include "game/Rewards/RewardsManager.h"
#include "game/Scenes/GameController.h"
#include "game/SeasonPass/EndlessPets.h"
#include "game/SeasonPass/Vavezevi.h"
#include "game/SeasonPass/VavezeviEndless.h"
#include "game/Subscription/IapSubscribeDuzEre.h"
#include "game/Views/UIManager.h"
#include "tests/game/GameWorld.h"
#include "tests/game/RunningGame.h"

/// Whether the pet of that level is being delivered.
static bool IsComing(int level) {
    return bool(DeliveryManager::Instance()->Get("VavezeviRewardLevel" + std::to_string(level)));
}

TEST(EndlessPets, NoneComesTwiceInARowAndEachKeepsItsLevel) {
    GameWorld world(R"({"entities": [
      {"name": "Tables", "components": [{"type": "DatabasesManager", "vavezeviDatabaseWithoutRavidoduzs": "asset:VavezeviDatabase", "petsDatabase": "PetsDatabase"}]}]})");
    const auto levels = std::make_shared<ListLevelScore>(20, std::vector<int>{0, 5});
    const auto progression = std::make_shared<Progression>("test_endless", levels, 24, false, false);
    EndlessPets pets;
    pets.Init(progression, 10, 3);
    std::vector<std::string> came;
    for (int level = 25; level < 65; ++level) {
        const Ref<PetReward> pet = pets.GetOrCreateReward(level);
        pets.Use(*pet);
        came.push_back(pet->SkinId());
    }
    for (size_t i = 0; i + 10 < came.size(); ++i)
        EXPECT_EQ(std::set<std::string>(came.begin() + long(i), came.begin() + long(i) + 10).size(), 10u) << i;

    EndlessPets later;
    later.Init(progression, 10, 3);
    EXPECT_EQ(later.GetOrCreateReward(30)->SkinId(), came[5]);
    SaveHolder::SaveService()->SetString("EndlessVavezeviPetId31", "a pet of an older version");
    EXPECT_FALSE(later.TryGetGeneratedReward(31));
    EXPECT_FALSE(later.GetOrCreateReward(31)->SkinId().empty());
}

using EndlessRoad = RunningGame;

TEST_F(EndlessRoad, HandsOutWhatWasMissedWhenTheGameEnded) {
    const std::shared_ptr<Progression> progression = GameController::Instance()->Progression();
    progression->AddScore(progression->GetLevelScore(44));
    SaveHolder::SaveService()->SetInt("IsRewardClaimedVavezeviRewardLevel42", 1);
    Preferences::SetInt("LastEndlessVavezeviRewardLevel", 41);
    SaveHolder::SaveService()->Save(true);
    Preferences::Commit();
    Start();
    EXPECT_TRUE(IsComing(41) && IsComing(43));
    EXPECT_FALSE(IsComing(42)) << "the player has that one";
    EXPECT_FALSE(IsComing(40) || IsComing(44));
    EXPECT_EQ(Preferences::GetInt("LastEndlessVavezeviRewardLevel"), 44);

    SaveHolder::SaveService()->Save(true);
    Start();
    EXPECT_TRUE(IsComing(41)) << "what was drawn for a level is found again by its name";
}

TEST_F(EndlessRoad, HandsOutItsFirstPetsWhenTheGameEndedBeforeAnyWasSeen) {
    const std::shared_ptr<Progression> progression = GameController::Instance()->Progression();
    progression->AddScore(progression->GetLevelScore(progression->LevelMax() + 2));
    SaveHolder::SaveService()->Save(true);
    Start();
    for (int beyond : {1, 2}) EXPECT_TRUE(IsComing(progression->LevelMax() + beyond)) << beyond;
}

/// Prepares the saved game: the player is so many levels beyond the first road and has all pets up to there, except for
/// `missing`.
static void ReachBeyondTheRoad(int levels, int missing = 0) {
    const std::shared_ptr<Progression> progression = GameController::Instance()->Progression();
    const auto claim = [](const std::string& id) { RewardsManager::Instance()->RewardClaimed(id); };
    for (const Ref<Reward>& reward : RewardsManager::Instance()->AllItems()) claim(reward->id());
    for (int i = 1; i <= levels - missing; ++i)
        claim("VavezeviRewardLevel" + std::to_string(progression->LevelMax() + i));
    for (int room = 0; room < 9; ++room) SaveHolder::SaveService()->SetInt("NewRoomShowed" + std::to_string(room), 1);
    progression->AddScore(progression->GetLevelScore(progression->LevelMax() + levels));
    Preferences::SetInt("LastEndlessVavezeviRewardLevel", progression->Level() - missing);
    SaveHolder::SaveService()->Save(true);
}

TEST_F(EndlessRoad, CelebratesTheLevelWithWhichTheGameEnded) {
    ReachBeyondTheRoad(9, 1);
    Start();
    EXPECT_TRUE(world->RunUntil(20, [] { return UIManager::Instance()->IsShowing<LevelUpMenu>(); }));
}

TEST_F(EndlessRoad, GoesOnToTheNextFriendWhenAnotherWindowCameBetweenThem) {
    ReachBeyondTheRoad(0);
    Start();
    Scenes::Find<SubscribeReminder>()->DontInvite();
    const Ref<UIManager> views = UIManager::Instance();
    world->Run(1);
    views->GoBack();  // from the gift of the day
    const int last = GameController::Instance()->Progression()->LevelMax();
    GameController::Instance()->AddScore(60);  // three levels
    const auto isComing = [last](int beyond) { return IsComing(last + beyond); };
    const auto take = [&] {
        const Ref<Entity> button = Interface::Find("buttonGet");
        if (views->IsShowing<LevelUpMenu>() && button) button->Get<Button>()->Click();
    };
    ASSERT_TRUE(world->RunUntil(20, [&] { return take(), isComing(1) && views->IsShowing<VavezeviEndless>(); }));
    views->Show<SettingsWindowController>();
    world->Run(2);
    views->GoBack();
    EXPECT_TRUE(world->RunUntil(20, [&] { return take(), isComing(2) && isComing(3); }));
}
