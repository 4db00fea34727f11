/*
 * Runs ad breaks in a running game and checks when an interstitial interrupts the player, what
 * delays it and what takes its place. SetUp waits until an advert is loaded, so that an advert
 * that stays away has been held back and is not just missing. The tests start a countdown or raise
 * a game event, let world time pass and then look at two signs: the countdown element of the
 * interface and the current screen of AdService. WatchAdvert closes an advert and loads the next
 * one, so that a test can go on with a second break.
 */
#include "game/Adverts/InterstitialAds.h"

#include "engine/input/Input.h"
#include "engine/platform/Web.h"
#include "engine/ui/Interface.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Adverts/TicketsManager.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Menus/GoHomeMenu.h"
#include "game/Saving/SaveHolder.h"
#include "game/Scenes/GameController.h"
#include "game/Shop/IAPService.h"
#include "game/Views/UIManager.h"
#include "services/ad-break/AdBreak.h"
#include "services/master/ads/Ads.h"
#include "services/master/ads/LocalAd.h"
#include "tests/game/RunningGame.h"

using Corvale::AdBreak::AdBreak;
using Corvale::IAP::ShopProductNames;
using Corvale::Master::Ads;
using Corvale::Master::AdType;
using Corvale::Master::LocalAd;

namespace {

struct Offer final : Component, IAdBreakOffers {
    bool IsAnyOfferBlockingTimer() const override { return false; }
    // The incremented count is also the answer: from the first call on it is above zero and so
    // converts to true, which reports an offer as shown.
    bool TryShowNextAdBreakOffer() override { return ++shown; }
    int shown = 0;
};
REGISTER(Offer)

struct InterstitialAdsTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        LoadAdvert();
    }
    void LoadAdvert() {
        ASSERT_TRUE(world->RunUntil(10, [] { return Ads::Provider().IsAdReady(AdType::Interstitial); }));
    }
    static bool IsWarned() { return bool(Interface::Find("Area/Countdown")); }
    static bool IsAdvertOn() { return AdService::CurrentScreen() != nullptr; }
    // Returns as soon as an advert is on screen. Where a test expects false, the whole time passes
    // first, so later steps must reckon with it.
    bool AdvertComesWithin(double seconds) {
        return world->RunUntil(seconds, [] { return IsAdvertOn(); });
    }
    // A failed ASSERT in here leaves this helper but not the test that called it, which then goes
    // on with the old advert still open.
    void WatchAdvert() {
        // Close is tried again and again until it returns true, for at most ten seconds.
        ASSERT_TRUE(world->RunUntil(10, [] { return AdService::Close(); }));
        world->Frames(3);
        LoadAdvert();
    }
};

}  // namespace

TEST_F(InterstitialAdsTest, ABreakIsCountedDownAndBeginsAnewAfterItsAdvert) {
    EXPECT_EQ(AdBreak::AdBreakTimers().Config().Id, "firstTime");
    AdBreak::StartAdBreakCountdown();
    // At 4.5 seconds the warning is up but the advert is not, and one more second must bring it.
    // The countdown therefore ends between 4.5 and 5.5 seconds, which the other tests rely on for
    // their own times.
    world->Run(4.5);
    EXPECT_TRUE(IsWarned());
    EXPECT_FALSE(IsAdvertOn());
    ASSERT_TRUE(AdvertComesWithin(1));
    EXPECT_FALSE(IsWarned());
    WatchAdvert();
    EXPECT_EQ(AdBreak::AdBreakTimers().Config().Id, "default");
    // The test did not start this countdown. It has to begin by itself once the first advert is
    // closed.
    EXPECT_TRUE(AdBreak::AdBreakTimers().WarningTimer().IsRunning());
    EXPECT_EQ(SaveHolder::SaveService()->GetInt("AdsWatched", 0), 1);
}

TEST_F(InterstitialAdsTest, WindowsHoldTheBreakBackButNotTheAdvertOfAnIdlePlayer) {
    AdBreak::StartAdBreakCountdown();
    world->Run(1);
    UIManager::Instance()->Show<GoHomeMenu>();
    world->Frames(2);
    EXPECT_FALSE(IsWarned());
    // Ten seconds are about twice the countdown, so the break is really held back by the window
    // and not merely late.
    EXPECT_FALSE(AdvertComesWithin(10));
    UIManager::Instance()->GoBack();
    // A countdown that began anew would need more than 4.5 seconds. An advert within one second
    // shows that the break had already run out behind the window.
    ASSERT_TRUE(AdvertComesWithin(1));
    WatchAdvert();

    // The inactivity countdown is the opposite case: the same window opens, yet the advert has to
    // come over it.
    AdBreak::StartInactivityCountdown();
    world->Run(1);
    UIManager::Instance()->Show<GoHomeMenu>();
    EXPECT_TRUE(AdvertComesWithin(5));
}

TEST_F(InterstitialAdsTest, ABreakThatFindsNoAdvertAnyMoreDoesNotSilenceTheNextOne) {
    // From here on no new advert is delivered, but the one that SetUp loaded can still be shown.
    // It has to be used up first.
    AdService::SetMood(AdService::Mood::NoFill);
    Ads::ShowInterstitialWithoutCooldown();  // the last one
    ASSERT_TRUE(world->RunUntil(10, [] { return AdService::Close(); }));
    world->Frames(3);
    Web::PretendReachable(false);
    AdBreak::StartAdBreakCountdown();
    world->Run(1);
    EXPECT_TRUE(IsWarned()) << "of the house ad";
    UIManager::Instance()->Show<GoHomeMenu>();
    world->Frames(2);
    // The connection is back before the window closes, so the break that was announced for the
    // house ad ends without one. The second countdown then proves that this left nothing behind
    // that suppresses a warning.
    Web::PretendReachable(true);
    UIManager::Instance()->GoBack();
    world->Run(1);
    Web::PretendReachable(false);
    AdBreak::StartAdBreakCountdown();
    world->Run(1);
    EXPECT_TRUE(IsWarned());
}

TEST_F(InterstitialAdsTest, WhoeverPaysHasTheFullTimeAgainAndIsWarnedOfTheNextOne) {
    ASSERT_TRUE(WaitForPrice(ShopProductNames::TicketsPack1));
    AdBreak::StartAdBreakCountdown();
    world->Run(1);
    IAPService::InitiatePurchase(ShopProductNames::TicketsPack1);
    StoreService::AnswerDialog(true);
    world->Run(1);
    EXPECT_FALSE(IsWarned()) << "the countdown stands still";

    // A new countdown is needed because the purchase stopped the first one.
    AdBreak::StartAdBreakCountdown();
    world->Run(1);
    EXPECT_TRUE(IsWarned());
    UIManager::Instance()->Show<GoHomeMenu>();
    world->Frames(2);
    // The ticket is spent while the break waits behind the window. Without it the advert would
    // follow the closing of the window within a second, as in the test of the windows above.
    TicketsManager::Instance()->TrySpendTicketOrDefault(1, {}, {});
    UIManager::Instance()->GoBack();
    EXPECT_FALSE(AdvertComesWithin(10)) << "a ticket was paid in its place";
}

TEST_F(InterstitialAdsTest, ABusyPlayerGetsAnOfferInTheAdvertsPlace) {
    const Ref<Offer> offer = Entity::New("Offer")->Add<Offer>();
    InterstitialAds::offers = offer;
    AdBreak::StartAdBreakCountdown();
    world->Run(4.5);
    // The key goes down during the warning and stays down over the end of the countdown, which is
    // the moment that decides between offer and advert.
    Input::Press("Act");
    EXPECT_FALSE(AdvertComesWithin(3));
    EXPECT_EQ(offer->shown, 1);
    Input::Release("Act");
    AdBreak::StartAdBreakCountdown();
    // With the key released the same break ends in an advert again, so one offer does not replace
    // the breaks after it.
    ASSERT_TRUE(AdvertComesWithin(6));
    WatchAdvert();

    UIManager::Instance()->Show<GoHomeMenu>();  // the break ends while a window is open, so no advert is shown
    AdBreak::StartAdBreakCountdown();
    world->Run(4.5);
    Input::Press("Act");
    world->Run(1);
    Input::Release("Act");
    UIManager::Instance()->GoBack();
    world->Run(1);
    AdBreak::StartAdBreakCountdown();
    EXPECT_FALSE(AdvertComesWithin(6)) << "who was busy then gets the offer now";
    EXPECT_EQ(offer->shown, 2);
    // The pointer is static and would otherwise hand this test's offer to the tests that run
    // later.
    InterstitialAds::offers = nullptr;
}

TEST_F(InterstitialAdsTest, FeaturesMayAskAndForce) {
    // An ordinary request has to respect the cooldown, while the forced one below goes past it.
    Events<GameEvents>::Invoke(GameEvents::OnInterstitialTrigger, std::string("too_soon"));
    EXPECT_FALSE(AdvertComesWithin(1));
    Events<GameEvents>::Invoke(GameEvents::OnForceInterstitialTrigger, std::string());
    ASSERT_TRUE(AdvertComesWithin(1));
    EXPECT_TRUE(AdService::CurrentScreen()->placement.starts_with("inter_openworld"));
}

TEST_F(InterstitialAdsTest, ANewFriendIsWelcomedWithoutAdverts) {
    const auto fulfilsAWish = [] {
        GameController::Instance()->AddScore(1);
        Events<GameEvents>::Invoke(GameEvents::OnInterstitialTrigger, std::string("wish"));
    };
    // The cooldown is cut to ten seconds and then waited out with eleven, so that it cannot be the
    // reason why no advert comes.
    Ads::UpdateCurrentInterCooldowns(10, 10);
    // Four points now and one from fulfilsAWish make five, and the fifth brings up the button that
    // is clicked below.
    GameController::Instance()->AddScore(4);
    world->Run(11);
    AdBreak::StartAdBreakCountdown();
    // At 4.9 seconds the announced advert is about to come, so the wish and the countdown both ask
    // for one at nearly the same moment.
    world->Run(4.9);
    fulfilsAWish();
    EXPECT_FALSE(AdvertComesWithin(30)) << "neither for the wish nor the one that was announced";
    Interface::Find("buttonGet")->Get<Button>()->Click();
    EXPECT_FALSE(AdvertComesWithin(30));
    for (const char* button : {"Close", "btnClaim"}) {  // closes the road, and takes the new pet
        ASSERT_TRUE(world->RunUntil(10, [&] { return bool(Interface::Find(button)); }));
        Interface::Find(button)->Get<Button>()->Click();
    }
    world->Run(61);
    fulfilsAWish();
    EXPECT_TRUE(AdvertComesWithin(1));
}

TEST_F(InterstitialAdsTest, NobodyIsInterruptedWhereAdvertsAreForbidden) {
    Ads::UpdateCurrentInterCooldowns(10, 10);
    const auto comesWhenAsked = [this] {
        // Waits out what is left of the cooldown and one second more, so that the answer depends
        // on the forbidder alone.
        world->Run(Ads::GetInterstitialCooldownRemainder() + 1);
        Events<GameEvents>::Invoke(GameEvents::OnInterstitialTrigger, std::string("wish"));
        return AdvertComesWithin(1);
    };
    const Ref<GameAction> adverts = GameActionsManager::Instance()->showAds;
    adverts->AddForbidder("first wishes");
    // The forbidden case has to come first. The allowed one leaves an advert on screen, and
    // AdvertComesWithin would then be true at once.
    EXPECT_FALSE(comesWhenAsked());
    adverts->RemoveForbidder("first wishes");
    EXPECT_TRUE(comesWhenAsked());
}

TEST_F(InterstitialAdsTest, TimeStandsStillBehindEveryAdvertWhateverTheWindowDoes) {
    // Focus is lost and regained without a frame between. Regaining it must not set time going
    // again while an advert is open.
    const auto lookAway = [] { Application::SetFocused(false), Application::SetFocused(true); };
    Events<GameEvents>::Invoke(GameEvents::OnForceInterstitialTrigger, std::string());
    ASSERT_TRUE(AdvertComesWithin(1));
    lookAway();
    EXPECT_EQ(Time::Scale(), 0);
    WatchAdvert();
    EXPECT_EQ(Time::Scale(), 1);

    Ads::Provider().ShowLocalAd({}, "");
    ASSERT_TRUE(LocalAd::IsShown());
    lookAway();
    EXPECT_EQ(Time::Scale(), 0);
    Scenes::Find<LocalAd>()->Hide();
    // No frame runs between Hide and this check, so hiding the local advert has to restore the
    // time scale at once.
    EXPECT_EQ(Time::Scale(), 1);
}
