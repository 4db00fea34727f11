#include <gtest/gtest.h>

#include "game/Actions/GameActionsManager.h"
#include "game/Catnap/CarryingCat.h"
#include "game/Catnap/CarryingPlayer.h"
#include "game/Catnap/Catnap.h"
#include "game/Catnap/CatnapAppear.h"
#include "game/Catnap/CatnapMeeting.h"
#include "game/Catnap/CatnapRage.h"
#include "game/Catnap/CatnapTimer.h"
#include "game/Catnap/HypnotizeCat.h"
#include "game/Common/StringConstants.h"
#include "game/Hands/TakeItemAbility.h"
#include "tests/game/GameWorld.h"

/// Begins when the pet has reached its place, as wishes do.
class CalledBehaviour final : public PetBehaviour {
public:
    int priority() const override { return 10; }
    bool IsValid(PetBehaviourCondition& blackboard) override { return running || blackboard.path.empty(); }
};
REGISTER(CalledBehaviour, PetBehaviour)

namespace {

/// The creature on its lawn, in a scene that can also be started by hand.
struct Lawn : GameWorld {
    Lawn() : GameWorld("try/nap.scene") { Run(0.5); }
    Ref<TakeItemAbility> Paws() { return Find<TakeItemAbility>("Player"); }
    Ref<Item> Thing(const char* name) { return Find(name)->Get<Item>(); }
    Ref<Item> Take(const char* name) {
        Paws()->Take(Thing(name));
        Frames(1);
        return Thing(name);
    }
    Ref<CatnapAI> Creature() { return Scenes::Find<CatnapAI>(); }

    /// Describes what the player is allowed to do, and the state of player and pet. It must be the same before and
    /// after each test.
    std::string Freedom() {
        const Ref<GameActionsManager> actions = GameActionsManager::Instance();
        std::string answer;
        for (const Ref<GameAction>& action : {actions->playerMovement, actions->playerRotation, actions->lockInterface,
                                              actions->takeItem, actions->applyItem, actions->throwItem})
            answer +=
                action->IsActionAllowed(Thing("Mirror")) && action->IsActionAllowed(Thing("Massager")) ? "yes " : "no ";
        const Ref<CharacterBody> body = Find<CharacterBody>("Player");
        answer += Format("player {0} {1} ", body->Enabled(), body->Radius());
        const Ref<Entity> pet = Find("Midnight");
        return answer + Format("pet {0} {1} {2} {3} {4}", pet->Active(), bool(pet->Parent()), pet->Get<Item>()->busy,
                               pet->Get<CharacterBody>()->Enabled(),
                               pet->GetInChildren<ModelRenderer>()->GetFloat("_SpiralEyes"));
    }
};

}  // namespace

TEST(Catnap, WhoeverItLeavesInTheMiddleIsFree) {
    const std::pair<const char*, void (*)(Lawn&)> games[] = {
        {"ride", [](Lawn& lawn) { lawn.Creature()->Get<CarryingPlayer>()->Activate(lawn.Paws()); }},
        {"massage",
         [](Lawn& lawn) { lawn.Creature()->Get<MassageCatnap>()->Activate(lawn.Take("Massager"), lawn.Paws()); }},
        {"mirror",
         [](Lawn& lawn) { lawn.Creature()->Get<MirroringCatnap>()->Activate(lawn.Take("Mirror"), lawn.Paws()); }},
        {"hypnosis",
         [](Lawn& lawn) { lawn.Creature()->Get<HypnotizeCat>()->Activate(lawn.Take("Midnight"), lawn.Paws()); }},
        {"pet on its back",
         [](Lawn& lawn) { lawn.Creature()->Get<CarryingCat>()->Activate(lawn.Take("Midnight"), lawn.Paws()); }},
    };
    const std::pair<const char*, void (*)(Lawn&)> ends[] = {
        {"sent away", [](Lawn& lawn) { lawn.Creature()->StartDeactivate(); }},
        {"teleported",
         [](Lawn& lawn) {
             lawn.Creature()->Condition()->SetTeleporting(true);
             lawn.Creature()->Get<CarryingPlayer>()->StartDismount();  // nothing else moves it from under its rider
         }},
        {"destroyed", [](Lawn& lawn) { Destroy(lawn.Creature()->EntityRef()); }},
    };
    for (const auto& [game, begin] : games)
        for (const auto& [end, finish] : ends)
            for (const double after : {0.0, 1.2, 4.0}) {
                SCOPED_TRACE(Format("{0}, {1} after {2} s", game, end, after));
                Lawn lawn;
                const std::string before = lawn.Freedom();
                begin(lawn);
                lawn.Run(after);
                finish(lawn);
                lawn.Run(9);  // a hypnotised pet may still see stars for some seconds
                lawn.RunUntil(20, [&] { return lawn.Freedom() == before; });  // and so may a game begun anew elsewhere
                EXPECT_EQ(lawn.Freedom(), before);
            }
}

TEST(Catnap, PetsThatAreCalledMeanwhileWalkThereAfterwards) {
    const std::pair<const char*, void (*)(Lawn&)> games[] = {
        {"hypnosis",
         [](Lawn& lawn) { lawn.Creature()->Get<HypnotizeCat>()->Activate(lawn.Take("Midnight"), lawn.Paws()); }},
        {"ride", [](Lawn& lawn) { lawn.Creature()->Get<CarryingCat>()->Activate(lawn.Take("Midnight"), lawn.Paws()); }},
    };
    for (const auto& [game, begin] : games) {
        SCOPED_TRACE(game);
        Lawn lawn;
        begin(lawn);
        lawn.Run(1);
        const Ref<Entity> pet = lawn.Find("Midnight"), place = Entity::New("Bowl");
        place->SetPosition({9, 0, -4});
        const Ref<CalledBehaviour> wish = pet->Add<CalledBehaviour>();
        pet->Get<PetAI>()->AddBehavior(wish);
        pet->Get<PetAI>()->Condition()->SetPointOfInterest(place->Add<PointOfInterest>(), wish, "test", false, "Cat");
        ASSERT_TRUE(lawn.RunUntil(60, [&] { return wish->running; }));
        EXPECT_LT(glm::distance(pet->Position(), place->Position()), 0.2f);
    }
}

TEST(Catnap, IsAngryAboutWhateverFliesAtIt) {
    for (const char* thing : {"Ball", "Midnight"}) {
        SCOPED_TRACE(thing);
        Lawn lawn;
        const std::shared_ptr<PetBehaviourCondition> mind = lawn.Creature()->Condition();
        mind->Disable();
        mind->idleTimer = 60;
        lawn.Find("Player")->SetPlace(lawn.Creature()->GetEntity().Position() - FORWARD * 3.5f, NO_TURN);
        lawn.Take(thing);
        lawn.Run(1);
        lawn.Paws()->Throw(TakeItemAbility::ThrowSpeed, true);
        EXPECT_TRUE(lawn.RunUntil(3, [&] { return lawn.Creature()->Get<CatnapRageMode>()->IsActive(); }));
    }
}

TEST(Catnap, WalksRoundWhoeverStandsInItsWay) {
    struct Row {
        const char* name;
        Vec3 player;
        float fromGoal;  // metres, at which it ends its walk
    };
    const Row rows[] = {{"right before its face", {0, 0, 3.6f}, 0},
                        {"half way", {0.4f, 0, 6}, 0},
                        {"on the spot where it wants to sit", {0, 0, 10}, 1.3f}};
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        Lawn lawn;
        const std::shared_ptr<PetBehaviourCondition> mind = lawn.Creature()->Condition();
        const Ref<Entity> player = lawn.Find("Player"), creature = lawn.Creature()->EntityRef(),
                          goal = lawn.Find("Far");
        creature->SetPlace({0, 0, 2}, NO_TURN);
        player->SetPosition(row.player);
        mind->SetPointOfInterest(goal->Get<PointOfInterest>(), nullptr, "test", false, "Catnap");
        mind->idleTimer = 0;
        float nearest = 9;
        EXPECT_TRUE(lawn.RunUntil(20, [&] {
            nearest = std::min(nearest, glm::distance(player->Position(), creature->Position()));
            return mind->path.empty();
        }));
        EXPECT_GT(nearest, 1.2f) << "the player sees its head from inside";
        EXPECT_NEAR(glm::distance(goal->Position(), creature->Position()), row.fromGoal, 0.15f);
    }
}

TEST(Catnap, TakesWhatFits) {
    Lawn lawn;
    const Ref<Catnap> body = lawn.Creature()->Get<Catnap>();
    const Ref<Saddle> saddle = Scenes::Find<Saddle>();
    EXPECT_FALSE(body->CanInteract(nullptr)) << "empty paws are for the saddle";
    EXPECT_TRUE(saddle->CanApply(nullptr));
    EXPECT_TRUE(body->CanInteract(lawn.Thing("Mirror")));
    EXPECT_FALSE(saddle->CanInteract(lawn.Thing("Mirror")));
    EXPECT_FALSE(body->CanInteract(lawn.Thing("Ball")));

    lawn.Creature()->Get<CatnapHitDetector>()->Hit();
    lawn.Run(0.2);
    EXPECT_FALSE(saddle->CanApply(nullptr)) << "nobody mounts it in rage";
    EXPECT_TRUE(saddle->CanApply(lawn.Thing("Midnight"))) << "pets may, even then";
    EXPECT_FALSE(body->CanApply(lawn.Thing("Midnight")));

    lawn.Creature()->StartDeactivate();
    EXPECT_FALSE(saddle->CanApply(lawn.Thing("Midnight"))) << "it is leaving";
}

TEST(CatnapTimer, GoesOnWithWhatIsLeft) {
    struct Row {
        const char* name;
        std::string saved;
        bool resumes;
    };
    const auto ago = [](double seconds) { return (Calendar::UtcNow() - TimeSpan::Seconds(seconds)).Text() + "Z"; };
    GameWorld world(R"({"entities": [{"name": "Chair", "components": [{"type": "CatnapTimer", "_duration": 300}]}]})");
    const Row rows[] = {{"never called", "", false},
                        {"two minutes ago", ago(120), true},
                        {"nearly over", ago(299.5), false},
                        {"clock set back", ago(-500), true},
                        {"damaged", "soon", false}};
    const Ref<CatnapTimer> timer = world.Find<CatnapTimer>("Chair");
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        Saved<std::string>(StringConstants::TimerStartTimeKey).Set(row.saved);
        EXPECT_EQ(timer->ShouldResumeTimer(), row.resumes);
    }
}

// The window in which the player pays for more time pauses the game before the old time has run out.
TEST(CatnapTimer, CanBeReadAgainWhenTheCreatureMayStayLonger) {
    GameWorld world(R"({"entities": [
        {"name": "Chair", "components": [{"type": "CatnapTimer", "_duration": 2, "_billboard": "Clock"}]},
        {"name": "Clock", "active": false, "components": [{"type": "Label"}, {"type": "WorldTimerView", "root": ".", "timeText": "."}]}]})");
    const Ref<CatnapTimer> timer = world.Find<CatnapTimer>("Chair");
    timer->TimeEnded.Add({timer.Get(), [] { Time::SetScale(0); }});
    timer->StartTimer();
    ASSERT_TRUE(world.RunUntil(5, [] { return Time::Scale() == 0; }));
    timer->StartTimer();
    Time::SetScale(1);
    world.Run(1);
    EXPECT_TRUE(world.Find("Clock")->Active());
}
