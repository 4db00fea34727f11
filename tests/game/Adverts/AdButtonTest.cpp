/*
 * Checks a button that is paid with a ticket or with an advert, and the events it reports. The
 * fixture builds a window with one button, empties the ticket balance and notes each payment in
 * paid. The tests then change the balance, click or watch, and compare the face of the button and
 * the payments. Showing an advert needs the running game, since it has to become ready first.
 */
#include "game/Adverts/AdButton.h"

#include "engine/platform/AnalyticsService.h"
#include "engine/ui/Element.h"
#include "services/master/ads/Ads.h"
#include "tests/game/RunningGame.h"

using Corvale::Master::Ads;
using Corvale::Master::AdType;

namespace {

struct AdButtonTest : RunningGame {
    Ref<Button> face;
    Ref<AdButton> button;
    std::string paid;

    void MakeButton() {
        const Ref<Element> window = Entity::New("Window")->Add<Element>();
        face = Entity::New("Gift", window->EntityRef())->Add<Button>();
        face->text = "Watch";
        button = AdButton::On(*window, "Gift", "try");
        // Runs when the button has been paid for, not at each click; LastButtonType then tells by
        // which means.
        button->OnClick().Add(Callback<>(face.Get(), [this] {
            paid += button->LastButtonType == AdButton::ButtonType::Ad ? "advert " : "ticket ";
        }));
        // Whatever the game starts with is spent, so the button begins by asking for an advert.
        const float balance = CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Ticket);
        CurrencyManager::Instance()->SubtractCurrencyValue(CurrencyType::Ticket, balance);
    }
    std::string Shown() const { return face->kind + " " + face->text + " " + face->picture; }
    // Plays an advert for the given time and closes it. Here 5.5 seconds are too few to be paid
    // and 9 are enough.
    void Watch(float seconds) {
        ASSERT_TRUE(world->RunUntil(10, [] { return Ads::IsAdReady(AdType::Rewarded); }));
        face->Click();
        ASSERT_TRUE(world->RunUntil(2, [] { return AdService::CurrentScreen() != nullptr; }));
        world->Run(seconds);
        AdService::Close();
        world->Frames(2);
    }
};

}  // namespace

TEST_F(AdButtonTest, AsksForATicketAsSoonAsThereIsOneAndForAnAdvertAgainAfterwards) {
    MakeButton();
    EXPECT_EQ(Shown(), "Ad Watch video");
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, 1);
    EXPECT_EQ(Shown(), "Ticket 1 ticket");
    face->Click();
    EXPECT_EQ(paid, "ticket ");
    EXPECT_EQ(Shown(), "Ad Watch video");
    EXPECT_EQ(CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Ticket), 0);
    face->Click();  // the second half of a double tap
    // The ticket is gone and the button asks for an advert again, so an unguarded second tap would
    // open one within these frames.
    world->Frames(3);
    EXPECT_EQ(AdService::CurrentScreen(), nullptr);

    // Lets the pause after the paid click run out, or the next click would be ignored too.
    world->Run(1.1);
    Watch(5.5f);
    EXPECT_EQ(paid, "ticket ") << "an advert closed early pays nothing";
    EXPECT_TRUE(button->Interactable()) << "and may be tried again at once";
    Watch(9);
    EXPECT_EQ(paid, "ticket advert ");

    button->ticketsPrice = 3;
    // Five tickets would cover the price of three, but with tickets ruled out the button keeps
    // asking for an advert.
    button->canUseTickets = false;
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, 5);
    EXPECT_EQ(Shown(), "Ad Watch video");
    button->canUseTickets = button->keepsText = true;
    face->text = "+5";
    // The fields were set directly, so the face is brought up to date by hand. With keepsText the
    // "+5" stays where the price would stand.
    button->UpdateButtonsState();
    EXPECT_EQ(Shown(), "Ticket +5 ticket");
}

TEST_F(AdButtonTest, ReportsAnEventWithItsParametersInPairs) {
    MakeButton();
    const AnalyticsService* service = AnalyticsService::Find("AppMetrica");
    ASSERT_TRUE(service);
    // The part before the first '>' names the event, and the rest are keys and values in turn. A
    // last key without a value gets null, as m does in "a>k>v>m".
    const std::pair<const char*, const char*> cases[] = {{"plain", "event plain"},
                                                         {"a>k>v", R"(event a  {"k":"v"})"},
                                                         {"a>k", R"(event a  {"k":null})"},
                                                         {"a>k>v>m", R"(event a  {"k":"v","m":null})"}};
    for (const auto& [keys, reported] : cases) {
        button->SendAnalytics(keys);
        EXPECT_EQ(service->Lines().back(), reported);
    }
    const size_t before = service->Lines().size();
    // An empty string reports nothing at all, not an event without a name.
    button->SendAnalytics("");
    EXPECT_EQ(service->Lines().size(), before);
}
