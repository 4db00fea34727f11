#include "engine/ui/Interface.h"
#include "game/Adverts/NoAdsReason.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Saving/Saved.h"
#include "game/Unlocking/ActivityShop.h"
#include "game/Unlocking/DecorationWindows.h"
#include "game/Unlocking/LaserPointerWrapper.h"
#include "game/Unlocking/SceneDecorMenus.h"
#include "game/Views/UIManager.h"
#include "game/Wardrobe/WardrobeManager.h"
#include "game/Wishes/Wish.h"
#include "game/Wishes/WishBehaviour.h"
#include "services/master/ads/Ads.h"
#include "tests/game/RunningGame.h"

namespace {

struct UnlockingTest : RunningGame {
    struct Opener final : Component {
        void Watched(bool isPaid) { paid += isPaid; }
        int paid = 0;
    };
    void SetTickets(int amount) {
        CurrencyManager::Instance()->SubtractCurrencyValue(CurrencyType::Ticket, 1000);
        CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, float(amount));
    }
    static int Tickets() { return int(CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Ticket)); }
    void Click(const char* name) {
        const Ref<Entity> part = Interface::Find(name);
        ASSERT_TRUE(part) << name << " is not seen";
        (part->Get<Button>() ? part->Get<Button>() : part->FindChild("button")->Get<Button>())->Click();
        world->Frames(2);
    }
    static std::string Window() {
        return UIManager::Instance()->CurrentView() ? UIManager::Instance()->CurrentView()->viewID : "";
    }
};
REGISTER(UnlockingTest::Opener)

}  // namespace

TEST_F(UnlockingTest, WhoeverOpensTheWindowIsToldOnceThatItIsPaid) {
    const Ref<IActivityShop> shop = IActivityShop::instance;
    const Ref<Opener> opener = Entity::New("Opener")->Add<Opener>();
    const Callback<bool> watched(opener, &Opener::Watched);
    SetTickets(1);
    EXPECT_FALSE(shop->ShowUnlockWindow("Bombox", watched));
    EXPECT_FALSE(shop->ShowUnlockWindow("SettingsMenu", watched));
    for (int i = 0; i < 2; ++i) {  // the player closes the window the first time and opens it again
        EXPECT_TRUE(shop->ShowUnlockWindow("Boombox", watched));
        world->Frames(2);
        EXPECT_EQ(Window(), "Boombox");
        if (i == 0) Click("Close");
    }
    EXPECT_FALSE(Interface::Find("btnGetAd"));
    Click("btnGetTicket");
    EXPECT_EQ(opener->paid, 1);
    EXPECT_EQ(Tickets(), 0);
    EXPECT_TRUE(Interface::Find("btnGetAd")) << "the next one costs an advert";
    EXPECT_FALSE(shop->TrySpendTickets(1, "try"));
}

TEST_F(UnlockingTest, WhatWasPaidForIsThereHoweverTheRunEnds) {
    const auto waiting = [] {
        return WardrobeManager::Instance()->GetItemsByStatus(WardrobeItemStatus::LockedByAd).size();
    };
    const size_t before = waiting();
    SetTickets(3);
    Scenes::Find<LaserPointerWrapper>()->Apply(nullptr, nullptr);
    world->Frames(2);
    Click("btnGetTicket");
    for (const char* window : {"DecorationBox", "OutfitOfferMenu"}) {
        UIManager::Instance()->Show<Menu>(true, window);
        world->Run(1);
        Click(*window == 'D' ? "btnGetTicket" : "btnGetAd");
    }
    Start();  // killed
    EXPECT_EQ(Tickets(), 0);
    EXPECT_FALSE(Scenes::Find<LaserPointerWrapper>());
    EXPECT_FALSE(Scenes::Find<LaserPointer>()->busy);
    EXPECT_EQ(waiting(), before - 2);
}

TEST_F(UnlockingTest, TheWindowGoesWithWhatWasTakenAndComesBackWithTheNext) {
    const std::vector<const WardrobeItem*> offers =
        WardrobeManager::Instance()->GetItemsByStatus(WardrobeItemStatus::LockedByAd);
    const Ref<GetDecorationMenu> window = UIManager::Instance()->GetView<GetDecorationMenu>();
    const Ref<Image> picture = window->GetEntity().FindDeep("_itemIcon")->Get<Image>();
    WardrobeManager::Instance()->onItemOpened.Add(
        Callback<std::string>(window.Get(), [&](std::string) { window->SetInventoryItem(offers[1]); }));
    SetTickets(1);
    window->SetInventoryItem(offers[0]);
    for (const WardrobeItem* item : {offers[0], offers[1]}) {
        UIManager::Instance()->Show<GetDecorationMenu>(true);
        world->Run(1);
        EXPECT_EQ(picture->picture, item->ItemIcon());
        if (item == offers[0]) Click("btnGetTicket");
        EXPECT_EQ(picture->picture, item->ItemIcon());
    }
}

TEST_F(UnlockingTest, WhoeverSeesNoAdvertsBorrowsTheLaserForEachWish) {
    Corvale::Master::Ads::AddNoAdsReasons(NoAdsReason::Iap);
    const Ref<LaserPointer> laser = Scenes::Find<LaserPointer>();
    const Ref<Wish> wish = Clone(Templates::Load("wishes/LaserPointerWish"))->Get<Wish>();
    wish->Behaviour = wish->BehaviourPrototype();
    const auto tell = [&](WishEvents event) { Events<WishEvents>::Invoke(event, wish); };
    EXPECT_TRUE(laser->busy);
    tell(WishEvents::OnWishActivated);
    const Ref<TakeItemAbility> paws = Scenes::Find<TakeItemAbility>();
    paws->Take(laser);
    tell(WishEvents::OnWishDone);
    tell(WishEvents::OnWishActivated);  // of another pet, while the player still has it
    paws->LeaveCurrentItem();
    EXPECT_FALSE(laser->busy) << "it is wanted";
    tell(WishEvents::OnWishDone);
    EXPECT_TRUE(laser->busy);
}

TEST_F(UnlockingTest, AMendedAquariumIsFurnishedOneThingAtATime) {
    const Ref<Opener> house = Entity::New("House")->Add<Opener>();
    std::string heard;
    const Callback<std::string> hear(house.Get(), [&](const std::string& id) { heard += id + " "; });
    Events<SceneDecorEvents>::AddListener(SceneDecorEvents::SceneDecorUnlocked, hear);
    Events<SceneDecorEvents>::AddListener(SceneDecorEvents::SceneDecorUpgraded, hear);
    SetTickets(2);
    IActivityShop::instance->ShowUnlockWindow("AquariumUnlock", {});
    world->Frames(2);
    Click("btnGetTicket");
    EXPECT_EQ(Window(), "AquariumUpgrade");
    Click("upgrade_aquarium_2");
    EXPECT_EQ(heard, "scene_decor_aquarium upgrade_aquarium_2 ");
    EXPECT_EQ(Window(), "");
    EXPECT_EQ(Tickets(), 0);

    Start();  // nothing was saved, so the store reports the order again
    const char* const owned[][3] = {{"AquariumUpgrade", "upgrade_aquarium_3", "In the water already"},
                                    {"MaternityUpgrade", "upgrade_maternity_1", "Hangs already"}};
    for (const auto& [window, thing, text] : owned) Saved<int>(thing).Set(1);
    SaveHolder::SaveService()->Save(true);
    Start();
    for (const auto& [window, thing, text] : owned) {
        UIManager::Instance()->Show<UpgradeSceneDecorMenu>(true, window);
        world->Frames(2);
        EXPECT_EQ(Interface::Find(thing)->Get<Card>()->label, text);
    }
}

TEST_F(UnlockingTest, AWindowThatHasNothingToGiveGoesByItself) {
    for (const WardrobeItem* item : WardrobeManager::Instance()->GetItemsByStatus(WardrobeItemStatus::LockedByAd))
        WardrobeManager::Instance()->SetItemStatus(item->Id, WardrobeItemStatus::Opened);
    UIManager::Instance()->Show<DecorationItemsMenu>();
    world->Frames(5);
    EXPECT_FALSE(UIManager::Instance()->IsShowingSomething());
}
