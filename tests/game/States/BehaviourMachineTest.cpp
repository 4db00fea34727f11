#include <gtest/gtest.h>

#include "game/States/BehaviourMachine.h"
#include "tests/game/GameWorld.h"

namespace {
std::string diary;

struct Nap : BehaviourState {
    void Enter() override { BehaviourState::Enter(), diary += "in "; }
    void Exit() override { BehaviourState::Exit(), diary += "out "; }
    Routine Yawn() {
        diary += "yawn ";
        co_await NextFrame();
    }
    Routine Job() override {
        diary += "lie ";
        AWAIT(Yawn());
        diary += "sleep ";
    }
};
REGISTER(Nap)

/// Switches to the next state from inside its own job.
struct Restless : BehaviourState {
    Ref<BehaviourState> next;
    Routine Job() override {
        Get<BehaviourMachine>()->SetState(next);
        diary += "still here ";
        co_await NextFrame();
        diary += "never ";
    }
};
REGISTER(Restless)

const char* const CAT = R"({"entities": [{"name": "Cat",
    "components": [{"type": "BehaviourMachine"}, {"type": "Nap"}, {"type": "Restless"}]}]})";
}  // namespace

TEST(BehaviourMachine, StepsOnlyTheInnermostAndIsIdleAfterwards) {
    GameWorld world(CAT);
    diary.clear();
    const Ref<BehaviourMachine> machine = world.Find<BehaviourMachine>("Cat");
    machine->SetState(world.Find<Nap>("Cat"));
    const char* expected[] = {"in lie ", "in lie yawn ", "in lie yawn sleep out "};
    for (const char* lines : expected) {
        machine->UpdateState();
        EXPECT_EQ(diary, lines);
    }
    EXPECT_FALSE(machine->CurrentState());
}

TEST(BehaviourMachine, AJobMaySwitchToAnotherFromInside) {
    GameWorld world(CAT);
    diary.clear();
    const Ref<BehaviourMachine> machine = world.Find<BehaviourMachine>("Cat");
    const Ref<Restless> restless = world.Find<Restless>("Cat");
    restless->next = world.Find<Nap>("Cat");
    machine->SetState(restless);
    machine->UpdateState();
    machine->UpdateState();
    EXPECT_EQ(diary, "in still here lie ");
    EXPECT_TRUE(machine->CurrentState() == restless->next);
}
