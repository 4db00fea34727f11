#include "engine/platform/Translations.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Deliveries/DeliveryManager.h"
#include "game/Deliveries/DeliveryMenu.h"
#include "game/Deliveries/PetNamesAtRandom.h"
#include "game/Pets/PetsManager.h"
#include "game/Rewards/RewardsManager.h"
#include "game/Saving/SaveHolder.h"
#include "game/SeasonPass/Vavezevi.h"
#include "game/Subscription/IapSubscribeDuzEre.h"
#include "game/Views/UIManager.h"
#include "tests/game/RunningGame.h"

using DeliveryCards = RunningGame;

TEST_F(DeliveryCards, AreThereAgainAfterARestart) {
    const auto cardOf = [](const char* reward) {
        const Ref<DeliveryCard> card =
            UIManager::Instance()->GetView<DeliveryMenu>()->GetCard(DeliveryManager::Instance()->Get(reward));
        return card && card->GetEntity().Active() ? card->lblTime->text : std::string("no card");
    };
    const auto send = [](const char* reward, bool silent) {
        DeliveryManager::Instance()
            ->Create(RewardsManager::Instance()->Get(reward), 3725, silent, false)
            ->SetPaused(false);
    };
    send("Reward1", false);
    send("Reward5", true);
    SaveHolder::SaveService()->Save(true);
    Start();
    Scenes::Find<SubscribeReminder>()->DontInvite();
    world->Run(1);
    EXPECT_NE(cardOf("Reward1").find("02"), std::string::npos) << cardOf("Reward1") << ": an hour and two minutes";
    EXPECT_EQ(cardOf("Reward5"), "no card") << "a silent one";

    UIManager::Instance()->GoBack();  // from the gift of the day
    Calendar::Shift(TimeSpan::Hours(2));
    ASSERT_TRUE(world->RunUntil(5, [] { return UIManager::Instance()->IsShowing<DeliveryMenu>(); }));
}

TEST_F(DeliveryCards, WaitInTheParkUntilThePlayerIsHome) {
    const Ref<GameAction> gate = GameActionsManager::Instance()->showDeliveryMenu;
    gate->AddForbidder("park");
    const Ref<Delivery> delivery =
        DeliveryManager::Instance()->Create(RewardsManager::Instance()->Get("Reward1"), 0, false, false);
    const Ref<DeliveryCard> card = UIManager::Instance()->GetView<DeliveryMenu>()->GetCard(delivery);
    world->Run(0.5);
    card->Get<Button>()->Click();
    card->ShowInfo();
    world->Run(0.5);
    EXPECT_FALSE(UIManager::Instance()->IsShowingSomething());
    gate->RemoveForbidder("park");
    EXPECT_TRUE(world->RunUntil(5, [] { return UIManager::Instance()->IsShowing<DeliveryMenu>(); }));
}

TEST_F(DeliveryCards, SayWhatIsLeftOfTheWayInThePlayersLanguage) {
    const std::string before = Translations::Current();
    Translations::SetCurrent("English");
    SaveHolder::SaveService()->SetInt("NextPetProgress", 5);  // the first pet is reached and being delivered
    DeliveryManager::Instance()->Create(RewardsManager::Instance()->Get("Reward1"), 3725, false, false);
    SaveHolder::SaveService()->Save(true);
    Start();
    world->Run(2);
    const Ref<Delivery> delivery = DeliveryManager::Instance()->Get("Reward1");
    const Ref<DeliveryCard> card = UIManager::Instance()->GetView<DeliveryMenu>()->GetCard(delivery);
    const Ref<Card> onTheRoad = Vavezevi::Instance()->GetMark("Reward1")->Get<Card>();
    EXPECT_EQ(onTheRoad->label, "-30 min");
    DeliveryManager::Instance()->DoAccelerate(delivery, 2000);
    world->Run(2);
    EXPECT_EQ(onTheRoad->label, "Get now!");

    DeliveryManager::Instance()->DoAccelerate(delivery, 2000);
    world->Run(2);
    EXPECT_EQ(card->lblTime->text, "Get now!");
    Translations::SetCurrent("Russian");
    EXPECT_EQ(card->lblTime->text, "Забрать!");
    Translations::SetCurrent(before);
}

TEST_F(DeliveryCards, OnlyAPetThatComesAgainIsNamedAtRandom) {
    const Ref<Pet> known = PetsManager::Instance()->GetAllPets().front();
    const std::string second = PetNamesAtRandom::For(known->SkinID());
    for (const Ref<Pet>& pet : PetsManager::Instance()->GetAllPets()) EXPECT_NE(second, pet->LocalizedName());
    EXPECT_EQ(PetNamesAtRandom::For("name_pet12"), Translations::Get("Interactive_Items/name_pet12"));

    for (int i = 1; i <= 19; ++i) {  // all pets of the road
        const std::string skin = "name_pet" + std::to_string(i);
        PetsManager::Instance()->SpawnPet(skin, skin, -1);
    }
    const std::string later = PetNamesAtRandom::For("name_pet12");
    for (const Ref<Pet>& pet : PetsManager::Instance()->GetAllPets()) EXPECT_NE(later, pet->LocalizedName());
}
