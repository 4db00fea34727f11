#include "game/UniquePets/UniquePetPoint.h"

#include <gtest/gtest.h>

#include "tests/game/GameWorld.h"

namespace {

Ref<UniquePetConfig> Cat(int number) {
    return Assets::Load<UniquePetConfig>("UniquePetConfig" + std::to_string(number));
}

/// Two groups of two places.
struct Places : GameWorld {
    Places()
        : GameWorld(R"({"entities": [
        {"name": "P1", "active": false, "components": [{"type": "UniquePetPoint", "pointConfig": "UniquePetPointConfig"}]},
        {"name": "P2", "active": false, "components": [{"type": "UniquePetPoint", "pointConfig": "UniquePetPointConfig"}]},
        {"name": "P3", "active": false, "components": [{"type": "UniquePetPoint", "pointConfig": "UniquePetPointConfig"}]},
        {"name": "P4", "active": false, "components": [{"type": "UniquePetPoint", "pointConfig": "UniquePetPointConfig"}]},
        {"name": "A", "components": [{"type": "RandomPetPoint", "points": ["P1", "P2"], "otherPoint": "B"}]},
        {"name": "B", "components": [{"type": "RandomPetPoint", "points": ["P3", "P4"], "otherPoint": "A"}]}
    ]})") {
        for (const char* name : {"P1", "P2", "P3", "P4"}) At(name).Initialize();
        for (const char* name : {"A", "B"}) Find<RandomPetPoint>(name)->Initialize();
    }
    UniquePetPoint& At(const std::string& name) const { return *Find<UniquePetPoint>(name); }
    std::string Shown() const {
        std::string skins;
        for (const char* name : {"P1", "P2", "P3", "P4"})
            if (At(name).GetEntity().Active()) skins += At(name).GetCurrentSkinId().substr(7) + " ";
        return skins;
    }
};

}  // namespace

TEST(UniquePetPoint, TwoGroupsDoNotShowTheSameCat) {
    Places world;
    world.At("P1").Spawn(Cat(1));
    world.At("P3").Spawn(Cat(1));
    world.At("P4").Spawn(Cat(2));
    EXPECT_EQ(world.Shown(), "") << "not before there are enough hearts";
    for (const char* name : {"A", "B"}) world.Find<RandomPetPoint>(name)->SetEnabled(true);
    for (int level = 0; level < 10; ++level) {
        EXPECT_EQ(world.Shown(), "pet1 pet2 ");
        world.Find<RandomPetPoint>("B")->Randomize();
    }
}

TEST(UniquePetPoint, ANewOneComesWhenOneHasMovedIn) {
    Places world;
    world.At("P1").Spawn(Cat(1));
    world.At("P2").Spawn(Cat(3));
    world.Find<RandomPetPoint>("A")->SetEnabled(true);
    const std::string first = world.Shown();
    world.At(first == "pet1 " ? "P1" : "P2").BoughtHandler();
    EXPECT_EQ(world.Shown(), "");
    world.Run(3.1);
    EXPECT_EQ(world.Shown(), first == "pet1 " ? "pet3 " : "pet1 ");
}
