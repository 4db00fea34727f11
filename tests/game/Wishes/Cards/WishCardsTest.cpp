#include <gtest/gtest.h>

#include "game/Common/SceneObject.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Scenes/GameController.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/Cards/WishesListUI.h"
#include "game/Wishes/Wish.h"
#include "game/Wishes/WishesManager.h"
#include "tests/game/GameWorld.h"
#include "tests/game/RunningGame.h"
#include "tests/game/TestWishGuide.h"

namespace {

/// A wish for which the test sets the player's progress.
class CardTestWish final : public WishBehaviour {
public:
    void Run(Ref<PointOfInterest>) override { valid = true; }
    void Begin() { Activate(); }
    int step = 0;
};
class CardTestChecker final : public WishChecker {
    int WaitedStep(int) override { return static_cast<CardTestWish&>(*wish).step; }
};

/// Records what the checker reports to a story's panel.
struct Story final : Component, IBirthOfPetView, IObjective {
    std::string GetSubtaskByIndex(int index) const override { return std::to_string(index); }
    Event<>& OnSatisfied() override { return onSatisfied; }
    void SetDescription(EDescriptionType kind) override {
        told += kind == EDescriptionType::WISH_COMPLETED ? "completed" : "?";
    }
    void UpdateWishDescription(const std::string& subtask, bool isAdvancing) override {
        told += subtask + (isAdvancing ? "+ " : "- ");
    }
    Event<> onSatisfied;
    std::string told;
};

struct CardWorld : GameWorld {
    CardWorld()
        : GameWorld(R"({"entities": [
        {"name": "Kind", "active": false, "components": [
            {"type": "Wish", "wishName": "hungry", "wishBehaviour": "Kind@CardTestWish", "subtasks": ["take", "fill", "wait"]},
            {"type": "CardTestWish", "wishId": "hungry", "wishAnalyticsName": "hungry", "checker": "CardTestChecker"}]},
        {"name": "A"}, {"name": "B"},
        {"name": "List", "components": [{"type": "Element"}, {"type": "WishesListUI", "wishboxTemplate": "template:wishes/WishBox"}]}]})") {
        Frames(1);
    }
    Ref<Wish> Begin(const char* name) {
        const Ref<Wish> wish = Find(name)->Add<Wish>();
        Find<Wish>("Kind")->SetupWish(*wish);
        wish->Run();
        Behaviour(wish).Begin();
        return wish;
    }
    static CardTestWish& Behaviour(const Ref<Wish>& wish) { return static_cast<CardTestWish&>(*wish->Behaviour); }
    int Cards() const { return int(Scenes::FindAll<WishBox>().size()); }
    /// "x" done, "-" failed, "." open.
    static std::string Ticks(const Ref<WishBox>& box) {
        std::string ticks;
        for (const Ref<Subline>& line : box->Sublines())
            if (line->GetEntity().ActiveSelf()) ticks += ".x-"[int(line->Shown())];
        return ticks;
    }
};

}  // namespace

REGISTER(CardTestWish, WishBehaviour)
REGISTER(CardTestChecker, WishChecker)
REGISTER(Story)

TEST(WishCards, StepsAreTickedAsFarAsThePlayerIs) {
    CardWorld world;
    const Ref<Wish> wish = world.Begin("A");
    const Ref<WishBox> box = world.Find<WishBox>();
    world.Frames(2);
    EXPECT_EQ(world.Ticks(box), "...");
    world.Behaviour(wish).step = 1;
    world.Frames(1);
    EXPECT_EQ(world.Ticks(box), "x..") << "the first at once";
    world.Behaviour(wish).step = 2;
    world.Frames(5);
    EXPECT_EQ(world.Ticks(box), "x..") << "later ones must last";
    world.Frames(1);
    EXPECT_EQ(world.Ticks(box), "xx.");
    world.Behaviour(wish).step = 0;
    world.Frames(6);
    EXPECT_EQ(world.Ticks(box), "--.") << "put down again";

    box->InsertSubline(1, "and something else");
    EXPECT_EQ(world.Ticks(box), "-.-.");
    box->SetSubline(5, "at last");
    box->SetNumVisibleSublines(2);
    EXPECT_EQ(world.Ticks(box), "-.");
}

TEST(WishCards, AFailedWishTakesItsCardAlong) {
    CardWorld world;
    const Ref<Wish> first = world.Begin("A");
    world.Begin("B");
    const Ref<WishBox> card = world.Find<WishBox>();
    ASSERT_TRUE(card->Unfolded());
    Events<WishEvents>::Invoke(WishEvents::OnWishFailed, first);
    Events<WishEvents>::Invoke(WishEvents::OnWishRemoved, first);
    Destroy(first);
    world.Run(0.6);
    EXPECT_EQ(world.Ticks(card), "---") << "the player must see it";
    EXPECT_EQ(world.Cards(), 2);
    world.Run(0.5);
    EXPECT_EQ(world.Cards(), 1);
    EXPECT_TRUE(world.Find<WishBox>()->Unfolded()) << "the next one is open";
}

TEST(WishCards, NoneOpensByItselfWhileThePawLeadsThroughTheKittensStory) {
    CardWorld world;
    const Ref<TestWishGuide> guide = Entity::New("Guide")->Add<TestWishGuide>();
    guide->GetEntity().Add<SceneObject>()->obj = guide;
    const Ref<Wish> first = world.Begin("A");
    world.Begin("B");
    const Ref<WishBox> open = world.Find<WishBox>();
    ASSERT_TRUE(open->Unfolded());
    guide->guided = world.Find("List")->Add<CardTestWish>();  // a task belongs to no Wish
    Events<WishEvents>::Invoke(WishEvents::OnWishRemoved, first);
    world.Run(0.5);
    ASSERT_EQ(world.Cards(), 1);
    EXPECT_FALSE(world.Find<WishBox>()->Unfolded());
}

TEST(WishCards, AnOldWishDoesNotTickTheNextOnesCard) {
    CardWorld world;
    const Ref<Wish> old = world.Begin("A");
    world.Behaviour(old).step = 3;
    world.Frames(8);
    Events<WishEvents>::Invoke(WishEvents::OnWishRemoved, old);
    world.Frames(1);
    world.Begin("B");  // the new wish gets the card that was just being removed
    world.Behaviour(old).step = 0;
    world.Frames(20);
    EXPECT_EQ(world.Ticks(world.Find<WishBox>()), "...");
}

TEST(WishCards, ACardThatChangesHandsWithinAFrameIsOpen) {
    CardWorld world;
    const Ref<Wish> old = world.Begin("A");
    world.Frames(2);
    world.Behaviour(old).step = 2;
    Events<WishEvents>::Invoke(WishEvents::OnWishRemoved, old);
    world.Begin("B");
    world.Frames(1);
    EXPECT_EQ(world.Ticks(world.Find<WishBox>()), "...");
}

TEST(WishCards, GoOnTickingAfterTheyWereOutOfSight) {
    CardWorld world;
    const Ref<Wish> wish = world.Begin("A");
    world.Frames(2);
    world.Find("List")->SetActive(false);  // the cards are hidden while a kitten is born
    world.Frames(2);
    world.Find("List")->SetActive(true);
    world.Behaviour(wish).step = 1;
    world.Frames(1);
    EXPECT_EQ(world.Ticks(world.Find<WishBox>()), "x..");
}

TEST(WishChecker, TellsAStorysPanelOfItsSteps) {
    CardWorld world;
    const Ref<Story> story = world.Find("B")->Add<Story>();
    const Ref<Wish> wish = world.Begin("A");
    world.Find("A")->Add<CardTestChecker>()->SetUp(wish->Behaviour, story, story);
    for (const int step : {2, 1}) {
        world.Behaviour(wish).step = step;
        world.Frames(8);
    }
    story->onSatisfied();
    story->onSatisfied();
    EXPECT_EQ(story->told, "2+ 1- completed");
}

using WishCardsInTheGame = RunningGame;
TEST_F(WishCardsInTheGame, AWishWithoutRoomForItsCardIsPaidToo) {
    const Ref<WishesManager> wishes = WishesManager::Instance();
    Scenes::Find<WishesListUI>()->most = 0;
    ASSERT_TRUE(world->RunUntil(60, [&] { return wishes->HasActiveWish(); }));
    int claims = 0;
    Events<GameEvents>::AddListener(GameEvents::OnScoresClaimed, Callback<>(nullptr, [&] { ++claims; }));
    wishes->CharactersList().front().currentWish->Behaviour->Satisfied();
    world->Run(1);
    EXPECT_EQ(GameController::Instance()->Progression()->Score(), 1);
    EXPECT_EQ(claims, 1) << "else its hearts would hold up the next wishes for ever";
}
