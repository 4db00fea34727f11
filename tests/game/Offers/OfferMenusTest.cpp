#include "game/Offers/OfferMenus.h"

#include "engine/ui/Interface.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Adverts/NoAdsReason.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Offers/OffersManager.h"
#include "game/Offers/OutfitOfferMenu.h"
#include "game/Park/Competitions/StartRaceMenu.h"
#include "game/Pets/PetsManager.h"
#include "game/Shop/IAP.h"
#include "game/Shop/IapShop.h"
#include "game/Views/UIManager.h"
#include "game/Wardrobe/WardrobeManager.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"
#include "services/ad-break/AdBreak.h"
#include "services/master/ads/Ads.h"
#include "services/offers/OffersSettings.h"
#include "tests/game/RunningGame.h"

using Corvale::Master::Ads;
using Corvale::Master::AdType;

using OfferMenusTest = RunningGame;

TEST_F(OfferMenusTest, NobodyIsOfferedWhatTheyHave) {
    const std::vector<std::string> offers{
        "NoAdsMenu",     "NoAdsWithBonusMenu", "HelloweenCatsOffer", "HelloweenCatsNoAdsOffer",
        "MemeCatsOffer", "MemeCatsNoAdsOffer", "PremiumOffer",       "SettingsMenu"};
    struct Row {
        const char* who;
        NoAdsReason noAds;
        const char* claimed;
        std::vector<std::string> offered;
    };
    const Row rows[] = {
        {"sees adverts",
         NoAdsReason(),
         "",
         {"NoAdsMenu", "NoAdsWithBonusMenu", "HelloweenCatsNoAdsOffer", "MemeCatsNoAdsOffer"}},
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
    Ads::RemoveNoAdsReasons(NoAdsReason::Iap);
    EXPECT_TRUE(OffersManager::CanShowAsOffer("NoAdsMenu"));
    StoreService::SetMood(StoreService::Mood::Offline);
    world->Frames(3);
    EXPECT_FALSE(OffersManager::CanShowAsOffer("NoAdsMenu")) << "nobody could buy it";
}

TEST_F(OfferMenusTest, EveryOfferOfTheSettingsHasItsWindow) {
    using Corvale::Offers::OffersSettings;
    const Ref<OffersSettings> settings = Assets::Load<OffersSettings>(OffersSettings::AssetName);
    for (const auto& config : settings->configs)
        for (const auto* cycle : {&config.IAPOffersCycle, &config.RewardOffersCycle})
            for (const std::string& id : *cycle) {
                // `GetView` returns another window when there is none with that id.
                const Ref<Menu> window = UIManager::Instance()->GetView<Menu>(id);
                EXPECT_TRUE(window->viewID == id && dynamic_cast<IOffer*>(window.Get())) << id;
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

TEST_F(OfferMenusTest, OutfitsComeInTurnAndOnlyThoseThatTheClosetLacks) {
    const auto next = [&] {
        const Ref<UIManager> views = UIManager::Instance();
        views->Show<OutfitOfferMenu>();
        world->Frames(3);
        const Ref<Entity> icon = Interface::Find("_itemIcon");
        const std::string shown = icon ? icon->Get<Image>()->picture : "";
        if (views->IsShowingSomething()) views->GoBack();
        return shown;
    };
    WardrobeManager::Instance()->SetItemStatus("hat_frog", WardrobeItemStatus::Opened);
    EXPECT_EQ(next(), "hat_party");
    EXPECT_EQ(next(), "hat_chef");
    SaveHolder::SaveService()->Save(true);
    Start();
    EXPECT_EQ(next(), "collar_scarf") << "the turn outlives the run";
    EXPECT_EQ(next(), "hat_party");
    for (const char* item : {"hat_party", "hat_chef", "collar_scarf"})
        WardrobeManager::Instance()->SetItemStatus(item, WardrobeItemStatus::Opened);
    EXPECT_FALSE(OffersManager::CanShowAsOffer("OutfitOfferMenu"));
    EXPECT_EQ(next(), "") << "all were opened since it was scheduled";
}

TEST_F(OfferMenusTest, NoOfferComesIntoARace) {
    ASSERT_TRUE(world->RunUntil(10, [] { return Corvale::IAP::API::IsInitialized(); }));
    const Ref<GameAction> adverts = GameActionsManager::Instance()->showAds;
    const auto comesAfter = [&](const std::function<void()>& occasion) {
        adverts->AddForbidder("race");
        occasion();
        world->Run(3);
        EXPECT_FALSE(UIManager::Instance()->IsShowingSomething());
        adverts->RemoveForbidder("race");
        world->Run(3);
        const bool hasCome = UIManager::Instance()->IsShowingSomething();
        UIManager::Instance()->GoBack();
        world->Frames(3);
        return hasCome;
    };
    EXPECT_TRUE(comesAfter([] {
        for (int advert = 0; advert < 2; ++advert)
            Ads::Provider().OnAdCompleted(AdType::Interstitial, "inter_trigger_wish_complete");
    }));
    Ads::AddNoAdsReasons(NoAdsReason::Iap);
    const auto becomesDue = [] { Corvale::AdBreak::AdBreak::InactivityTimers().CountdownTimer().OnEnd(); };
    EXPECT_TRUE(comesAfter(becomesDue));

    // While the player reads what the race is about.
    UIManager::Instance()->Show<StartRaceMenu>();
    for (int offer = 0; offer < 2; ++offer) becomesDue();
    world->Run(3);
    adverts->AddForbidder("race");
    UIManager::Instance()->GoBack();
    world->Run(3);
    EXPECT_FALSE(UIManager::Instance()->IsShowingSomething());
    adverts->RemoveForbidder("race");
    world->Run(3);
    EXPECT_TRUE(UIManager::Instance()->IsShowingSomething());
    UIManager::Instance()->GoBack();
    world->Run(3);
    EXPECT_FALSE(UIManager::Instance()->IsShowingSomething()) << "one is enough";
}

TEST_F(OfferMenusTest, NoOfferComesRightAfterOneFromTheShop) {
    ASSERT_TRUE(world->RunUntil(10, [] { return Corvale::IAP::API::IsInitialized(); }));
    Ads::AddNoAdsReasons(NoAdsReason::Iap);
    const Ref<UIManager> views = UIManager::Instance();
    views->Show<IapShop>();
    Corvale::AdBreak::AdBreak::InactivityTimers().CountdownTimer().OnEnd();
    world->Run(1);
    views->Show<PremiumOffer>();
    for (const bool isOpen : {true, false}) {  // the shop after the offer, then the house
        world->Run(1);
        views->GoBack();
        world->Run(2);
        EXPECT_EQ(views->IsShowingSomething(), isOpen);
    }
}

TEST_F(OfferMenusTest, WhoeverSeesNoAdvertsIsOfferedSomethingAfterAWish) {
    ASSERT_TRUE(world->RunUntil(10, [] { return Corvale::IAP::API::IsInitialized(); }));
    Ads::AddNoAdsReasons(NoAdsReason::Iap);
    Corvale::AdBreak::AdBreak::AdBreakTimers().CountdownTimer().OnEnd();
    world->Run(2);
    EXPECT_FALSE(UIManager::Instance()->IsShowingSomething());
    const Ref<WishesManager> wishes = WishesManager::Instance();
    const Ref<WishBehaviour> fulfilled = wishes->ScheduleWish(Templates::Load("wishes/ToyWish")->Get<Wish>(),
                                                              PetsManager::Instance()->GetAllPets().front(), true);
    ASSERT_TRUE(fulfilled);
    fulfilled->Silent = true;  // no hearts of its own
    for (int wish = 0; wish < 2; ++wish) {
        Events<WishEvents>::Invoke(WishEvents::OnWishSatisfied, fulfilled->wish);
        world->Run(2.5);
        EXPECT_FALSE(UIManager::Instance()->IsShowingSomething()) << "the player sees the pet's joy first";
        world->Run(1);
        EXPECT_EQ(UIManager::Instance()->IsShowingSomething(), wish == 0) << "once for each break";
        if (wish == 0) UIManager::Instance()->GoBack();
        world->Run(1);
    }
}
