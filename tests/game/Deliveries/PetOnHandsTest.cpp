#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/PetsManager.h"
#include "tests/game/RunningGame.h"

using PetOnHands = RunningGame;

TEST_F(PetOnHands, ComesIntoPawsThatWereReachingForSomething) {
    const Ref<TakeItemAbility> paws = Scenes::Find<TakeItemAbility>();
    const Ref<Item> thing = Scenes::FindEntity("pet-food")->Get<Item>();
    paws->InteractWith(thing);
    world->Run(0.1);
    ASSERT_TRUE(paws->IsAnimating());
    PetsManager::Instance()->CreateNewPet("name_pet16", "", false, PetBoxType::DefaultBox, EnPetSpawnType::HANDS);
    world->Run(3);
    ASSERT_TRUE(paws->CurrentItem());
    EXPECT_EQ(paws->CurrentItem()->Get<Pet>(), PetsManager::Instance()->GetPetBySkinId("name_pet16"));
}
