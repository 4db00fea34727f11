#include "game/Subscription/PetActivator.h"

#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "tests/game/RunningGame.h"

using PetActivatorTest = RunningGame;

TEST_F(PetActivatorTest, BoughtPetsComeBackWithTheOthersAfterATrip) {
    const Ref<PetsManager> pets = PetsManager::Instance();
    const Ref<PetActivator> activator = Scenes::Find<PetActivator>();
    const auto isThere = [&] { return pets->GetPet("name_pet22") && pets->GetPet("name_pet22")->GetEntity().Active(); };
    EXPECT_TRUE(activator->TryActivate("name_pet22", "name_pet22"));
    EXPECT_FALSE(activator->TryActivate("name_pet22", "name_pet22"));
    EXPECT_TRUE(isThere());

    pets->UnloadAllPets();
    world->Frames(2);
    EXPECT_TRUE(activator->TryActivate("shop_cat1_terror", "shop_cat1_terror"));
    EXPECT_TRUE(pets->GetAllPets().empty()) << "nobody lives in the park";
    pets->LoadOpenedPets({});
    Events<GameEvents>::Invoke(GameEvents::OnPetsLoaded, pets->GetAllPets());
    EXPECT_TRUE(isThere());
    EXPECT_TRUE(pets->GetPet("shop_cat1_terror"));

    activator->Deactivate("name_pet22");
    EXPECT_FALSE(pets->GetPet("name_pet22"));
    EXPECT_TRUE(activator->TryActivate("name_pet22", "name_pet22"));
}
