/*
 * Checks the menu that grants some hours without adverts after a number of steps, which are paid
 * with tickets or counted as watched adverts. The first test pays through the button; the others
 * count the steps directly and then move the calendar, in part across a restart, to see how long
 * the hours last. Where a test restarts, it saves first, because the new run knows just what was
 * stored.
 */
#include "game/Adverts/NoAdsAdRewardMenu.h"

#include "engine/ui/Interface.h"
#include "game/Common/StringConstants.h"
#include "game/Saving/SaveHolder.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"
#include "tests/game/RunningGame.h"

using NoAdsAdRewardTest = RunningGame;

TEST_F(NoAdsAdRewardTest, AfterTheLastStepNothingMoreIsPaid) {
    const Ref<UIManager> views = UIManager::Instance();
    const Ref<CurrencyManager> purse = CurrencyManager::Instance();
    purse->AddCurrencyValue(CurrencyType::Ticket, 7);
    const float before = purse->GetCurrencyValue(CurrencyType::Ticket);
    views->Show<NoAdsAdRewardMenu>();
    world->Frames(2);
    const Ref<Button> pay = Interface::Find("watchAdButton")->Get<Button>();
    const int steps = NoAdsAdRewardSystem::Instance()->Needed();
    // Clicks in every frame while the menu is showing, also after the last step has been paid. The
    // limit of 600 frames ends the loop if the menu stays open.
    for (int frame = 0; frame < 600 && views->IsShowing<NoAdsAdRewardMenu>(); ++frame) {  // an impatient player
        pay->Click();
        world->Frames(1);
    }
    EXPECT_FALSE(views->IsShowingSomething());
    EXPECT_TRUE(NoAdsAdRewardSystem::Instance()->NeedActivateNoAds());
    // The balance was noted after the tickets were added, so the difference is what the clicks
    // cost. One payment too many would make it larger than steps.
    EXPECT_EQ(before - purse->GetCurrencyValue(CurrencyType::Ticket), steps);
}

TEST_F(NoAdsAdRewardTest, TheHoursOutliveARestartButNotAClockThatWasTurnedBack) {
    using Corvale::Master::Ads;
    for (int step = 0; step < NoAdsAdRewardSystem::Instance()->Needed(); ++step)
        NoAdsAdRewardSystem::Instance()->IncreaseAdWatchCountWAds();
    world->Run(2);
    SaveHolder::SaveService()->Save(true);
    Calendar::Shift(TimeSpan::Hours(2));
    Start();
    EXPECT_TRUE(Ads::HasAnyNoAdsReason());
    // Six hours less the two that were skipped leave four, or 14400 seconds. The minute of
    // tolerance covers the time that the game itself ran.
    EXPECT_NEAR(NoAdsAdRewardSystem::Instance()->TimeLeft().TotalSeconds(), 4 * 3600, 60);
    world->Run(2);
    SaveHolder::SaveService()->Save(true);
    // The save is just moments old, so two minutes back puts the clock before it. That has to end
    // the hours and also set the count back to zero.
    Calendar::Shift(TimeSpan::Minutes(-2));
    Start();
    EXPECT_FALSE(Ads::HasAnyNoAdsReason());
    EXPECT_EQ(NoAdsAdRewardSystem::Instance()->Count(), 0);
}

TEST_F(NoAdsAdRewardTest, NoTrickWithTheClockPaysMoreThanSixHours) {
    struct Row {
        const char* name;
        double hours;
        const char* finish;
    };
    const Row rows[] = {
        {"set back while the game rests", -100, ""},
        {"set back by less than the hours have run", -0.5, ""},
        {"a finish that is further off than the hours last", 0, "2099-01-01"},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        for (int step = 0; step < NoAdsAdRewardSystem::Instance()->Needed(); ++step)
            NoAdsAdRewardSystem::Instance()->IncreaseAdWatchCountWAds();
        // One hour of the six is used up first. In the second row the clock then goes back by half
        // an hour and still stands half an hour after the start, so a comparison with the start
        // alone would miss it.
        Calendar::Shift(TimeSpan::Hours(1));
        world->Run(2);
        EXPECT_TRUE(Corvale::Master::Ads::HasAnyNoAdsReason());
        Calendar::Shift(TimeSpan::Hours(row.hours));
        // Just the row with a finish restarts, since the altered save has to be read. In the other
        // rows the running game itself must notice the clock.
        if (*row.finish) {
            SaveHolder::SaveService()->SetString(std::string(StringConstants::REALTIME_TIMER_KEY) + "_Finish",
                                                 row.finish);
            SaveHolder::SaveService()->Save(true);
            Start();
        }
        world->Run(2);
        EXPECT_FALSE(Corvale::Master::Ads::HasAnyNoAdsReason());
        // Undoes both shifts, so that the next row starts from the right time: for the first row 1
        // - 100 + 99 = 0.
        Calendar::Shift(TimeSpan::Hours(-1 - row.hours));
    }
}
