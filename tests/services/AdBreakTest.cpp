/*
 * Plays the timers that lead up to an ad break and those that watch for inactivity. In each pair a
 * warning timer runs first and its end starts a countdown, whose end is the moment for an advert.
 * The fixture counts countdown starts as warnings and countdown ends as adverts; it shows none
 * itself.
 */
#include "services/ad-break/AdBreak.h"

#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "tests/services/ServiceWorld.h"

using namespace Corvale::AdBreak;
using Corvale::Master::Ads;
using Corvale::Master::AdType;

namespace {

enum class NoAds { Bought = 1 };

struct AdBreakTest : testing::Test {
    ServiceWorld world;
    AdBreakSettings settings;
    int warnings = 0, adverts = 0;

    void Start() {
        Ads::Initialize(ServiceWorld::WorkingAds());
        settings.autoStart = true;
        // The first number is the length of the warning timer, the second that of the countdown:
        // with 20 and 3 an advert is due after 23 seconds.
        settings.adBreakTimersConfigs = {{"default", 20, 3}, {"late", 50, 3}};
        settings.inactivityTimersConfigs = {{"default", 500, 3}, {"short", 10, 3}};
        AdBreak::Initialize(settings);
        AdBreak::AdBreakTimers().CountdownTimer().OnStart.Add(Callback<>(nullptr, [this] { ++warnings; }));
        AdBreak::AdBreakTimers().CountdownTimer().OnEnd.Add(Callback<>(nullptr, [this] { ++adverts; }));
    }
    float Warning() const { return AdBreak::AdBreakTimers().WarningTimer().TimeLeft(); }
};

}  // namespace

TEST_F(AdBreakTest, TheWarningLeadsToTheCountdownAndEachAdvertStartsAnew) {
    Start();
    Time::SetScale(0);  // the period also runs while the game is paused
    // The warning timer ends at 20, so the countdown is under way at 20.5 and over at 23.5, after
    // the next run.
    world.Run(20.5);
    EXPECT_EQ(warnings, 1);
    EXPECT_EQ(adverts, 0);
    world.Run(3);
    EXPECT_EQ(adverts, 1);
    world.Run(30);
    EXPECT_EQ(warnings, 1) << "the pair rests until an advert was shown";

    Time::SetScale(1);
    ASSERT_TRUE(world.RunUntil(20, [] { return Ads::Provider().IsAdReady(AdType::Rewarded); }));
    Ads::ShowRewarded({}, "");
    ASSERT_TRUE(world.RunUntil(10, [&] { return AdBreak::AdBreakTimers().WarningTimer().IsRunning(); }));
    EXPECT_NEAR(Warning(), 20, 0.1);
}

TEST_F(AdBreakTest, TimeAwayDoesNotCountHoweverOneLeaves) {
    Start();
    Start();  // a second start in the same program must not make time count twice
    world.Run(5);
    Application::SetFocused(false);
    Application::SetPaused(true);  // both happen when the window is hidden
    world.Run(100);
    Application::SetPaused(false);
    Application::SetFocused(true);
    world.Run(5);
    // 20 - 5 - 5 = 10: the 100 seconds away are left out.
    EXPECT_NEAR(Warning(), 10, 0.1);
    EXPECT_EQ(warnings, 0);

    Application::SetPaused(true);  // the store shows its dialog, and the player switches to another window and back
    Application::SetFocused(false);
    // The focus returns while the pause lasts. That must not set the timers going, or the 100
    // seconds would use up the 10 that are left.
    Application::SetFocused(true);
    world.Run(100);
    Application::SetPaused(false);
    EXPECT_NEAR(Warning(), 10, 0.1);
}

TEST_F(AdBreakTest, ATouchKeepsTheInactivityAwayButNotItsCountdown) {
    Start();
    AdBreak::UseInactivityConfig("short");
    world.Run(8);
    // Only 2 of the 10 seconds are left here, and the press brings back all 10.
    Input::Press("Act");
    world.Frames(1);
    Input::Release("Act");
    EXPECT_FLOAT_EQ(AdBreak::InactivityTimers().WarningTimer().TimeLeft(), 10);
    // 10 seconds end the warning timer and 1 goes into the countdown. The 3 after the next press
    // are enough to finish it.
    world.Run(11);
    Input::Press("Act");
    world.Run(3);
    EXPECT_FALSE(AdBreak::InactivityTimers().CountdownTimer().IsRunning()) << "it has run out";
    Input::Reset();
}

TEST_F(AdBreakTest, WhoeverHasNoAdsIsLeftAloneUnlessTheSettingsSayOtherwise) {
    Start();
    world.Run(5);
    Ads::AddNoAdsReasons(NoAds::Bought);
    world.Run(50);
    // 5 seconds ran before the reason was added, and none of the 50 after it: 20 - 5 = 15.
    EXPECT_NEAR(Warning(), 15, 0.1);
    settings.ignoreNoAds = true;
    // 15 seconds left and 3 for the countdown make 18, so 18.5 is just enough. The setting takes
    // effect although it was changed after `Initialize`.
    world.Run(18.5);
    EXPECT_EQ(adverts, 1);
    EXPECT_TRUE(AdBreak::AdBreakTimers().WarningTimer().IsRunning()) << "nobody shows an advert that would restart it";
}

TEST_F(AdBreakTest, AMissingDefaultConfigDoesNotStopTheGame) {
    Ads::Initialize(ServiceWorld::WorkingAds());
    settings.autoStart = true;
    AdBreak::Initialize(settings);
    EXPECT_TRUE(AdBreak::IsInitialized());
    EXPECT_TRUE(world.Logged("they stay idle"));
    world.Run(1);
    EXPECT_FALSE(AdBreak::AdBreakTimers().WarningTimer().IsRunning());
}
