#include <gtest/gtest.h>

#include "game/Actions/GameActionsManager.h"
#include "game/Tutorials/FirstWishesTutorial.h"
#include "tests/game/Wishes/WishWorld.h"

namespace {

/// Four kinds of wishes, of which a new player gets C and then A first.
struct NewPlayersWorld : WishWorld {
    explicit NewPlayersWorld(int pets)
        : WishWorld(pets, R"(, {"name": "Actions",
        "components": [{"type": "GameActionsManager", "activateWish": "activateWish", "showAds": "showAds",
        "showDeilyRewards": "showDeilyRewards", "showRewardActivities": "showRewardActivities"}]},
        {"name": "FirstWishes", "components": [{"type": "FirstWishesTutorial", "firstWishes": ["C", "A"], "tutorOptions": "WishesManagerOptions", "maxWishes": 3}]})") {
    }
    /// The kinds that are active now.
    std::string Kinds() const {
        std::string kinds;
        for (const auto& entry : manager->CharactersList())
            if (entry.currentWish && entry.currentWish->Behaviour->IsActive())
                kinds += entry.currentWish->Behaviour->wishId;
        return kinds;
    }
    /// The next pet stands ready, so there is hardly anything to wait for.
    bool WaitForWish() {
        return RunUntil(10, [this] { return Active() > 0; });
    }
};

}  // namespace

TEST(FirstWishes, ComeInTheirOrderHoweverTheyEnd) {
    using Way = void (*)(NewPlayersWorld&);
    const struct {
        const char* name;
        Way end;
        const char* next;
    } ways[] = {
        {"fulfilled", [](NewPlayersWorld& world) { world.Fulfil(); }, "A"},
        {"withdrawn",
         [](NewPlayersWorld& world) { world.manager->WishIsNotValid(world.FirstActive()->Behaviour, false, true); },
         "C"},
        {"lost",
         [](NewPlayersWorld& world) { world.manager->WishIsNotValid(world.FirstActive()->Behaviour, false, false); },
         "C"},
        {"gone with its pet", [](NewPlayersWorld& world) { Destroy(world.FirstActive()->EntityRef()); }, "C"},
    };
    for (const int pets : {2, 3, 9})
        for (const auto& way : ways) {
            SCOPED_TRACE(std::string(way.name) + ", pets: " + std::to_string(pets));
            NewPlayersWorld world(pets);
            ASSERT_TRUE(world.WaitForWish());
            EXPECT_EQ(world.Kinds(), "C");
            world.Run(60);
            EXPECT_EQ(world.Kinds(), "C") << "all others wait";
            EXPECT_FALSE(GameActionsManager::Allowed(&GameActionsManager::showAds));
            const Ref<WishBehaviour> task = Entity::New("Mother")->Add<WishBehaviour>();
            EXPECT_TRUE(GameActionsManager::Allowed(&GameActionsManager::activateWish, Ref<Object>(task)))
                << "a story goes on meanwhile";
            way.end(world);
            world.Frames(2);
            ASSERT_TRUE(world.WaitForWish());
            EXPECT_EQ(world.Kinds(), way.next);
        }
}

TEST(FirstWishes, LeaveTheGameToItselfAndRememberHowFarTheyWere) {
    {
        NewPlayersWorld world(3);
        ASSERT_TRUE(world.WaitForWish());
        world.Fulfil();
        ASSERT_TRUE(world.WaitForWish());
        EXPECT_EQ(SaveHolder::SaveService()->GetInt("FirstWishesDone", 0), 1);
        world.Fulfil();
        world.Frames(2);
        EXPECT_EQ(world.Find<FirstWishesTutorial>(), nullptr);
        EXPECT_TRUE(GameActionsManager::Allowed(&GameActionsManager::showAds));
        EXPECT_TRUE(GameActionsManager::Allowed(&GameActionsManager::showDeilyRewards));
        EXPECT_EQ(world.manager->Options().maxWishes, 3);
        ASSERT_TRUE(world.RunUntil(120, [&] { return world.Active() > 1; }));
    }
    NewPlayersWorld known(2);
    SaveHolder::SaveService()->SetInt("FirstWishesDone", 7);  // saved by an older version with a longer list
    known.Frames(3);
    EXPECT_EQ(known.Find<FirstWishesTutorial>(), nullptr);
}
