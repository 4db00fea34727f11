#include "game/Offers/OfferMenus.h"

#include "game/Adverts/NoAdsReason.h"
#include "game/Offers/OffersManager.h"
#include "game/Shop/IAP.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"
#include "tests/game/RunningGame.h"

using Corvale::Master::Ads;

using OfferMenusTest = RunningGame;

TEST_F(OfferMenusTest, NobodyIsOfferedWhatTheyHave) {
    const std::vector<std::string> offers{"NoAdsMenu",     "NoAdsWithBonusMenu", "HelloweenCatsOffer", "HelloweenCatsNoAdsOffer",
                                          "MemeCatsOffer", "MemeCatsNoAdsOffer", "PremiumOffer",       "SettingsMenu"};
    struct Row { const char* who; NoAdsReason noAds; const char* claimed; std::vector<std::string> offered; };
    const Row rows[] = {
        {"sees adverts", NoAdsReason(), "", {"NoAdsMenu", "NoAdsWithBonusMenu", "HelloweenCatsNoAdsOffer", "MemeCatsNoAdsOffer"}},
        {"has six hours without", NoAdsReason::Reward, "", {offers.begin(), offers.begin() + 6}},
        {"has bought a game without", NoAdsReason::Iap, "", {"HelloweenCatsOffer", "MemeCatsOffer"}},
        {"and the spooky trio", NoAdsReason::Iap, "HelloweenCatsPack", {"MemeCatsOffer"}},
        {"and all four stars", NoAdsReason::Iap, "MemeCatsPack", {}},
    };
    for (const Row& row : rows) {
        for (NoAdsReason reason : {NoAdsReason::Reward, NoAdsReason::Iap}) Ads::RemoveNoAdsReasons(reason);
        if (row.noAds != NoAdsReason()) Ads::AddNoAdsReasons(row.noAds);
        if (*row.claimed) Scenes::FindEntity(std::string("ShopItems/") + row.claimed)->Get<IAP>()->Claim();
        std::vector<std::string> offered;
        for (const std::string& offer : offers)
            if (OffersManager::CanShowAsOffer(offer)) offered.push_back(offer);
        EXPECT_EQ(offered, row.offered) << row.who;
    }
}

TEST_F(OfferMenusTest, BuyingSomethingElseClosesTheOffer) {
    const Ref<Entity> window = UIManager::Instance()->GetView<InappOfferMenu>("HelloweenCatsOffer")->EntityRef();
    const Ref<ButtonBuyProvider> other = Entity::New("Other")->Add<ButtonBuyProvider>();
    window->Add<UiGoBackOnTryBuy>()->provider = other;
    UIManager::Instance()->Show<InappOfferMenu>(true, "HelloweenCatsOffer");
    world->Frames(3);
    EXPECT_TRUE(UIManager::Instance()->IsShowingSomething());
    other->OnButtonBuy();
    EXPECT_FALSE(UIManager::Instance()->IsShowingSomething());
}
