/*
 * Plays adverts from the request to the closing on a test ad service whose mood decides whether it
 * works, fails, has no advert or stays silent. The fixture collects the answers to the caller and
 * the notices to the listeners in one string, `heard`, so their order is checked too. Time passes
 * only through `world`, and the tests stop it just before and just after a limit to pin that limit
 * down. The last test checks only how placement names are changed and changed back.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/platform/AppInfo.h"
#include "engine/platform/Web.h"
#include "services/master/ads/AppLovinAds.h"
#include "services/master/ads/LocalAd.h"
#include "tests/services/ServiceWorld.h"

using namespace Corvale::Master;

namespace {

struct MediationTest : testing::Test {
    ServiceWorld world;
    std::string heard;
    Callback<bool> hear{nullptr, [this](bool shown) { heard += shown ? "yes " : "no "; }};

    // A failed `ASSERT_TRUE` leaves only this function, not the test that called it. The checks
    // after `Start` would then still run, without a loaded advert.
    void Start() {
        Ads::Initialize(ServiceWorld::WorkingAds());
        const auto note = [this](const std::string& placement) { heard += "completed:" + placement + " "; };
        Ads::AddCompletedCallback(AdTypes::All, Callback<const std::string&>(nullptr, note));
        ASSERT_TRUE(world.RunUntil(20, [] { return Ads::Provider().IsAdReady(AdType::Rewarded); }));
    }
};

}  // namespace

TEST_F(MediationTest, ARewardedAdPaysWhenItIsWatchedToItsEnd) {
    Start();
    Ads::ShowRewarded(hear, "rew_guitar");
    // The reward is due between 7.5 and 8.5: nothing is heard at the first moment, and both
    // answers are there at the second.
    world.Run(7.5);
    EXPECT_EQ(heard, "");
    world.Run(1);
    EXPECT_EQ(heard, "yes completed:rew_guitar ") << "the version of the placement stays outside";
    EXPECT_TRUE(AdService::Close());
    EXPECT_TRUE(world.RunUntil(5, [] { return Ads::IsAdReady(AdType::Rewarded); })) << "the next one is loaded";
}

TEST_F(MediationTest, AConsentGivenBeforeTheServiceIsThereReachesIt) {
    Ads::Initialize(ServiceWorld::WorkingAds());
    // No time has passed since `Initialize`, so the refusal has to be kept until the service is
    // ready. The later consent is passed on at once, without a frame in between.
    Ads::SetConsent(false);
    ASSERT_TRUE(world.RunUntil(20, [] { return Ads::Provider().IsAdReady(AdType::Rewarded); }));
    EXPECT_FALSE(AdService::HasConsent());
    Ads::SetConsent(true);
    EXPECT_TRUE(AdService::HasConsent());
}

TEST_F(MediationTest, ARewardedAdClosedEarlyAnswersNothing) {
    Start();
    Ads::ShowRewarded(hear, "rew_guitar");
    world.Run(3);
    EXPECT_TRUE(AdService::Close());
    // The wait goes well past the 8.5 at which a watched advert has paid, so a late answer would
    // be noticed.
    world.Run(10);
    EXPECT_EQ(heard, "");
}

TEST_F(MediationTest, TheRewardIsAnnouncedOnceTheAdvertIsGone) {
    Start();
    // Here the game is paused while an advert covers it. That is why 12 pass without an answer,
    // although the first test hears one before it closes the advert.
    AdService::OnFullScreen().Add(Callback<bool>(nullptr, [](bool covered) { Application::SetPaused(covered); }));
    Ads::ShowRewarded(hear, "rew_guitar");
    world.Run(12);
    EXPECT_EQ(heard, "") << "listeners let the game go on, which nobody could see yet";
    EXPECT_TRUE(AdService::Close());
    world.Frames(2);
    EXPECT_EQ(heard, "yes completed:rew_guitar ");
}

TEST_F(MediationTest, AFailedDisplayAnswersNoAndTellsTheListeners) {
    Start();
    std::string error;
    Ads::AddErrorCallback(AdTypes::All,
                          Callback<const std::string&, const std::string&>(
                              nullptr, [&](const std::string& placement, const std::string&) { error = placement; }));
    // The mood changes only after `Start` has loaded an advert, so it is the display that fails
    // and not the loading.
    AdService::SetMood(AdService::Mood::Fails);
    Ads::ShowRewarded(hear, "rew_guitar");
    world.Frames(3);
    EXPECT_EQ(heard, "no ");
    EXPECT_EQ(error, "rew_guitar");
}

TEST_F(MediationTest, ASilentServiceDoesNotKeepThePlayerOut) {
    AdService::SetMood(AdService::Mood::Offline);
    Time::SetScale(0);  // as the game does until the provider is there
    Ads::Initialize(ServiceWorld::WorkingAds());
    // The limit lies between 4.9 and 5.1. It has to be counted in real time, because a scale of 0
    // would stop a scaled timer for good.
    world.Run(4.9);
    EXPECT_FALSE(Ads::Provider().IsInitialized());
    world.Run(0.2);
    EXPECT_TRUE(Ads::Provider().IsInitialized());
    EXPECT_FALSE(Ads::IsAdReady(AdType::Rewarded));

    AdService::SetMood(AdService::Mood::Works);  // a late answer brings the adverts
    Time::SetScale(1);
    EXPECT_TRUE(world.RunUntil(20, [] { return Ads::Provider().IsAdReady(AdType::Rewarded); }));
}

TEST_F(MediationTest, AdvertsComeBackWhileAWindowStopsTheGame) {
    AdService::SetMood(AdService::Mood::NoFill);
    Ads::Initialize(ServiceWorld::WorkingAds());
    world.Run(5);
    // The next attempt to load must not depend on scaled time either, or no advert would come
    // while the window is open.
    Time::SetScale(0);
    AdService::SetMood(AdService::Mood::Works);
    EXPECT_TRUE(world.RunUntil(30, [] { return Ads::IsAdReady(AdType::Rewarded); }));
    Time::SetScale(1);
}

TEST_F(MediationTest, TheBannerShowsByItselfAndGoesWithAReasonAgainstAds) {
    Start();
    int paid = 0;
    Ads::AddRevenueCallback(AdType::Banner,
                            Callback<const AdRevenueData&>(nullptr, [&](const AdRevenueData&) { ++paid; }));
    std::string banner;
    Ads::OnBannerState().Add(Callback<bool>(nullptr, [&](bool shown) { banner += shown ? "+" : "-"; }));
    ASSERT_TRUE(world.RunUntil(20, [] { return AdService::IsBannerShown(); }));
    // The banner is visible already. The call repeats the notice to the state listeners, which
    // gives the second "+", but it earns no second revenue.
    Ads::ShowBanner();
    world.Frames(3);
    EXPECT_EQ(paid, 1) << "it was there already";
    // The reason is an enum of this test, so `AddNoAdsReasons` does not depend on one particular
    // enum type.
    enum class Reason { Bought = 2 };
    Ads::AddNoAdsReasons(Reason::Bought);
    world.Frames(2);
    EXPECT_FALSE(AdService::IsBannerShown());
    EXPECT_EQ(banner, "++-");
}

TEST_F(MediationTest, OfflineTheHouseAdStandsInAndLeavesTheGameAsItWas) {
    AdService::SetMood(AdService::Mood::Offline);
    Web::PretendReachable(false);
    Ads::Initialize(ServiceWorld::WorkingAds());
    world.Run(1);
    // A volume other than 1 shows whether the saved value comes back and not just a default.
    Audio::SetGlobalVolume(0.7f);
    Ads::ShowInterstitialWithoutCooldown(hear, "one");
    // The second request must not save the muted state as the normal one.
    Ads::ShowInterstitialWithoutCooldown(hear, "two");
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_EQ(Audio::GlobalVolume(), 0);

    const Ref<LocalAd> screen = Scenes::Find<LocalAd>();
    ASSERT_TRUE(screen);
    // The close button appears between 5.9 and 6.1. The time scale is 0 meanwhile, so this wait
    // runs on unscaled time.
    world.Run(5.9);
    EXPECT_FALSE(screen->closeAdButton->GetEntity().Active());
    world.Run(0.2);
    ASSERT_TRUE(screen->closeAdButton->GetEntity().Active());
    screen->closeAdButton->Click();
    // Both requests share one screen, and a single click answers both.
    EXPECT_EQ(heard, "yes yes ");
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FLOAT_EQ(Audio::GlobalVolume(), 0.7f);
    Audio::SetGlobalVolume(1);

    std::string shown;
    // The fourth advert is the first again, so the index wraps round after three.
    for (int i = 0; i < 4; ++i) {
        LocalAd::Show();
        shown += screen->ads[size_t(screen->index)].marketGameName + " ";
    }
    EXPECT_EQ(shown, "Hamster Post Pond Patrol Hen House Hamster Post ") << "never the game that is running";
}

TEST(Placements, CarryTheVersionOutsideOnly) {
    const std::string before = AppInfo::Version();
    AppInfo::Identify(AppInfo::ProductName(), AppInfo::Identifier(), "2.0.1.7");
    const AppLovinAds ads;
    EXPECT_EQ(ads.GetPlacementForAd("inter_exit"), "inter_exit_2.0.1.7");
    EXPECT_EQ(ads.GetPlacementForCallback("inter_exit_2.0.1.7"), "inter_exit");
    EXPECT_EQ(ads.GetPlacementForCallback("inter_exit_2.0.1"), "inter_exit_2.0.1");
    EXPECT_EQ(ads.GetPlacementForAd(""), "");
    AppInfo::Identify(AppInfo::ProductName(), AppInfo::Identifier(), before);
}
