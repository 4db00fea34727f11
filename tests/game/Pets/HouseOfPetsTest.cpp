/*
 * Runs a house with nine pets and twenty items on the floor for 180 seconds and looks at the pets
 * once a second. Each pet that has arrived must be right at its point, and by the end each must
 * have rested at two or more, some of them raised, without a teleport in the log.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "engine/physics/RigidBody.h"
#include "game/Pets/PetAI.h"
#include "game/Pets/PetsManager.h"
#include "game/PointsOfInterest/PointOfInterest.h"
#include "tests/game/GameWorld.h"

/// Puts an item on the floor, as if the player had dropped it.
static void Litter(Vec3 place) {
    const Ref<Entity> thing = Entity::New("Litter");
    // The layer and the body make it an obstacle like a real item.
    thing->layer = Layers::Index("Items");
    thing->SetPosition(place);
    thing->Add<BoxCollider>()->SetBox({0, 0.1f, 0}, Vec3(0.2f));
    thing->Add<RigidBody>();
}

TEST(HouseOfPets, AFullUntidyHouseKeepsMoving) {
    GameWorld world(R"({"entities": [{"expand": "WorldPlan", "file": "world/house.json"}]})");
    const Ref<PetsManager> manager = PetsManager::Instance();
    manager->defaultPets = {"name_cat1", "name_cat2", "name_pet1",  "name_pet2",  "name_pet3",
                            "name_pet4", "name_pet5", "name_pet22", "name_kitten"};
    manager->LoadOpenedPets({});
    const std::vector<Ref<Pet>> pets = manager->GetAllPets();
    ASSERT_EQ(pets.size(), 9u);
    for (int i = 0; i < 20; ++i) Litter({Random::Range(6.5f, 14.5f), 0.1f, Random::Range(10.5f, 16.0f)});

    std::map<Ref<Pet>, std::set<std::string>> visited;
    int high = 0;
    for (int second = 0; second < 180; ++second) {
        world.Run(1);
        for (const Ref<Pet>& pet : pets) {
            const PetBehaviourCondition& mind = *pet->Get<PetAI>()->Condition();
            // A pet without a point or with some path left is still on its way and is not
            // measured.
            if (!mind.poi || !mind.path.empty()) continue;
            EXPECT_LT(glm::distance(pet->GetEntity().Position(), mind.poi->GetEntity().Position()), 0.2f)
                << pet->Name() << " rests beside " << mind.poi->Name();
            // Only a name that is new for this pet counts, so one long rest on a raised point adds
            // 1 and not 1 for every second.
            if (visited[pet].insert(mind.poi->Name()).second) high += mind.poi->level > 0;
        }
    }
    for (const Ref<Pet>& pet : pets) EXPECT_GE(visited[pet].size(), 2u) << pet->Name();
    EXPECT_GT(high, 3);
    for (const std::string& line : world.log) EXPECT_EQ(line.find("Teleporting"), std::string::npos) << line;
}
