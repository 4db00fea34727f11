#include <gtest/gtest.h>

#include "game/Care/Bath.h"
#include "game/Care/CareItems.h"
#include "game/Pets/Pet.h"
#include "game/Wishes/Wish.h"
#include "game/Wishes/WishBehaviour.h"
#include "tests/game/GameWorld.h"

namespace {

/// The house's own tub, with a pet on the way to it.
struct Bathroom : GameWorld {
    Bathroom()
        : GameWorld(R"({"entities": [{"expand": "WorldPlan", "file": "world/house.json"},
          {"template": "pets/name_cat1", "name": "Cat", "position": [8.2, 0, 8.1]}, {"template": "pets/name_cat2", "name": "Other", "position": [8.2, 0, 7.4]}]})"),
          bath(Find<Bath>("bath-tub")),
          dirt(Find<DirtyScript>("Cat")),
          soap(Find<Item>("shampoo")) {
        Frames(2);
    }
    void PutIn(const char* pet) const { bath->Apply(Find<Item>(pet), nullptr); }
    void TurnWaterOn() const { bath->waterSwitch->Apply(nullptr, nullptr); }
    Ref<WishBehaviour> Wish(const std::string& kind, const char* pet) const {
        const Ref<::Wish> wish = Find(pet)->Add<::Wish>();
        Templates::Load("wishes/" + kind)->Get<::Wish>()->SetupWish(*wish);
        wish->Run();
        return wish->Behaviour;
    }
    float HeightOf(const char* pet) const { return Find(pet)->Position().y; }
    Ref<Bath> bath;
    Ref<DirtyScript> dirt;
    Ref<Item> soap;
};

}  // namespace

TEST(Bath, HoldsOneDirtyPetUntilItIsRinsed) {
    Bathroom world;
    world.dirt->Dirty();
    EXPECT_TRUE(world.bath->CanApply(world.Find<Item>("Cat")));
    world.PutIn("Cat");
    world.Run(2);
    EXPECT_FALSE(world.bath->CanApply(world.Find<Item>("Other"))) << "taken";
    EXPECT_NEAR(world.HeightOf("Cat"), world.bath->placePoint->Position().y, 0.05f);

    // Soap brings the foam, water takes the dirt.
    world.bath->inBathBehaviour->Apply(world.soap, nullptr);
    world.Frames(2);
    EXPECT_TRUE(world.bath->bubbles->ActiveSelf());
    EXPECT_FLOAT_EQ(world.dirt->dirty(), 1);
    world.TurnWaterOn();
    EXPECT_TRUE(world.RunUntil(4, [&] { return world.dirt->dirty() == 0; }));
    EXPECT_FALSE(world.bath->bubbles->ActiveSelf());

    EXPECT_TRUE(world.RunUntil(6, [&] { return !world.bath->CurrentCharacter(); })) << "jumps out by itself";
    EXPECT_LT(world.HeightOf("Cat"), 0.1f);
    EXPECT_FALSE(world.Find("Cat")->Get<InteractableProvider>());
    EXPECT_FALSE(world.bath->inBathBehaviour->Active()) << "the tub no longer bears the pet's name";
}

TEST(Bath, IsFreeAgainWhenThePetIsTakenOutOrSentAway) {
    Bathroom world;
    world.dirt->Dirty();
    world.PutIn("Cat");
    world.Run(0.5);
    world.Find<Item>("Cat")->onTake(world.Find<Item>("Cat"));
    EXPECT_TRUE(world.bath->CanApply(world.Find<Item>("Other")));
    world.PutIn("Other");
    world.Find("Other")->SetActive(false);
    world.Frames(2);
    EXPECT_TRUE(world.bath->CanApply(world.Find<Item>("Cat")));
}

TEST(WashWish, RunsFromMudToJoy) {
    Bathroom world;
    const Ref<WishBehaviour> behaviour = world.Wish("WashWish", "Cat");
    ASSERT_TRUE(behaviour->valid);
    // Only where no other pet could want to settle beside it.
    EXPECT_TRUE(world.RunUntil(120, [&] { return behaviour->IsActive(); }));
    EXPECT_GT(world.dirt->dirty(), 0.98f);
    EXPECT_TRUE(behaviour->CanTakeAsItem());

    world.PutIn("Cat");
    EXPECT_TRUE(world.RunUntil(3, [&] { return world.bath->CanApply(world.soap); }));
    EXPECT_NEAR(world.HeightOf("Cat"), world.bath->placePoint->Position().y, 0.05f) << "in the tub, not on it";
    behaviour->Apply(world.soap, nullptr);
    EXPECT_FALSE(behaviour->CanTakeAsItem());
    EXPECT_FALSE(world.bath->CanApply(world.soap)) << "once is enough";
    world.Run(0.5);
    world.TurnWaterOn();
    EXPECT_TRUE(world.RunUntil(4, [&] { return behaviour->State() == WishBehaviourState::Satisfied; }));
    EXPECT_TRUE(world.RunUntil(12, [&] { return behaviour->State() == WishBehaviourState::Done; }));
    EXPECT_LT(world.HeightOf("Cat"), 0.1f);
}

TEST(WashWish, MayBeginInTheTub) {
    for (const float mud : {0.0f, 0.5f}) {
        SCOPED_TRACE(Format("put in with {0} of its mud", mud));
        Bathroom world;
        const Ref<WishBehaviour> behaviour = world.Wish("WashWish", "Cat");
        ASSERT_TRUE(world.RunUntil(120, [&] { return world.dirt->dirty() >= mud; }));
        ASSERT_FALSE(behaviour->IsActive());
        world.PutIn("Cat");
        world.Run(4);
        EXPECT_TRUE(behaviour->IsActive());
        EXPECT_NEAR(world.HeightOf("Cat"), world.bath->placePoint->Position().y, 0.05f) << "it hopped out";
        EXPECT_TRUE(world.bath->CanApply(world.soap));
        world.Find<Item>("Cat")->onTake(world.Find<Item>("Cat"));
        EXPECT_TRUE(world.bath->CanApply(world.Find<Item>("Other"))) << "nobody sits in it";
    }
}

TEST(ShowerWish, HasTheTubForItselfAndShakesOnTheFloor) {
    Bathroom world;
    const Ref<WishBehaviour> behaviour = world.Wish("ShowerWish", "Cat");
    ASSERT_TRUE(behaviour->valid);
    EXPECT_TRUE(world.RunUntil(30, [&] { return behaviour->IsActive(); }));
    EXPECT_FALSE(world.bath->CanApply(world.Find<Item>("Other"))) << "they would sit in one another";
    world.TurnWaterOn();
    world.Run(2);
    EXPECT_TRUE(behaviour->IsActive()) << "water alone does not do it";
    behaviour->Apply(world.soap, nullptr);
    world.Frames(2);
    EXPECT_TRUE(world.bath->bubbles->ActiveSelf());
    world.Run(2);
    world.TurnWaterOn();
    EXPECT_TRUE(world.RunUntil(4, [&] { return behaviour->State() == WishBehaviourState::Satisfied; }));
    world.Frames(2);
    EXPECT_FALSE(world.bath->bubbles->ActiveSelf()) << "no foam without soap";
    world.Run(4.5);
    ASSERT_EQ(behaviour->State(), WishBehaviourState::Satisfied) << "still shaking itself";
    EXPECT_LT(world.HeightOf("Cat"), 0.1f);
    EXPECT_TRUE(world.RunUntil(6, [&] { return behaviour->State() == WishBehaviourState::Done; }));
    EXPECT_TRUE(world.bath->CanApply(world.Find<Item>("Other")));
}
