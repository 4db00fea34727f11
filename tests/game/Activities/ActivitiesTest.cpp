/*
 * Plays through the activities of the house: earning on the tablet, unlocking and ending a
 * rewarded activity, and the boombox, cleaner and train. The first tests work on bare objects or
 * small scenes with a fake shop, so that the moment of payment is in the test's hands. The later
 * ones use the running game and move its time on by frames, seconds or time in the background,
 * then look at what the player would see or hear. Unlocks are written to the saved state before an
 * activity is applied, where buying is not the point.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Activities/ActivityShop.h"
#include "game/Activities/BoomBox.h"
#include "game/Activities/PetTab.h"
#include "game/Activities/PetTabMenu.h"
#include "game/Activities/RewardActivity.h"
#include "game/Activities/RoboCleaner.h"
#include "game/Activities/TabletWork.h"
#include "game/Activities/Train.h"
#include "game/Care/PetBed.h"
#include "game/Common/StringConstants.h"
#include "game/Pets/PetsManager.h"
#include "game/Saving/Saved.h"
#include "game/Sound/SecondaryMusic.h"
#include "game/Views/UIManager.h"
#include "tests/game/GameWorld.h"
#include "tests/game/Hands/PawsWorld.h"
#include "tests/game/RunningGame.h"

TEST(TabletWork, EarnsWhileAwayUpToItsLimit) {
    struct Row {
        const char* name;
        float perHour;
        int savedHearts;
        double hoursAway;
        int hearts;
    };
    // The limit is 7200 seconds, so 30 an hour fill up at 60 hearts: three hours would give 90 and
    // are cut to 60, while 24 saved and one hour give 54. Saved values outside 0 to 60 are pulled
    // back to the nearer end.
    const Row rows[] = {
        {"half an hour", 30, 0, 0.5, 15},
        {"full after two hours", 30, 0, 3, 60},
        {"goes on from what was saved", 30, 24, 1, 54},
        {"a clock set back takes nothing", 30, 24, -5, 24},
        {"damaged: more than fits", 30, 5000, 0, 60},
        {"damaged: fewer than none", 30, -7, 0, 0},
        {"a tablet that earns nothing", 0, 12, 1, 0},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        TabletWork work(row.perHour, 7200);
        work.Restore(row.savedHearts);
        work.AddAway(TimeSpan::Hours(row.hoursAway));
        EXPECT_EQ(work.Hearts(), row.hearts);
    }
}

TEST(TabletWork, KeepsWholeHeartsOverManyRestarts) {
    TabletWork work(30, 7200);
    // 0.7 hours at 30 an hour are about 21 hearts. If turning hearts into time and back came out a
    // hair too short, rounding down would cost a heart at each restart.
    work.AddAway(TimeSpan::Hours(0.7));
    for (int restart = 0; restart < 50; ++restart) {
        const int saved = work.Hearts();
        work.Restore(saved);
        ASSERT_EQ(work.Hearts(), saved);
    }
}

namespace {

/// A shop whose window stays open until the test pays.
class TestShop final : public Component, public IActivityShop {
public:
    // Takes the place of the shop, so that requests to unlock arrive here.
    void OnCreated() override { instance = this; }
    bool ShowUnlockWindow(const std::string& viewId, Callback<bool> onWatched) override {
        shown = viewId;
        // Kept and not called, so the test chooses when the window is answered, and how often.
        pay = onWatched;
        return true;
    }
    // Tickets are refused, so unlocking has to go through the window.
    bool TrySpendTickets(int, const std::string&) override { return false; }
    std::string shown;
    Callback<bool> pay;
};
class TestActivity final : public RewardActivity {
public:
    int uses = 0, endedByPlayer = 0;

protected:
    void OnActivate(Ref<Item>, Ref<IItemHolder>) override { ++uses; }
    // Counts the endings that come from the player, which tells a dance broken off from one still
    // running.
    void Brake() override {
        ++endedByPlayer;
        Done();
    }
};

}  // namespace
REGISTER(TestShop)
REGISTER(TestActivity, RewardActivity)

TEST(RewardActivity, IsPaidOnceAndThenUsedForGood) {
    // Swing and Twin share one activityName, and the unlock belongs to that name, not to the
    // entity.
    const char* scene = R"({"entities": [{"name": "Shop", "components": [{"type": "TestShop"}]},
        {"name": "Swing", "components": [{"type": "TestActivity", "activityName": "Swing"}]},
        {"name": "Twin", "components": [{"type": "TestActivity", "activityName": "Swing"}]}]})";
    GameWorld world(scene);
    world.Frames(2);
    const Ref<TestActivity> swing = world.Find<TestActivity>("Swing");
    const Ref<TestShop> shop = world.Find<TestShop>();
    swing->Apply(nullptr, nullptr);
    EXPECT_EQ(shop->shown, "Swing");
    // An advert that was not watched to the end must neither unlock nor start anything.
    shop->pay(false);
    EXPECT_EQ(swing->uses, 0);
    shop->pay(true);
    // A second answer from the same window must not start a second use.
    shop->pay(true);
    EXPECT_EQ(swing->uses, 1) << "the use that was asked for follows once";

    // Emptied so that a window opened by either of the next two calls would show.
    shop->shown.clear();
    swing->Apply(nullptr, nullptr);
    world.Find<TestActivity>("Twin")->Apply(nullptr, nullptr);
    EXPECT_EQ(shop->shown, "") << "also another one of that name is unlocked";
    EXPECT_EQ(swing->uses, 2);
    EXPECT_EQ(world.Find<TestActivity>("Twin")->uses, 1);
}

TEST(RewardActivity, IsNotEndedByWhatThePlayerPushedTheLastTime) {
    PawsWorld world;
    // Marks the dance as unlocked, so Apply starts it without a shop.
    Saved<int>(StringConstants::ACTIVITY_ACTIVE + std::string("Dance")).Set(1);
    const Ref<TestActivity> dance = Entity::New("Dance")->Add<TestActivity>();
    dance->activityName = "Dance";
    dance->brakeOnMovement = true;
    world.Frames(2);
    dance->Apply(nullptr, nullptr);
    Input::SetStick("Movement", {0, 1}, InputSource::Pad);
    // The stick must be pushed for a second: 0.8 is too short, and 0.8 + 0.4 = 1.2 is enough.
    world.Run(0.8f);
    EXPECT_EQ(dance->endedByPlayer, 0);
    world.Run(0.4f);
    EXPECT_EQ(dance->endedByPlayer, 1);
    dance->Apply(nullptr, nullptr);
    // Had the earlier 1.2 seconds been carried over, this dance would have ended at once.
    world.Run(0.8f);
    EXPECT_EQ(dance->endedByPlayer, 1) << "the stick is still pushed, but not yet for a second of this dance";
}

TEST(BoomBox, GivesTheGamesMusicBackWhateverRangMeanwhile) {
    GameWorld world(R"({"entities": [{"name": "Sounds", "components": [{"type": "SoundManager"}]},
        {"name": "Boombox", "components": [{"type": "BoomBox", "song": "music_boombox"}]}]})");
    const Ref<SoundManager> sounds = SoundManager::Instance();
    sounds->PlayGameplayMusic();
    const auto volume = [&] { return sounds->GetMusicAudio()->Volume(); };
    // Its address is the key under which the music is made quiet and given back; the value plays
    // no part.
    const int telephone = 0;
    sounds->QuietMusic(&telephone, 0.3f, 0);
    world.Find<BoomBox>()->Apply(nullptr, nullptr);
    world.Run(3);
    // Far below the 0.3 asked for by the telephone, so the quietest request wins.
    EXPECT_LT(volume(), 0.01f);
    SoundManager::ReturnMusic(&telephone);  // the telephone was answered
    EXPECT_LT(volume(), 0.01f) << "the boombox still plays";
    SecondaryMusic guitar;
    guitar.Begin(0.5f, 0);
    // The temporary dies at the end of this statement, while guitar lives on, so the ending of one
    // must not cancel the other.
    SecondaryMusic().Begin(0.5f, 0);  // a pet raps at the same time and ends first
    EXPECT_TRUE(sounds->HasSecondaryMusic()) << "the telephone would ring into the song";
    // Long enough for the boombox song to end, which leaves the guitar's 0.5 as the one request.
    world.Run(12);
    EXPECT_EQ(volume(), 0.5f) << "the boombox is over, but not the guitar";
    guitar.End();
    EXPECT_EQ(volume(), 1);
}

TEST_F(RunningGame, TheRobotCleanerSucksUpTheCrumbsInTheBedsOnItsWay) {
    // Stored before Start, so the game comes up with the cleaner already unlocked.
    UnlockOffer::Remember("RoboCleanerActive");
    Start();
    const Ref<PetBed> beds[] = {Scenes::FindEntity("bed-sun")->Get<PetBed>(),
                                Scenes::FindEntity("bed-door")->Get<PetBed>()};
    // The beds must start dirty, or the wait below would succeed without any cleaning.
    for (const Ref<PetBed>& bed : beds) ASSERT_FALSE(bed->IsClean());
    Scenes::Find<RoboCleaner>()->Apply(nullptr, nullptr);
    EXPECT_TRUE(world->RunUntil(40, [&] {
        if (const Ref<View> greeting = UIManager::Instance()->CurrentView())
            UIManager::Instance()->Hide(greeting);  // because the window pauses the game
        return beds[0]->IsClean() && beds[1]->IsClean();
    }));
}

TEST_F(RunningGame, TheTabletAsksNoAdvertForNothing) {
    // Nothing has been earned yet, so none of the three ways to collect may be open.
    UIManager::Instance()->Show<PetTabMenu>(true);
    world->Frames(3);
    for (const char* button : {"btnClaim", "btnGetAd", "btnGetTicket"})
        EXPECT_FALSE(Scenes::FindEntity("PetTabMenu")->FindDeep(button)->Get<Button>()->interactable) << button;
}

TEST_F(RunningGame, TheTabletEarnsWhileTheGameIsHiddenAndKeepsItsTimeOnTheWayToThePark) {
    const Ref<PetTab> tablet = Scenes::FindEntity("tablet")->Get<PetTab>();
    Entity& thing = tablet->GetEntity();
    // The hourly rate turned round: 30 hearts an hour would make 2 minutes a heart.
    const float minutesPerHeart = 60.0f / float(tablet->accumulationSpeedData->val);
    const auto pass = [&](float hearts) { Time::PassInBackground(60 * double(hearts * minutesPerHeart)); };
    thing.SetActive(true);
    tablet->Apply(PetsManager::Instance()->ActivePets().front()->Get<Item>(), nullptr);
    // Slightly more than four, so that rounding cannot leave it at three.
    pass(4.01f);
    world->Frames(2);
    EXPECT_EQ(tablet->reward(), 4);
    pass(0.6f);
    world->Frames(2);
    thing.SetActive(false);  // as when the house is unloaded
    // 4.01 + 0.6 + 0.6 = 5.21 hearts. Without the fraction from before or the time spent switched
    // off, the tablet would still show four.
    pass(0.6f);
    thing.SetActive(true);
    EXPECT_EQ(tablet->reward(), 5);
    tablet->Drop();
    // After Drop the count starts from nothing: 2.9 hearts of time go in, and two hearts of time
    // are left after switching off and on.
    tablet->AddSec(2.9f * 60 * minutesPerHeart);
    world->Frames(2);
    thing.SetActive(false);
    thing.SetActive(true);
    EXPECT_NEAR(tablet->WorkingTime(), 2 * 60 * minutesPerHeart, 1) << "only whole hearts are kept";
}

TEST_F(RunningGame, APetThatRidesTheTrainAloneHoldsNobody) {
    const Ref<Train> train = Scenes::Find<Train>();
    // Tells whether the player was held one second into the ride, and checks that movement is free
    // again once the train can be used anew.
    const auto ride = [&](Ref<Item> passenger) {
        train->Apply(passenger, nullptr);
        world->Run(1);
        const bool isHeld = !GameActionsManager::Allowed(&GameActionsManager::playerMovement);
        EXPECT_TRUE(world->RunUntil(40, [&] { return train->Active(); }));
        EXPECT_TRUE(GameActionsManager::Allowed(&GameActionsManager::playerMovement));
        return isHeld;
    };
    Saved<int>(StringConstants::ACTIVITY_ACTIVE + train->activityName).Set(1);
    // Without a passenger the player is the one who rides, and so is held.
    EXPECT_TRUE(ride(nullptr));
    EXPECT_FALSE(ride(PetsManager::Instance()->ActivePets().front()->Get<Item>()));
}

TEST_F(RunningGame, TheTrainSetsOffBeforeItRattlesAndBrakesBeforeItStands) {
    const Ref<Train> train = Scenes::Find<Train>();
    Saved<int>(StringConstants::ACTIVITY_ACTIVE + train->activityName).Set(1);
    const auto isHeard = [](const char* name) {
        // A sound may have no clip, so that is tested before its name is read.
        return std::ranges::any_of(Audio::Playing(),
                                   [&](const Playback* sound) { return sound->Clip() && sound->Clip()->name == name; });
    };
    train->Apply(nullptr, nullptr);
    world->Run(1);
    EXPECT_TRUE(isHeard("train_start"));
    EXPECT_FALSE(isHeard("train_loop")) << "both at once";
    EXPECT_TRUE(world->RunUntil(10, [&] { return isHeard("train_loop"); }));
    // Also stops waiting when the ride is over, so a missing brake sound fails at the next check
    // and not after 40 seconds.
    EXPECT_TRUE(world->RunUntil(40, [&] { return isHeard("train_stop") || train->Active(); }));
    EXPECT_TRUE(isHeard("train_stop"));
    EXPECT_FALSE(isHeard("train_loop"));
}
