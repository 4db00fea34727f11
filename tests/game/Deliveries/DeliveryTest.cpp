#include <gtest/gtest.h>

#include "game/Deliveries/DeliveryManager.h"
#include "game/Deliveries/PetCard.h"
#include "game/Economy/TimeManager.h"
#include "game/Rewards/RewardsManager.h"
#include "tests/game/GameWorld.h"

namespace {

constexpr const char* DELIVERY_SCENE = R"({"entities": [
  {"name": "Rewards", "components": [{"type": "RewardsManager", "rewardsDataBaseWithoutRavidoduzs": "RewardsDataBase"}]},
  {"name": "Deliveries", "components": [{"type": "DeliveryManager"}]}]})";

struct Deliveries : testing::Test {
    GameWorld world{DELIVERY_SCENE};
    Ref<DeliveryManager> manager = DeliveryManager::Instance();

    Ref<Delivery> Send(const std::string& reward, float seconds) {
        return manager->Create(RewardsManager::Instance()->Get(reward), seconds, false, false);
    }
    /// As after a restart.
    void Reload() { world.Initialize(*manager); }
};

}  // namespace

TEST_F(Deliveries, TakeTheirTimeAndRestInBreaks) {
    const Ref<Delivery> delivery = Send("Reward1", 60);
    int arrivals = 0;
    manager->onDelivered.Add({manager.Get(), [&] { ++arrivals; }});
    world.Run(10);
    delivery->SetPaused(false);
    world.Run(1);
    EXPECT_NEAR(delivery->timeLeftSeconds(), 59, 0.1) << "ten seconds of a break do not count";
    delivery->ReduceTime(30.9f);
    EXPECT_NEAR(delivery->timeLeftSeconds(), 29, 0.1) << "whole seconds";
    Calendar::Shift(TimeSpan::Seconds(-3600));
    world.Run(2);
    EXPECT_NEAR(delivery->timeLeftSeconds(), 3627, 0.1) << "a clock that was set back only lets it come later";
    Calendar::Shift(TimeSpan::Seconds(3600));
    world.Run(30);
    EXPECT_TRUE(delivery->delivered());
    EXPECT_EQ(arrivals, 1);
}

TEST_F(Deliveries, AreThereAfterARestartAndOthersForgotten) {
    Send("Reward1", 100);
    Send("Reward3", 100);
    Send("Reward5", 100)->SetPaused(false);
    SaveHolder::SaveService()->SetString("DeliveryRewardId1", "Reward of an older version");
    SaveHolder::SaveService()->SetString("DeliveryTime0", "2099-01-01");
    SaveHolder::SaveService()->SetString("DeliveryTime2", "noon");
    SaveHolder::SaveService()->SetInt("ActiveDeliveriesNum", 2'000'000'000);
    Reload();
    ASSERT_EQ(manager->ActiveDeliveries().size(), 2u);
    EXPECT_NEAR(manager->Get("Reward1")->timeLeftSeconds(), 100, 0.1) << "never longer than from the beginning";
    EXPECT_NEAR(manager->Get("Reward5")->timeLeftSeconds(), 30, 0.1) << "without a readable time it comes soon";
    manager->Remove(manager->Get("Reward1"));
    Reload();
    ASSERT_EQ(manager->ActiveDeliveries().size(), 1u);
    EXPECT_TRUE(manager->Get("Reward5"));

    Send("Reward3", 0);
    Calendar::Shift(TimeSpan::Days(-1));
    Reload();
    EXPECT_TRUE(manager->Get("Reward3")->delivered()) << "what was there does not leave again with the clock";
}

TEST_F(Deliveries, ACardShowsWhatItsPetIsDoing) {
    PlayWorld* scene = &world;
    Scenes::LoadText(R"({"entities": [{"name": "Card",
        "components": [{"type": "PetCard", "catIcon": "Card/icon", "catName": "Card/name", "lblLevel": "Card/level",
        "lblWillOpen": "Card/opens", "lblTime": "Card/time", "lblReduceTime": "Card/less", "btnClaim": "Card/claim",
        "onCatKnown": ["Card/name", "Card/icon"], "onCatUnknown": ["Card/opens", "Card/icon"], "onDelivery": ["Card/time"]}],
      "children": [{"name": "icon", "components": [{"type": "Image"}]}, {"name": "name", "components": [{"type": "Label"}]},
        {"name": "level", "components": [{"type": "Label"}]}, {"name": "opens", "components": [{"type": "Label"}]},
        {"name": "time", "components": [{"type": "Label"}]}, {"name": "less", "components": [{"type": "Label"}]},
        {"name": "claim", "components": [{"type": "Button"}]}]}]})");
    const Ref<PetCard> card = scene->Find<PetCard>("Card");
    const auto isShown = [&](const char* part) { return card->GetEntity().FindChild(part)->ActiveSelf(); };
    card->SetUp(nullptr, 7, nullptr);
    EXPECT_TRUE(isShown("opens") && isShown("icon") && !isShown("name") && !isShown("time"));

    const Ref<Delivery> delivery = Send("Reward1", 1801);
    card->SetUp(nullptr, 7, delivery);
    EXPECT_TRUE(isShown("time") && !isShown("icon") && !isShown("claim"));
    EXPECT_EQ(card->lblReduceTime->text.substr(0, 3), "-30");
    delivery->ReduceTime(1801);
    world.Frames(2);
    EXPECT_TRUE(isShown("claim"));
    Ref<Delivery> claimed;
    card->onClaim = {card.Get(), [&](Ref<Delivery> one) { claimed = one; }};
    card->Claim();
    EXPECT_EQ(claimed, delivery);
}
