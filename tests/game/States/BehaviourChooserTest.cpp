#include <gtest/gtest.h>

#include "game/States/BehaviourChooser.h"
#include "game/States/BehaviourMachine.h"
#include "tests/game/GameWorld.h"

namespace {
/// A behaviour with a priority that the test sets. Some end as soon as they have begun.
struct Urge : BehaviourState {
    int priority() const { return strength; }
    int strength = 0;
    bool isPossible = true, givesUp = false;
    FIELDS(strength, isPossible, givesUp)
};
REGISTER(Urge)

struct Creature {
    explicit Creature(GameWorld& world) {
        for (const char* name : {"Sit", "Eat", "Play", "Sleep"}) urges.Add(world.Find<Urge>(name));
    }
    /// Names of all behaviours that were begun, until one kept running.
    std::string Decide() {
        std::string begun;
        urges.Choose([](Urge& urge) { return urge.isPossible; },
                     [&](const Ref<Urge>& urge) {
                         begun += urge->Name() + " ";
                         urge->running = !urge->givesUp;
                     });
        return begun;
    }
    BehaviourChooser<Urge> urges;
};

const char* const URGES = R"({"entities": [
    {"name": "Sit", "components": [{"type": "Urge", "strength": 0}]},
    {"name": "Eat", "components": [{"type": "Urge", "strength": 20, "givesUp": true}]},
    {"name": "Play", "components": [{"type": "Urge", "strength": 10}]},
    {"name": "Sleep", "components": [{"type": "Urge", "strength": 10}]}]})";
}  // namespace

TEST(BehaviourChooser, TakesTheMostImportantThatIsPossibleAndLasts) {
    GameWorld world(URGES);
    Creature cat(world);
    EXPECT_EQ(cat.Decide(), "Eat Play ") << "eating gave up at once; of equals the first goes";

    world.Find<Urge>("Play")->isPossible = false;
    world.Find<Urge>("Sit")->strength = 30;
    EXPECT_EQ(cat.Decide(), "Sit ") << "what matters may change at any time";

    cat.urges.Remove(world.Find<Urge>("Sit"));
    world.Destroy("Eat");
    world.Frames(1);
    EXPECT_EQ(cat.Decide(), "Sleep ") << "what was taken away or destroyed is no choice";
}
