/*
 * Buys products at a test store, ends the game at awkward moments, starts it again and counts the
 * tickets. `OpenShop` connects, `Buy` places an order and confirms it, and frames of the world let
 * the answer arrive. A purchase of this run is given by the callback `hear`, while an order found
 * without one goes through the `TicketDesk`; both end in `Give`. A restart keeps only the
 * preferences file and the orders of the store, so the ticket count shows whether goods were lost
 * or given twice.
 */
#include <gtest/gtest.h>

#include "engine/platform/AppInfo.h"
#include "engine/ui/Label.h"
#include "services/iap/IAPManager.h"
#include "tests/engine/platform/TemporaryFolder.h"
#include "tests/services/ServiceWorld.h"

using namespace Corvale::IAP;
using Corvale::IAP::Internal::IAPManager;
using Product = ShopProductNames;

namespace {

/// Delivers tickets as the game does: changes them in memory first, and saves them later with everything else.
struct TicketDesk final : IPurchaseDelivery {
    // The name is turned into a product first, and an unknown name becomes `TicketsPack1`. The
    // commit writes everything that the preferences hold in memory, including the mark of the
    // delivered order.
    void Give(const StoreProduct& product) {
        const int bought = API::GetValue(API::ConvertNameToShopProduct(product.productName));
        Preferences::SetInt("tickets", Preferences::GetInt("tickets") + bought);
        if (savesWhileGiving) Preferences::Commit();
    }
    void DeliverClaim(StoreProduct& product) override {
        // Throws before any ticket is added, so a failed delivery leaves nothing half given.
        if (product.productName == broken) throw std::runtime_error("cannot be given");
        Give(product);
    }
    void SaveDelivered() override {
        // Without the commit the tickets exist only in memory, and the next run reads the older
        // file.
        if (isKilledBeforeSaving) throw std::runtime_error("killed");
        Preferences::Commit();
    }
    bool isKilledBeforeSaving = false, savesWhileGiving = false;
    std::string broken;  // name of a product that cannot be delivered
};

struct PurchasesTest : testing::Test {
    TemporaryFolder folder;
    std::unique_ptr<ServiceWorld> world;
    TicketDesk desk;
    std::string heard;
    PurchaseCallback hear{nullptr, [this](IAPOperationStatus status, const std::string&, StoreProduct* product) {
                              // The product is used only on success, so a failure may come without
                              // one.
                              heard += status == IAPOperationStatus::Success ? product->productName + " " : "fail ";
                              if (status == IAPOperationStatus::Success) desk.Give(*product);
                          }};

    void SetUp() override {
        // The manager is reset before the save folder changes, so nothing from an earlier run
        // works with the new folder.
        IAPManager::Reset();  // the whole game may have run before
        AppInfo::UseSaveFolder(folder.path);
        Run();
    }
    void TearDown() override {
        Stop();
        Preferences::Open("");
        AppInfo::UseSaveFolder("");
    }
    /// Starts the game and waits until the store has reported everything.
    void Run() {
        world = std::make_unique<ServiceWorld>();
        // Must follow the creation of the world, whose constructor opens the preferences without a
        // file. The other way round, each run would start with no tickets.
        Preferences::Open(folder.File("prefs.db"));
        Corvale::Master::Ads::Initialize({});
        // The desk belongs to the fixture and not to the run, so its flags stay set over a restart
        // until the test changes them.
        API::SetDelivery(&desk);
    }
    void OpenShop() {
        API::Initialize();
        // Being initialized is not enough: the price reads "-" until the products are there. The
        // extra second afterwards leaves time for the orders to be reported.
        ASSERT_TRUE(world->RunUntil(
            10, [] { return API::IsInitialized() && API::GetLocalizedPriceString(Product::NoADs) != "-"; }));
        world->Run(1);
    }
    void Stop() {
        // The manager goes first, while the world it works in still exists.
        IAPManager::Reset();
        world.reset();
        Assets::Forget();
    }
    void KillAndRunAgain() {
        Stop();
        Run();
        OpenShop();
    }
    // No time passes here, so the answer of the store is still on its way when this returns. The
    // test chooses between running frames, which deliver it, and a kill, which loses it.
    void Buy(Product product) {
        API::BuyProduct(product, hear);
        StoreService::AnswerDialog(true);
    }
    static int Tickets() { return Preferences::GetInt("tickets"); }
};

}  // namespace

TEST_F(PurchasesTest, APurchaseAnswersOnceAndIsKeptOverRestarts) {
    OpenShop();
    Buy(Product::NoADs);
    world->Frames(3);
    Buy(Product::TicketsPack1);
    world->Frames(3);
    EXPECT_EQ(heard, "NoADs TicketsPack1 ");
    EXPECT_EQ(Tickets(), 10);

    // The store reports owned products again with every request. That must not call the callback of an earlier
    // purchase.
    StoreService::SetMood(StoreService::Mood::Offline);
    world->Run(1);
    StoreService::SetMood(StoreService::Mood::Works);
    world->Run(10);
    EXPECT_TRUE(API::IsInitialized()) << "it connects again by itself";
    EXPECT_EQ(heard, "NoADs TicketsPack1 ");

    KillAndRunAgain();
    EXPECT_TRUE(API::IsActive(Product::NoADs));
    // A ticket pack is used up by its delivery and is not owned, unlike `NoADs`.
    EXPECT_FALSE(API::IsActive(Product::TicketsPack1));
    EXPECT_EQ(Tickets(), 10);
}

TEST_F(PurchasesTest, PaidGoodsAreDeliveredExactlyOnceWhereverTheRunIsKilled) {
    OpenShop();
    Buy(Product::TicketsPack1);  // killed before the answer arrives
    KillAndRunAgain();
    EXPECT_EQ(Tickets(), 10);
    // The second restart finds the order settled, so the count stays at 10.
    KillAndRunAgain();
    EXPECT_EQ(Tickets(), 10);

    // The count is 20 in memory when the save fails, but the file still says 10. The restart
    // delivers again: 10 + 10 = 20.
    desk.isKilledBeforeSaving = true;
    Buy(Product::TicketsPack1);
    world->Frames(3);
    desk.isKilledBeforeSaving = false;
    KillAndRunAgain();
    EXPECT_EQ(Tickets(), 20) << "given but not saved: given again";

    // This time `Give` commits before the failure, so the file already holds 30. Another delivery
    // would make it 40, and the mark saved along with the tickets prevents that.
    desk.isKilledBeforeSaving = desk.savesWhileGiving = true;
    Buy(Product::TicketsPack1);
    world->Frames(3);
    desk.isKilledBeforeSaving = desk.savesWhileGiving = false;
    KillAndRunAgain();
    EXPECT_EQ(Tickets(), 30) << "the game's own save kept the goods and the mark";

    StoreService::SetMood(StoreService::Mood::Works);
    Buy(Product::TicketsPack1);
    StoreService::SetMood(StoreService::Mood::Offline);  // the connection is lost before the order can be confirmed
    world->Frames(3);
    KillAndRunAgain();
    // The goods were saved but the order was not confirmed. The restart confirms it without giving
    // 10 more, which would make 50.
    EXPECT_EQ(Tickets(), 40);
    for (const StoreOrder& order : StoreService::Orders()) EXPECT_EQ(order.state, StoreOrder::State::Confirmed);

    // A mark whose order the store no longer has pending. The next start has to remove it.
    Preferences::SetString("IAP_DeliveredOrders", "killed-after-its-confirmation");
    Preferences::Commit();
    KillAndRunAgain();
    EXPECT_EQ(Preferences::GetString("IAP_DeliveredOrders"), "") << "marks must not pile up";
}

TEST_F(PurchasesTest, TheStoreKeepsAnOrderUntilTheGoodsAreOnDisk) {
    OpenShop();
    Preferences::Open("");  // nothing can be written
    Buy(Product::TicketsPack1);
    world->Frames(3);
    EXPECT_EQ(Tickets(), 10);
    KillAndRunAgain();
    // The file never saw the first tickets. A count of 10 is possible only if the store still held
    // the order; had it been confirmed too early, the count would be 0.
    EXPECT_EQ(Tickets(), 10);
}

TEST_F(PurchasesTest, ANoticeThatComesAfterTheGoodsGivesNothing) {
    OpenShop();
    // The long delay applies to this purchase alone. The reconnection finds the order after at
    // most 11, and the purchase's own notice comes at 20, within the last wait, which ends at 26.
    StoreService::SetDelay(20);
    Buy(Product::TicketsPack1);
    StoreService::SetDelay(0);
    StoreService::SetMood(StoreService::Mood::Offline);
    world->Run(1);
    StoreService::SetMood(StoreService::Mood::Works);
    world->Run(10);
    EXPECT_EQ(Tickets(), 10) << "found with the orders once the connection is back";
    world->Run(15);
    EXPECT_EQ(Tickets(), 10) << "the purchase's own notice is late";
}

TEST_F(PurchasesTest, GoodsThatCannotBeGivenKeepNeitherOthersNorTheShopFromThePlayer) {
    OpenShop();
    Buy(Product::TicketsPack1);
    Buy(Product::TicketsPack2);
    desk.broken = "TicketsPack1";
    // Stopped and started by hand, because the ready callback has to be added before the shop
    // opens.
    Stop();
    Run();
    int opened = 0;
    API::AddOnIapReadyCallback(Callback<>(nullptr, [&opened] { ++opened; }));
    OpenShop();
    world->Run(8);
    // Only the second pack, worth 30, arrives. The first stays with the store and brings the count
    // to 40 once it can be given.
    EXPECT_EQ(Tickets(), 30);
    EXPECT_EQ(opened, 1);

    desk.broken.clear();
    KillAndRunAgain();
    EXPECT_EQ(Tickets(), 40);
}

TEST_F(PurchasesTest, ADeferredOrderFreesThePlayerAndIsDeliveredWhenPaid) {
    OpenShop();
    StoreService::SetMood(StoreService::Mood::Defers);
    Buy(Product::TicketsPack2);
    world->Frames(3);
    // The caller is told of a failure at once and hears nothing when the payment comes, so those
    // goods go through the desk and not through `hear`.
    EXPECT_EQ(heard, "fail ");
    StoreService::SetMood(StoreService::Mood::Works);
    StoreService::PayDeferred();
    world->Frames(3);
    EXPECT_EQ(Tickets(), 30);
    EXPECT_EQ(heard, "fail ");
}

TEST_F(PurchasesTest, AnOrderWaitsUntilSomebodyCanDeliverIt) {
    OpenShop();
    Buy(Product::TicketsPack1);
    Stop();
    Run();
    // `Run` has already set the desk, so it is taken away before the shop can find the order.
    API::SetDelivery(nullptr);
    OpenShop();
    EXPECT_EQ(StoreService::Orders().back().state, StoreOrder::State::Pending);
    API::SetDelivery(&desk);
    // No frame has run since the desk was set: setting it delivers the waiting order immediately.
    EXPECT_EQ(Tickets(), 10);
}

TEST_F(PurchasesTest, TheStartReportsFailureAndStillSucceedsLate) {
    std::string start;
    StoreService::SetMood(StoreService::Mood::Offline);
    API::Initialize(InitCallback(nullptr, [&](IAPOperationStatus status, const std::string&) {
        start += status == IAPOperationStatus::Success ? "ready " : "fail ";
    }));
    // A purchase made before the store is ready is answered with a failure and is not kept for
    // later.
    API::BuyProduct(Product::NoADs, hear);
    world->Run(7);
    EXPECT_EQ(start, "fail ");
    EXPECT_EQ(heard, "fail ");
    EXPECT_EQ(API::GetLocalizedPriceString(Product::NoADs), "-");
    StoreService::SetMood(StoreService::Mood::Works);
    world->Run(6);
    // The same callback is called twice, first for the failure and again when the connection
    // succeeds after all.
    EXPECT_EQ(start, "fail ready ");
    EXPECT_EQ(API::GetLocalizedPriceString(Product::NoADs), "$4.99");
}

TEST_F(PurchasesTest, TestersReadTheDiagnosticsOnScreen) {
    // Has to be set before the shop opens, since the expected message is written while the
    // products arrive.
    Assets::Load<IAPData>(IAPData::AssetName)->debug = true;
    OpenShop();
    const Ref<Entity> messages = Scenes::FindEntity("DebugMessagesHolder/Messages");
    ASSERT_TRUE(messages);
    EXPECT_NE(messages->Get<Label>()->text.find("OnProductsFetched called"), std::string::npos);
}

TEST_F(PurchasesTest, ASubscriptionRunsOut) {
    OpenShop();
    Buy(Product::Subscribe);
    world->Frames(3);
    EXPECT_EQ(API::IsSubscribed(Product::Subscribe), StoreAnswer::True);
    EXPECT_NEAR(API::GetRemainingTime(Product::Subscribe).TotalDays(), 7, 0.01);
    // Eight days are more than the seven that were paid for.
    Calendar::Shift(TimeSpan::Days(8));
    KillAndRunAgain();
    EXPECT_EQ(API::IsSubscribed(Product::Subscribe), StoreAnswer::False);
    EXPECT_FALSE(API::IsActive(Product::Subscribe));

    // While the player buys the next week, the store reports the old one again. That must not count as the payment.
    heard.clear();
    // Called without `Buy`, so that the dialog stays unanswered while the connection is lost and
    // restored.
    API::BuyProduct(Product::Subscribe, hear);
    StoreService::SetMood(StoreService::Mood::Offline);
    world->Run(1);
    StoreService::SetMood(StoreService::Mood::Works);
    world->Run(10);
    EXPECT_EQ(heard, "");
    StoreService::AnswerDialog(true);
    world->Frames(3);
    EXPECT_EQ(heard, "Subscribe ");
}

TEST_F(PurchasesTest, PriceSegmentsAreRememberedAndSoldAtTheirPrice) {
    OpenShop();
    API::SetSegment(Product::NoAdsSegments, 99);
    EXPECT_TRUE(world->Logged("NoAdsSegments does not contain 99 segment"));
    // The unknown segment 99 changed nothing, so the next one after 0 is 1.
    API::SetNextSegment(Product::NoAdsSegments);
    EXPECT_EQ(API::GetLocalizedPriceString(Product::NoAdsSegments), "$3.49");
    EXPECT_EQ(API::GetOriginalPrice(Product::NoAdsSegments), 5);
    KillAndRunAgain();
    EXPECT_EQ(API::GetCurrentSegmentIndex(Product::NoAdsSegments), 1);
    Buy(Product::NoAdsSegments);
    world->Frames(3);
    EXPECT_EQ(StoreService::Orders().back().productId, "no_ads_s1");
    API::SetNextSegment(Product::NoAdsSegments);
    API::SetNextSegment(Product::NoAdsSegments);
    EXPECT_EQ(API::GetCurrentSegmentIndex(Product::NoAdsSegments), 2) << "the last one stays the last";
    // Segment 1 was bought and segment 2 is selected now. Ownership covers the product and not
    // only the selected price.
    EXPECT_TRUE(API::IsActive(Product::NoAdsSegments)) << "owned at whatever price";
}

TEST(Purchases, OriginalPricesLookLikePrices) {
    struct Row {
        double price;
        int discount;
        const char* currency;
        double original;
    };
    // The price is divided by the part that is left after the discount and then rounded: 4.99 /
    // 0.5 = 9.98 becomes 10, and 0.99 / 0.3 stays 3.3. Dollars keep one decimal, while roubles
    // become whole: 149 / 0.7 = 212.86 gives 213, and 2.5 gives 2.
    for (const Row& row : {Row{4.99, 50, "USD", 10},
                           {149, 30, "RUB", 213},
                           {1.25, 50, "RUB", 2},
                           {0.99, 70, "USD", 3.3},
                           {1.49, 0, "USD", 1.5}})
        EXPECT_DOUBLE_EQ(OriginalPrice(row.price, row.discount, row.currency), row.original) << row.price;
    // A number in text form is accepted as well as a name.
    EXPECT_EQ(API::ConvertNameToShopProduct("12"), Product::NoAdsSegments);
    EXPECT_EQ(API::ConvertNameToShopProduct("Unknown"), Product::TicketsPack1);
}
