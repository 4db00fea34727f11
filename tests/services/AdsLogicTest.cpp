/*
 * Checks when an advert may be shown, what the caller is told and how long the next interstitial
 * must wait. The logic works on the `AdsState` passed to it, so the tests set the clock and the
 * flags directly instead of waiting. A provider that answers at once records in `shown` what it
 * was asked to show, while `hear` collects the answers in `answer`. Comparing the two texts brings
 * out the cases in which the caller hears yes although nothing was shown.
 */
#include "services/master/ads/AdsLogic.h"

#include <gtest/gtest.h>

#include "engine/platform/Preferences.h"

using namespace Corvale::Master;

namespace {

/// Shows every advert that is ready. It ends at once, as if the player had watched all of it.
struct InstantProvider final : IAdsProvider {
    int ready = 0;  // `AdType` flags
    bool houseAd = true;
    std::string shown;

    bool IsInitialized() const override { return true; }
    void Initialize(const AdsSettings&) override {}
    void LoadAd(AdType, Callback<>) override {}
    // Each kind of advert is a bit of its own, so several can be ready together.
    bool IsAdReady(AdType type) const override { return (ready & int(type)) != 0; }
    Vec4 GetBannerRect(float, float, float, float) const override { return Vec4(0); }
    void ShowBanner(const std::string&) override { shown += "banner "; }
    void HideBanner() override { shown += "-banner "; }
    // The name is recorded before the callback runs, so `shown` is up to date for whatever the
    // callback sets off. The same order holds for the other kinds.
    void ShowAppOpen(Callback<> callback, const std::string&) override { shown += "appopen ", callback(); }
    void ShowInterstitial(Callback<bool> callback, const std::string&) override { shown += "inter ", callback(true); }
    void ShowRewarded(Callback<bool> callback, const std::string&) override { shown += "reward ", callback(true); }
    void ShowLocalAd(Callback<bool> callback, const std::string&) override {
        if (houseAd) shown += "house ";
        callback(houseAd);
    }
    void SetAgeRestriction(bool) override {}
    void PumpCallbacks() override {}
};

struct AdsLogicTest : testing::Test {
    AdsSettings settings;
    InstantProvider provider;
    AdsState state;
    Corvale::PrefsSave save;
    std::string answer;
    // Appends instead of replacing, so a request that was answered twice would show up as well.
    Callback<bool> hear{nullptr, [this](bool shown) { answer += shown ? "yes" : "no"; }};

    void SetUp() override {
        Preferences::Open("");
        // Built from `save`, which a test can use again to play the next start of the game.
        state = AdsLogic::InitializeState(settings, provider, save, 0, true);
    }
};

}  // namespace

TEST_F(AdsLogicTest, EachWayOfAskingLeavesItsOwnCooldown) {
    enum Ask { Inter, Reward, RewardWithFallback };
    // These are the bits that `IsAdReady` compares with `AdType`, so they must agree with its
    // values.
    enum { InterReady = 2, RewardReady = 4 };
    struct Row {
        const char* name;
        Ask ask;
        int ready;
        bool online, skip, noAds, fallbackMode;
        const char* shown;
        const char* answer;
        float cooldown;  // seconds left afterwards; it was 10 before
    };
    // The cooldown ends in three ways: 60 after an interstitial or what passes for one, 45 after a
    // reward, and 10 where it was left alone. The last row stands out, as the fallback sets 45
    // although nothing was shown and the answer is no.
    const Row rows[] = {
        {"an interstitial", Inter, InterReady, true, false, false, false, "inter ", "yes", 60},
        {"nothing loaded", Inter, 0, true, false, false, false, "", "no", 10},
        {"offline the house ad stands in", Inter, 0, false, false, false, false, "house ", "yes", 60},
        {"who has no ads is never kept waiting", Inter, InterReady, true, false, true, false, "", "yes", 60},
        {"skip mode", Inter, InterReady, true, true, false, false, "", "yes", 60},
        {"a reward makes the interstitial wait", Reward, RewardReady, true, false, false, false, "reward ", "yes", 45},
        {"no reward to be had", Reward, InterReady, true, false, false, false, "", "no", 10},
        {"rewards are shown without ads too", Reward, RewardReady, true, false, true, false, "reward ", "yes", 45},
        {"skipped rewards leave the cooldown alone", Reward, 0, true, true, false, false, "", "yes", 10},
        {"an interstitial stands in", RewardWithFallback, InterReady, true, false, false, false, "inter ", "yes", 45},
        {"in fallback mode it always may", Reward, InterReady, true, false, false, true, "inter ", "yes", 45},
        {"a fallback with nothing still restarts it", RewardWithFallback, 0, true, false, false, false, "", "no", 45},
    };
    settings.InterCooldownAfterReward = 45;
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        // A new state for each row, so that no flag or cooldown carries over from the one before.
        state = AdsState();
        state.Time = 100;
        // An interstitial at 50 with a cooldown of 60 allows the next at 110, so at 100 there are
        // 10 seconds left.
        state.LastInterstitialTime = 50;
        state.InterstitialCooldown = 60;
        state.InternetReachable = row.online;
        state.SkipModeActive = row.skip;
        state.NoAdsReasons = row.noAds ? 4 : 0;
        state.AllRewardsFallback = row.fallbackMode;
        provider.ready = row.ready;
        provider.shown.clear();
        answer.clear();
        // 10 seconds of cooldown are still left in every row, so the rows for interstitials use
        // the call that does not wait for them.
        if (row.ask == Inter) AdsLogic::ShowInterstitialWithoutCooldown(settings, state, provider, hear, "");
        if (row.ask == Reward) AdsLogic::ShowRewarded(settings, state, provider, hear, "");
        if (row.ask == RewardWithFallback) AdsLogic::ShowRewardedWithFallback(settings, state, provider, hear, "");
        EXPECT_EQ(provider.shown, row.shown);
        EXPECT_EQ(answer, row.answer);
        EXPECT_FLOAT_EQ(AdsLogic::GetInterstitialCooldownRemainder(state), row.cooldown);
    }
}

TEST_F(AdsLogicTest, TheFirstInterstitialEverWaitsLonger) {
    provider.ready = int(AdType::Interstitial);
    // Just short of the 90 seconds that the first one takes. The request is turned down, and the
    // caller still gets an answer.
    state.Time = 89.9f;
    EXPECT_FALSE(AdsLogic::IsAdReady(state, settings, provider, AdType::Interstitial));
    AdsLogic::ShowInterstitial(settings, state, provider, hear, "");
    state.Time = 90;
    AdsLogic::ShowInterstitial(settings, state, provider, hear, "");
    EXPECT_EQ(answer, "noyes");

    // The first interstitial has been shown by now, so a start from the same save waits 60 seconds
    // and not 90.
    const AdsState nextStart = AdsLogic::InitializeState(settings, provider, save, 0, true);
    EXPECT_FLOAT_EQ(AdsLogic::GetInterstitialCooldownRemainder(nextStart), 60);
}

TEST_F(AdsLogicTest, AnAppOpenAdComesOnlyAfterARealAbsence) {
    struct Row {
        const char* name;
        float away;
        bool skipNext, pausedByAdvert;
        const char* shown;
    };
    const Row rows[] = {
        {"exactly three minutes", 180, false, false, ""},
        {"longer", 181, false, false, "appopen "},
        {"back from a purchase", 181, true, false, ""},
        {"back from an advert", 181, false, true, ""},
    };
    settings.AppOpenAdsActive = true;
    provider.ready = int(AdType::AppOpen);
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        provider.shown.clear();
        // `state` lasts through the whole loop, so both flags are set anew for each row.
        state.SkipNextAppOpen = row.skipNext;
        state.PausedByAppOpenOrReward = row.pausedByAdvert;
        // The absence is the difference between the two times: 1180 - 1000 = 180 is not enough
        // yet, 1181 - 1000 = 181 is.
        AdsLogic::OnPause(settings, state, provider, true, 1000);
        AdsLogic::OnPause(settings, state, provider, false, 1000 + row.away);
        EXPECT_EQ(provider.shown, row.shown);
        // The skip is good for one return only, so it must be gone after each row.
        EXPECT_FALSE(state.SkipNextAppOpen);
    }
}

TEST_F(AdsLogicTest, TheBannerReturnsWithTheLastReasonAgainstAds) {
    provider.ready = int(AdType::Banner);
    // Sets two separate reasons, 1 and 4, and hides the banner at once.
    AdsLogic::AddNoAdsReasons(state, 1 | 4, provider);
    // Nothing is shown while a reason stands, but the request is remembered.
    AdsLogic::ShowBanner(settings, state, provider, "");
    // Reason 4 is still there, so the banner stays away until that one goes too.
    AdsLogic::RemoveNoAdsReasons(state, 1, settings, provider);
    EXPECT_EQ(provider.shown, "-banner ");
    AdsLogic::RemoveNoAdsReasons(state, 4, settings, provider);
    EXPECT_EQ(provider.shown, "-banner banner ");
}
