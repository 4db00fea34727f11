/*
 * Follows a request for a rewarded advert through its possible ends: shown at once, shown after a
 * short wait, given up, or closed by the player. The callback writes its answers into one string,
 * so a missing, doubled or wrong answer shows up in the comparison.
 */
#include "game/Adverts/RewardAds.h"

#include "engine/platform/Preferences.h"
#include "engine/ui/Interface.h"
#include "game/Saving/SaveHolder.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"
#include "tests/game/RunningGame.h"

using Corvale::Master::Ads;
using Corvale::Master::AdType;

using RewardAdsTest = RunningGame;

TEST_F(RewardAdsTest, WaitsAMomentForAnAdvertThatIsStillLoading) {
    std::string heard;
    const Callback<bool> hear(nullptr, [&](bool rewarded) {
        heard += rewarded ? "reward " : "none ";
        // This sets the value without saving it. The later look into Preferences therefore proves
        // that the save after the reward is made by the code under test.
        SaveHolder::SaveService()->SetString("heard", heard);
    });
    const auto isWaiting = [] { return bool(Interface::Find("AdLoadingMenu")); };
    const auto watch = [&] {
        ASSERT_TRUE(world->RunUntil(2, [] { return AdService::CurrentScreen() != nullptr; }));
        // The advert stays open for nine seconds before it is closed, as the reward is expected
        // both times.
        world->Run(9);
        AdService::Close();
        world->Frames(2);
    };
    ASSERT_TRUE(world->RunUntil(10, [] { return Ads::IsAdReady(AdType::Rewarded); }));
    RewardAds::ShowRewardedWithWindow(hear, "try");
    EXPECT_FALSE(isWaiting());
    watch();
    RewardAds::ShowRewardedWithWindow(hear, "try");  // the next one is still loading
    world->Frames(2);
    EXPECT_TRUE(isWaiting());
    watch();
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(heard, "reward reward ");
    EXPECT_EQ(Preferences::GetString("heard"), heard) << "saved at once: the game may be killed now";

    heard.clear();
    AdService::SetMood(AdService::Mood::NoFill);
    world->Run(1);
    RewardAds::ShowRewardedWithWindow(hear, "try");
    world->Run(1);
    RewardAds::Instance()->ForceCloseWindow();
    world->Run(2);
    // Two seconds after the window was closed there is still no answer, so closing has to cancel
    // the request and not just hide the window.
    EXPECT_EQ(heard, "") << "whoever closes the window wants no answer";
    RewardAds::ShowRewardedWithWindow(hear, "try");
    // Left alone, the same request must give up within 2.5 seconds, answer with false and take its
    // window away.
    world->Run(2.5);
    EXPECT_EQ(heard, "none ");
    EXPECT_FALSE(UIManager::Instance()->IsShowingSomething());
}
