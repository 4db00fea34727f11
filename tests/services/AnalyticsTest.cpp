/*
 * Drives the analytics calls inside a test world and then reads the lines that each test service
 * wrote down. Calls go in through `Analytics` or through a shown advert, `world.Run` lets the
 * services start and answer, and `Count` looks for the result. Providers differ in how they treat
 * a call that comes before they are ready, so the moment of a call matters as much as its content.
 * The last three tests need no running game loop: they check currency rates and conversion steps
 * by their numbers.
 */
#include "services/master/analytics/Analytics.h"

#include <gtest/gtest.h>

#include "services/master/analytics/ConversionValues.h"
#include "services/master/analytics/UsdCurrency.h"
#include "tests/services/ServiceWorld.h"

using namespace Corvale::Master;
using Provider = AnalyticsProviderType;

namespace {

struct AnalyticsTest : testing::Test {
    ServiceWorld world;
    // Whatever the start has to find in place, such as an attribution or a service that cannot
    // start, must be set before this call. Nothing has run yet when it returns, so a call made
    // right after it is an early one.
    void Start(const AnalyticsSettings& settings = {}) {
        Ads::Initialize(ServiceWorld::WorkingAds());
        Analytics::Initialize(settings);
    }
    // Counts lines, not occurrences: a line that holds the text twice adds one. The result of
    // `Find` is used unchecked, so the service must exist by that name.
    static int Count(const char* service, const std::string& text) {
        int count = 0;
        for (const std::string& line : AnalyticsService::Find(service)->Lines())
            count += line.find(text) != std::string::npos;
        return count;
    }
};

}  // namespace

TEST_F(AnalyticsTest, EachProviderTreatsEarlyCallsInItsOwnWay) {
    Start();
    // No frame has run yet, so this one event meets all providers before they are ready. The
    // checks below tell the outcomes apart: recorded at once, repeated after the start, or lost.
    Analytics::SendEvent(AnalyticsProviderTypes::All, "early", "one");
    AdRevenueData revenue(0.25, "USD");
    Analytics::SendAdRevenue(Provider::Tenjin, "ad_impression", revenue);
    EXPECT_EQ(Count("AppMetrica", "early"), 1) << "runs at once";
    EXPECT_EQ(Count("Firebase", "early"), 0);
    world.Run(1);
    EXPECT_EQ(Count("Firebase", "event early  {\"one\""), 1) << "repeated once it is there";
    EXPECT_EQ(Count("Tenjin", "event early  one"), 1);
    EXPECT_EQ(Count("Tenjin", "ad_impression"), 0) << "revenue does not wait";
    EXPECT_EQ(Count("ByteBrew", "early"), 0) << "dropped";
    // ByteBrew did start, so the zero above means that the early event was dropped and not that
    // the service was dead.
    EXPECT_EQ(Count("ByteBrew", "new_install"), 1);
    EXPECT_EQ(Count("AppMetrica", "organic"), 1);
}

TEST_F(AnalyticsTest, WhoeverCameByAnAdvertIsReportedWithIt) {
    AnalyticsService::SetAttribution({{"ad_network", "kittygram"}});
    Start();
    world.Run(1);
    // The attribution is set by a static call and is not part of the fixture. It is cleared here
    // so that a later test which expects "organic" does not start with it.
    AnalyticsService::SetAttribution({});
    EXPECT_EQ(Count("AppMetrica", "external attribution"), 1);
    EXPECT_EQ(Count("AppMetrica", "new_install  {\"ad_network\":\"kittygram\"}"), 1);
    // Counts cannot be negative, so a sum of zero proves that both are zero.
    EXPECT_EQ(Count("AppMetrica", "organic") + Count("ByteBrew", "organic"), 0);
}

TEST_F(AnalyticsTest, AServiceThatCannotStartIsToldNothing) {
    AnalyticsService::SetWorking(false);
    AnalyticsSettings settings;
    settings.LoggedProviders = Provider::Firebase;
    Start(settings);
    Analytics::SendEvent(Provider::Firebase | Provider::Tenjin, "early");
    world.Run(1);
    // The service works again before the second run. An event that had merely been held back would
    // now arrive, so the zero below shows that it was given up.
    AnalyticsService::SetWorking(true);
    EXPECT_TRUE(world.Logged("Could not resolve all Firebase dependencies"));
    world.Run(1);
    EXPECT_EQ(Count("Firebase", "early"), 0);
}

TEST_F(AnalyticsTest, ACallReachesWhoeverIsNamedAndEnabled) {
    AnalyticsSettings settings;
    settings.EnabledProviders = AnalyticsProviderTypes::AllExcept(Provider::Tenjin);
    Start(settings);
    world.Run(1);
    // The receivers are the providers that are both named and enabled: AppMetrica and Tenjin are
    // named, Tenjin is disabled, and AppMetrica remains.
    Analytics::SendEvent(Provider::AppMetrica | Provider::Tenjin, "both");
    Analytics::SendEvent(Provider::None, "nobody");
    EXPECT_EQ(Count("AppMetrica", "both"), 1);
    EXPECT_EQ(Count("Tenjin", "both"), 0);
    EXPECT_EQ(Count("AppMetrica", "nobody") + Count("Firebase", "nobody"), 0);
}

TEST_F(AnalyticsTest, AShownAdvertCountsInEveryGroupItBelongsTo) {
    Start();
    ASSERT_TRUE(world.RunUntil(20, [] { return Ads::Provider().IsAdReady(AdType::Rewarded); }));
    Ads::ShowRewarded({}, "rew_guitar");
    // Nine is enough to reach the reward, which the mediation tests find between 7.5 and 8.5 after
    // the show.
    world.Run(9);
    // One rewarded advert raises three events, one for each group it counts in. `IA_show` belongs
    // to a group it is not in, and the revenue is reported once, not once per group.
    for (const char* event : {"reward_show", "IR_show", "IRA_show"}) EXPECT_EQ(Count("AppMetrica", event), 1) << event;
    EXPECT_EQ(Count("AppMetrica", "IA_show"), 0);
    EXPECT_EQ(Count("AppMetrica", "ad revenue"), 1);
}

TEST_F(AnalyticsTest, AReceiptIsOnlyBelievedWhenItCanBeRead) {
    Start();
    world.Run(1);
    StoreListing product;
    product.id = "tickets";
    product.price = Decimal::Of(0.99);
    // A receipt is text within text: the outer map holds `Payload` as text, and that map holds the
    // purchase as text again. Each level can be unreadable on its own, which is why the rows break
    // it both inside and outside.
    const auto receipt = [](const std::string& purchase) {
        Node payload = Node::Map();
        payload.Set("json", purchase);
        payload.Set("signature", "secret-signature");
        Node text = Node::Map();
        text.Set("Store", "GooglePlay");
        text.Set("Payload", payload.ToText());
        return text.ToText();
    };
    struct Row {
        const char* name;
        std::string receipt;
        int reported;
        const char* quantity;
    };
    // A quantity arrives as a string: "3" is reported as 3, while "three" falls back to 1 and the
    // purchase still counts. Without an order id nothing is reported.
    const Row rows[] = {
        {"three of them", receipt(R"({"orderId": "A1", "quantity": "3"})"), 1, "\"quantity\":3"},
        {"no number", receipt(R"({"orderId": "A1", "quantity": "three"})"), 1, "\"quantity\":1"},
        {"no order", receipt("{}"), 0, ""},
        {"broken inside", receipt("{\"orderId\""), 0, ""},
        {"broken outside", "not a receipt", 0, ""},
        {"play money", R"({"Store":"fake"})", 0, ""},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        // The lines of earlier rows stay in the service, so only the difference belongs to this
        // row.
        const int before = Count("AppMetrica", "revenue  ");
        Analytics::SendIapRevenue(product, row.receipt);
        EXPECT_EQ(Count("AppMetrica", "revenue  ") - before, row.reported);
        EXPECT_NE(AnalyticsService::Find("AppMetrica")->Lines().back().find(row.quantity), std::string::npos);
    }
    EXPECT_FALSE(world.Logged("secret-signature"));
}

TEST(UsdCurrency, TakesOnlyRatesThatMakeSense) {
    // A rate says how many units one dollar buys, so an amount is divided by it: 10 at 0.5 gives
    // 20 dollars, and 10 at 1.5e+2 gives 10 / 150. Rates that are zero, negative or not finite
    // numbers yield 0, as does an unknown code. Of two entries for one code the later wins: 10 / 4
    // = 2.5. The case of the code does not matter.
    UsdCurrency::ParseRate(
        "{\n\"date\": \"2026-01-02\",\n\"usd\": {\n\t\"eur\": 0.5,\n\"jpy\": 1.5e+2,\n\"tiny\": 1.5e-5,\n"
        "\"zero\": 0,\n\"minus\": -2,\n\"word\": many,\n\"nan\": nan,\n\"inf\": inf,\n\"twice\": 1,\n\"twice\": 4\n}}");
    struct Row {
        const char* code;
        float dollars;
    };
    for (const Row& row : {Row{"EUR", 20},
                           {"jpy", 10 / 150.0f},
                           {"tiny", 10 / 1.5e-5f},
                           {"zero", 0},
                           {"minus", 0},
                           {"word", 0},
                           {"nan", 0},
                           {"inf", 0},
                           {"twice", 2.5f},
                           {"gbp", 0}})
        EXPECT_NEAR(UsdCurrency::GetFrom(10, row.code), row.dollars, row.dollars * 1e-5f) << row.code;
}

TEST(ConversionValues, TotalsMapToSteps) {
    struct Row {
        float total;
        int step;
        const char* coarse;
    };
    // Up to 0.31 each cent is one step, so 0.31 gives 31. Higher totals climb more slowly: 0.51
    // gives 41 and 0.9 gives 50.
    for (const Row& row : {Row{0.2f, 20, "low"},
                           {0.21f, 21, "medium"},
                           {0.22f, 22, "medium"},
                           {0.31f, 31, "medium"},
                           {0.51f, 41, "high"},
                           {0.9f, 50, "high"}}) {
        EXPECT_EQ(ConversionValues::GetAdImpressionByCurrencyValue(row.total), row.step) << row.total;
        EXPECT_STREQ(ConversionValues::GetCoarseValue(row.total), row.coarse) << row.total;
    }
    // A price of exactly 2 still belongs to the lower step, and 2.01 is the first seen in the next
    // one.
    EXPECT_EQ(ConversionValues::GetIapRevenueByPrice(2), 51);
    EXPECT_EQ(ConversionValues::GetIapRevenueByPrice(2.01f), 52);
    EXPECT_EQ(ConversionValues::GetSubscription(6.5f), 57);
}

TEST(ConversionValues, OnlyRiseAndRestOnTheSecondDay) {
    ServiceWorld world;
    AnalyticsService tenjin("TenjinTest");
    tenjin.StartNow();
    ConversionValues values(tenjin);
    values.SendIapConversionValue(1);     // step 51
    values.SendIapConversionValue(0.5f);  // 51 again
    EXPECT_EQ(tenjin.Lines().size(), 1u);
    Calendar::Shift(TimeSpan::Hours(30));
    // The amounts add up: 1 + 0.5 + 2 = 3.5 leads to step 53, whereas 2 alone would give 51 and
    // would not be a rise.
    values.SendIapConversionValue(2);  // 53: kept back
    EXPECT_EQ(tenjin.Lines().size(), 1u);
    // 30 + 19 = 49 hours, so the second day is over. The next purchase sends the risen value,
    // which makes the second line.
    Calendar::Shift(TimeSpan::Hours(19));
    values.SendIapConversionValue(0.1f);
    EXPECT_EQ(tenjin.Lines().size(), 2u);
}
