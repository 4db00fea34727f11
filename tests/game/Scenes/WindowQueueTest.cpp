#include "game/Scenes/WindowQueue.h"

#include "game/Actions/GameActionsManager.h"
#include "tests/game/RunningGame.h"

TEST(WindowQueue, TheFirstInTheListThatIsDueComesFirst) {
    bool isRoomDue = false;
    const PlaceInQueue gift(SelfOpening::GiftOfTheDay), club(SelfOpening::ClubInvitation);
    {
        const PlaceInQueue room(SelfOpening::NewRoom, [&] { return isRoomDue; });
        EXPECT_TRUE(gift.IsFirst()) << "it does not wait for a room that is still locked";
        EXPECT_FALSE(room.IsFirst() || club.IsFirst());
        isRoomDue = true;
        EXPECT_TRUE(room.IsFirst());
        EXPECT_FALSE(gift.IsFirst());
    }
    EXPECT_TRUE(gift.IsFirst()) << "the room's window has opened";
}

using WindowQueueInPlay = RunningGame;

TEST_F(WindowQueueInPlay, NothingInterruptsAPlayerWhoIsBusy) {
    const GameActionsManager& actions = *GameActionsManager::Instance();
    struct Row {
        const char* name;
        Ref<GameAction> forbidden;
        bool mayFriendCome, mayOfferCome;
    };
    const Row rows[] = {
        {"walks about", nullptr, true, true},
        {"massages a pet", actions.playerMovement, false, false},
        {"rides on Clover", actions.takeItem, true, false},
        {"learns what the first wishes are", actions.showAds, true, false},
    };
    for (const Row& row : rows) {
        GameAction::Forbid({row.forbidden}, "test", true);
        EXPECT_EQ(PlaceInQueue(SelfOpening::NewFriend).MayOpen(), row.mayFriendCome) << row.name;
        EXPECT_EQ(PlaceInQueue(SelfOpening::Offer).MayOpen(), row.mayOfferCome) << row.name;
        GameAction::Forbid({row.forbidden}, "test", false);
    }
}
