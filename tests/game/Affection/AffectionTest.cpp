/*
 * Checks how the affection of pets rises, falls, decays and outlasts a pause, how it is shown by
 * emoji, and how a thrown item hits pets. The tests share a small world with two cats, a floor and
 * a ball, in which the managers are initialized by hand after the pets are loaded. They change
 * affection directly or through game events, let time run and read the value from the pet. A pet
 * starts at 0.5, which is also the floor of the slow decay.
 */
#include <gtest/gtest.h>

#include "game/Affection/AffectionManager.h"
#include "game/Affection/PetHitDetector.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Items/Item.h"
#include "game/Pets/PetsManager.h"
#include "game/Subscription/PetActivator.h"
#include "tests/game/GameWorld.h"

namespace {

/// Two pets and the manager of their affection.
struct Fond : GameWorld {
    // The order matters: the default pets are named before they are loaded, and they are loaded
    // and placed before the affection manager starts. The floor is one unit thick around y = -0.5,
    // so its top is at zero, where the cats stand.
    Fond()
        : GameWorld(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -0.5, 0], "size": [9, 1, 9]}]},
        {"name": "Affection", "components": [{"type": "AffectionManager", "emojiTemplate": "template:pets/Emoji"}, {"type": "PetHitDetector"}, {"type": "PetActivator"}]},
        {"name": "Ball", "position": [0, 1, -2], "components": [{"type": "Item"}, {"type": "RigidBody"}, {"type": "SphereCollider", "radius": 0.05}]}]})") {
        manager = PetsManager::Instance();
        manager->defaultPets = {"name_cat1", "name_cat2"};
        manager->LoadOpenedPets({});
        // The cats stand at x = 0 and x = 0.3, near enough for one ball to touch both.
        for (size_t i = 0; i < 2; ++i) manager->GetAllPets()[i]->GetEntity().SetPosition({float(i) * 0.3f, 0, 0});
        affection = Find<AffectionManager>("Affection");
        Initialize(*affection);
        Initialize(*Find<PetHitDetector>("Affection"));
        Frames(1);
    }
    // Announces the pets after they were loaded again. The tests that unload them call this by
    // hand after LoadOpenedPets.
    void PetsAreHereAgain() const { Events<GameEvents>::Invoke(GameEvents::OnPetsLoaded, manager->GetAllPets()); }
    Ref<Pet> Cat(int index) const { return manager->GetAllPets()[size_t(index)]; }
    Ref<PetsManager> manager;
    Ref<AffectionManager> affection;
};

}  // namespace

TEST(Affection, GrowsWithJoyAndSinksByItselfOnlySoFar) {
    Fond world;
    EXPECT_FLOAT_EQ(world.Cat(0)->affection, 0.5f);
    world.affection->ChangeAffection(world.Cat(0), 0.4f);
    world.affection->ChangeAffection(world.Cat(0), 0.4f);
    // 0.5 + 0.4 + 0.4 would be 1.3, so the value is capped at 1.
    EXPECT_FLOAT_EQ(world.Cat(0)->affection, 1);
    Events<GameEvents>::Invoke(GameEvents::OnWrongItem, world.Cat(1));
    // A wrong item costs 0.05 and may push the value below 0.5, which time alone does not do.
    EXPECT_FLOAT_EQ(world.Cat(1)->affection, 0.45f);
    world.Run(100);
    // A hundred seconds take about 0.01 from a pet that is above the floor.
    EXPECT_NEAR(world.Cat(0)->affection, 0.99f, 0.001f);
    EXPECT_FLOAT_EQ(world.Cat(1)->affection, 0.45f) << "below the floor nothing decays";
}

TEST(Affection, PetsForgetALittleWhileTheGameIsClosed) {
    // One hour away brings 0.9 down to 0.54. Ten hours would take it further, but the loss stops
    // at 0.5. A negative absence must neither take nor add anything.
    const struct {
        double hoursAway;
        float expected;
    } cases[] = {{1, 0.54f}, {10, 0.5f}, {-5, 0.9f}};  // the last: the clock was set back
    for (const auto& one : cases) {
        SCOPED_TRACE(one.hoursAway);
        Fond world;
        world.Cat(0)->affection = 0.9f;
        world.Run(1.1);
        world.manager->UnloadAllPets();
        world.Run(0.1);
        const std::string saved = SaveHolder::SaveService()->GetString("CM_LastTimeSave", "");
        // Moves the stored time instead of the clock: one hour earlier looks like an hour of
        // absence, and minus five hours puts it into the future.
        SaveHolder::SaveService()->SetString("CM_LastTimeSave",
                                             (*DateTime::Parse(saved) - TimeSpan::Hours(one.hoursAway)).Text());
        world.Run(2);  // the game starts some time before its pets are there
        world.manager->LoadOpenedPets({});
        world.PetsAreHereAgain();
        EXPECT_NEAR(world.Cat(0)->affection, one.expected, 0.002f);
    }
}

TEST(Affection, PetsThatJoinTheOthersAreFondToo) {
    Fond world;
    world.manager->UnloadAllPets();
    world.Find<PetActivator>("Affection")->TryActivate("Bought", "name_pet1");  // comes as soon as the others are there
    world.manager->LoadOpenedPets({});
    world.PetsAreHereAgain();
    const Ref<Pet> bought = world.manager->GetPet("Bought");
    ASSERT_TRUE(bought);
    world.affection->ChangeAffection(bought, 0.2f);
    // The new pet also starts at 0.5, and 0.2 more makes 0.7. This shows that the manager knows a
    // pet that was asked for while no others were loaded.
    EXPECT_FLOAT_EQ(bought->affection, 0.7f);
}

TEST(Affection, PetShowsWhatItFeelsForAMoment) {
    Fond world;
    const auto shown = [] { return Scenes::FindAll<EmojiMarker>().size(); };
    world.affection->ChangeAffection(world.Cat(0), 0.1f);
    world.affection->ChangeAffection(world.Cat(1), -0.1f);
    // The emoji does not appear in the same moment. It is there after 0.7 seconds and gone two
    // seconds later, for a gain as well as for a loss.
    EXPECT_EQ(shown(), 0u);
    world.Run(0.7);
    EXPECT_EQ(shown(), 2u);
    world.Run(2);
    EXPECT_EQ(shown(), 0u);
    world.affection->ChangeAffection(world.Cat(0), 0.1f);
    world.Run(0.7);
    // The argument includes markers that are switched off. There are still two after the third
    // change, so an old one was used again and no third was made.
    EXPECT_EQ(Scenes::FindAll<EmojiMarker>(true).size(), 2u) << "used again";
    Time::SetScale(0);
    // With the scale at zero, game time stands still during these frames, so the marker has to
    // count its own time by the real clock to disappear.
    world.Frames(120);
    EXPECT_EQ(shown(), 0u) << "a window has stopped the time";
    // The scale is global and would otherwise stop the time of later tests.
    Time::SetScale(1);
}

TEST(PetHits, AThrownThingHitsEachPetOnce) {
    Fond world;
    std::vector<Ref<Pet>> hit;
    Events<GameEvents>::AddListener(
        GameEvents::OnPetHitted, Callback<Ref<Pet>>(world.affection.Get(), [&](Ref<Pet> pet) { hit.push_back(pet); }));
    const Ref<Item> ball = world.Find<Item>("Ball");
    const auto throwOver = [&] {
        // The ball starts at x = 0.15, midway between the cats, and flies along z. At 5 units a
        // second it covers the 1.5 units to them in 0.3 seconds, half of the time that is run.
        ball->GetEntity().SetPosition({0.15f, 0.4f, -1.5f});
        ball->Get<RigidBody>()->SetVelocity({0, 1, 5});
        Events<GameEvents>::Invoke(GameEvents::OnItemThrown, ball);
        world.Run(0.6);
    };
    throwOver();
    EXPECT_EQ(hit.size(), 2u);
    throwOver();
    // Two more hits, not none: the pets already hit are remembered for one throw and forgotten
    // with the next.
    EXPECT_EQ(hit.size(), 4u);
}
