#include "game/Offers/OfferMenus.h"

#include "engine/platform/AnalyticsService.h"
#include "engine/platform/Translations.h"
#include "engine/ui/Interface.h"
#include "game/Shop/IAPService.h"
#include "game/Sound/UniquePetProducts.h"
#include "game/Views/UIManager.h"
#include "tests/game/RunningGame.h"

using Corvale::IAP::ShopProductNames;

using FallingPricesTest = RunningGame;

TEST_F(FallingPricesTest, ThePriceOfPeaceFallsWithEachNewDayOnWhichItIsOffered) {
    const auto price = [] { return IAPService::GetProductPrice(ShopProductNames::NoAdsSegments); };
    ASSERT_TRUE(world->RunUntil(10, [&] { return price() != IAPService::NO_PRICE; }));
    const auto offer = [&] {
        UIManager::Instance()->Show<NoAdsMenu>(true, "NoAdsMenu");
        world->Frames(2);
        const std::string shown = Interface::Find("buttonBuy")->Get<Button>()->text;
        EXPECT_EQ(shown, price());
        const Ref<Entity> star = Interface::Find("discountLabel"), old = Interface::Find("oldPrice");
        UIManager::Instance()->GoBack();
        world->Frames(2);
        return shown + (star && old ? " was " + old->Get<Label>()->text : "");
    };
    EXPECT_EQ(offer(), "$4.99");
    EXPECT_EQ(offer(), "$4.99");
    Calendar::Shift(TimeSpan::Days(1));
    EXPECT_EQ(offer(), "$3.49 was $5.00");
    EXPECT_EQ(offer(), "$3.49 was $5.00");
    Calendar::Shift(TimeSpan::Days(3));
    EXPECT_EQ(offer(), "$2.49 was $5.00");
    Calendar::Shift(TimeSpan::Days(1));
    EXPECT_EQ(offer(), "$2.49 was $5.00") << "it cannot fall further";

    const std::string before = Translations::Current();
    Translations::SetCurrent("Russian");
    UIManager::Instance()->Show<NoAdsMenu>(true, "NoAdsMenu");
    world->Frames(2);
    EXPECT_EQ(Interface::Find("discountLabel")->Get<Label>()->text, "−50%") << "each language writes it in its own way";
    Translations::SetCurrent(before);
}

TEST_F(FallingPricesTest, EachDaysFirstCallFromTheTelephoneMakesTheCatsCheaper) {
    ASSERT_TRUE(WaitForPrice(ShopProductNames::MemeCatsPack));
    const auto call = [&] {
        IUniquePetsPack::instance->BuyPack();
        const StoreListing* asked = StoreService::Dialog();
        const std::string price = asked ? asked->priceText : "";
        StoreService::AnswerDialog(false);
        world->Frames(3);
        return price;
    };
    EXPECT_EQ(call(), "$9.99");
    EXPECT_EQ(call(), "$9.99");
    Calendar::Shift(TimeSpan::Days(1));
    EXPECT_EQ(call(), "$6.99");
    EXPECT_EQ(call(), "$6.99");
}

TEST_F(FallingPricesTest, ASaleIsReportedAtThePriceThatWasPaidThoughItMakesTheNextOneCheaper) {
    ASSERT_TRUE(WaitForPrice(ShopProductNames::MemeCatsPack));
    UIManager::Instance()->Show<InappOfferMenu>(true, "MemeCatsOffer");
    world->Frames(2);
    Interface::Find("buttonBuy")->Get<Button>()->Click();
    StoreService::AnswerDialog(true);
    world->Frames(5);
    EXPECT_NE(IAPService::GetProductPrice(ShopProductNames::MemeCatsPack), "$9.99");
    const std::vector<std::string> reports = AnalyticsService::Find("AppMetrica")->Lines();
    EXPECT_TRUE(FindFirst(
        reports, [](const std::string& line) { return line.find("conversion_full_price") != std::string::npos; }));
}
