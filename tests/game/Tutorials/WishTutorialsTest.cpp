#include <gtest/gtest.h>

#include "engine/ui/Canvas.h"
#include "game/Common/SceneObject.h"
#include "game/Markers/TutorialManager.h"
#include "game/Tutorials/WishTutorialController.h"
#include "tests/Allocations.h"
#include "tests/game/GameWorld.h"

/// A wish that begins and ends when the test says so.
class GuidedTestWish : public WishBehaviour {
public:
    void Run(Ref<PointOfInterest>) override { valid = true; }
    void Begin() { Activate(); }
};
class OtherGuidedTestWish final : public GuidedTestWish {};

/// How many steps are done.
class TestProgress final : public Component, public ITutorialStepChecker {
public:
    bool IsStepDone(int step) override { return step < done; }
    int done = 0;
};

REGISTER(GuidedTestWish, WishBehaviour)
REGISTER(OtherGuidedTestWish, WishBehaviour)
REGISTER(TestProgress)

namespace {

/// Two kinds of wishes with two steps each; four things.
struct GuideWorld : GameWorld {
    GuideWorld()
        : GameWorld(R"({"entities": [
        {"name": "Camera", "components": [{"type": "CameraView"}]},
        {"name": "Layer", "components": [{"type": "Canvas"}, {"type": "Element"}]},
        {"name": "Markers", "components": [{"type": "TutorialManager", "markersParent": "Layer", "pointerTemplate": "template:ui/AnimationPointer"}]},
        {"name": "Food", "components": [{"type": "TutorialElement", "elementID": "Food"}]}, {"name": "Bowl", "components": [{"type": "TutorialElement", "elementID": "Bowl"}]},
        {"name": "Bottle", "components": [{"type": "TutorialElement", "elementID": "Bottle"}]},
        {"name": "Milo", "components": [{"type": "GuidedTestWish", "wishId": "hungry"}]},
        {"name": "Luna", "components": [{"type": "OtherGuidedTestWish", "wishId": "thirsty"}]},
        {"name": "Otto", "components": [{"type": "GuidedTestWish", "wishId": "bored"}]},
        {"name": "Guide", "components": [{"type": "WishTutorialController"}], "children": [
          {"name": "hungry", "components": [{"type": "TestProgress"}, {"type": "WishTutorial", "tutorialName": "hungry", "steps": [
            {"targetID": "Food", "checkerObject": ".@TestProgress"}, {"targetID": "Bowl", "checkerObject": ".@TestProgress"}]}]},
          {"name": "thirsty", "components": [{"type": "TestProgress"}, {"type": "WishTutorial", "tutorialName": "thirsty", "steps": [
            {"targetID": "Bottle", "checkerObject": ".@TestProgress"}, {"targetID": "Pet", "checkerObject": ".@TestProgress"}]}]}]}]})") {
        guide = Find<WishTutorialController>();
        Initialize(*guide);
        guide->OnChangeTutorial.Add(Callback<Ref<WishBehaviour>>(
            guide.Get(), [this](Ref<WishBehaviour> wish) { told += wish ? wish->Name() + " " : "- "; }));
    }
    GuidedTestWish& Wish(const char* pet) { return *GameWorld::Find<GuidedTestWish>(pet); }
    void Begin(const char* pet) {
        Wish(pet).Begin();
        guide->ActivateForWishBehaviour(&Wish(pet));
    }
    void Progress(const char* kind, int done) {
        GameWorld::Find<TestProgress>(kind)->done = done;
        Frames(2);
    }
    /// Everything that a paw points at.
    std::string Pointed() {
        std::string names;
        for (const char* thing : {"Food", "Bowl", "Bottle", "Milo", "Luna"})
            if (const Ref<Entity> found = GameWorld::Find(thing);
                found && TutorialManager::Instance()->AnimationMarkerHasInCat(found))
                names += std::string(thing) + " ";
        return names;
    }
    Ref<WishTutorialController> guide;
    std::string told;
};

}  // namespace

TEST(WishTutorials, PointAtTheFirstStepThatIsNotDone) {
    GuideWorld world;
    int advanced = 0;
    const Ref<WishTutorial> hungry = world.GameWorld::Find<WishTutorial>("hungry");
    hungry->OnNextStep.Add(Callback<Ref<WishTutorial>>(hungry.Get(), [&advanced](Ref<WishTutorial>) { ++advanced; }));
    world.Begin("Milo");
    world.Frames(1);
    EXPECT_EQ(world.Pointed(), "Food ");
    world.Progress("hungry", 1);
    EXPECT_EQ(world.Pointed(), "Bowl ");
    EXPECT_EQ(advanced, 2);
    world.Progress("hungry", 0);
    EXPECT_EQ(world.Pointed(), "Food ") << "it was put down again";
    EXPECT_EQ(advanced, 2);
    world.Progress("hungry", 2);
    EXPECT_EQ(world.Pointed(), "");

    world.Progress("hungry", 0);
    world.Destroy("Food");
    world.Frames(2);
    EXPECT_EQ(world.Pointed(), "") << "the paw goes with its thing";
    Entity::New("Food")->Add<TutorialElement>();
    world.Find("Food")->Get<TutorialElement>()->elementID = "Food";
    TutorialManager::Instance()->AddElement(world.Find("Food")->Get<TutorialElement>());
    world.Run(0.6);
    EXPECT_EQ(world.Pointed(), "Food ") << "and finds the next one";
}

TEST(WishTutorials, OneAtATimeLeads) {
    GuideWorld world;
    world.Begin("Otto");  // there is no tutorial for this wish
    world.Begin("Milo");
    world.Begin("Luna");
    world.Progress("thirsty", 1);
    EXPECT_EQ(world.Pointed(), "Food ")
        << "the first one with a tutorial, though the paws hold what the next one needs";
    world.Progress("thirsty", 0);
    world.Run(0.3);
    world.Progress("thirsty", 1);
    EXPECT_EQ(world.Pointed(), "Luna ") << "the player gets on with another wish";
    world.guide->StartWishTutorial(&world.Wish("Milo"));
    EXPECT_EQ(world.Pointed(), "Food ") << "its card was tapped";
    EXPECT_EQ(world.told, "Milo Luna Milo ");

    world.guide->StopWishTutorial(&world.Wish("Luna"));
    EXPECT_EQ(world.Pointed(), "Food ") << "another card was folded";
    world.guide->StopWishTutorial(&world.Wish("Milo"));
    EXPECT_EQ(world.Pointed(), "");
    world.guide->StartWishTutorial(&world.Wish("Milo"));
    EXPECT_EQ(world.Pointed(), "Food ");
    EXPECT_EQ(world.told, "Milo Luna Milo ") << "folding changes nobody's turn";

    world.Wish("Milo").Satisfied();
    world.Frames(2);
    EXPECT_EQ(world.Pointed(), "Luna ") << "the oldest that waits";
    EXPECT_EQ(SaveHolder::SaveService()->GetInt("NumTutorshungry", 0), 1);
    world.Destroy("Luna");
    world.Frames(3);
    EXPECT_EQ(world.Pointed(), "");
    EXPECT_EQ(world.guide->GuidedWish(), nullptr);
}

TEST(WishTutorials, AStoryGoesBeforeOrdinaryWishes) {
    GuideWorld world;
    world.Begin("Milo");
    world.Begin("Luna");
    world.Frames(2);
    // The mother in the kitten's story has the same kind of wish, but another tutorial.
    const Ref<Entity> mother = Entity::New("Mother");
    const Ref<GuidedTestWish> wish = mother->Add<GuidedTestWish>();
    wish->wishId = "mother";
    wish->TutorialPriority = 1;
    const Ref<WishTutorial> own = Entity::New("MothersTutorial")->Add<WishTutorial>();
    own->tutorialName = "mother";
    own->steps.resize(1);
    own->steps[0].targetID = "Pet";
    world.guide->tutorials.push_back(own);
    wish->Begin();
    world.guide->ActivateForWishBehaviour(wish);
    world.Frames(2);
    EXPECT_EQ(world.guide->GuidedWish(), &world.Wish("Milo")) << "the player is busy";
    world.guide->StartWishTutorial(&world.Wish("Luna"));
    world.Wish("Luna").Satisfied();
    world.Frames(2);
    EXPECT_EQ(world.guide->GuidedWish(), wish) << "though Milo has waited longer";
    world.guide->StartWishTutorial(&world.Wish("Milo"));
    world.Run(0.3);
    world.Progress("hungry", 1);
    EXPECT_EQ(world.guide->GuidedWish(), wish);
    world.guide->RemoveForWishBehaviour(wish);
    EXPECT_FALSE(TutorialManager::Instance()->AnimationMarkerHasInCat(mother));
}

TEST(WishTutorials, FiveAtOnceAllocateNothing) {
    GuideWorld world;
    for (int i = 0; i < 5; ++i) {
        const std::string name = "kind" + std::to_string(i);
        const Ref<GuidedTestWish> wish = Entity::New("Pet" + name)->Add<GuidedTestWish>();
        const Ref<WishTutorial> tutorial = Entity::New(name)->Add<WishTutorial>();
        wish->wishId = tutorial->tutorialName = name;
        tutorial->steps.resize(3);
        tutorial->steps[0].targetID = i % 2 ? "Pet" : "Food";
        world.guide->tutorials.push_back(tutorial);
        wish->Begin();
        world.guide->ActivateForWishBehaviour(wish);
    }
    world.Run(2);
    ASSERT_EQ(world.guide->ActiveTutorials().size(), 5u);
    int quiet = 0;
    for (int frame = 0; frame < 240; ++frame) {
        const long before = AllocationCount();
        world.Frames(1);
        quiet += AllocationCount() == before;
    }
    EXPECT_GT(quiet, 220) << "only a new picture of the paw may";
}
