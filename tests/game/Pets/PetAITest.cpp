/*
 * Checks how PetAI chooses among behaviours by priority and when it enters and leaves them.
 * NotedBehaviour writes each Enter and Exit into one shared string, and Mind builds a pet with two
 * of them; Notes clears the string, runs some frames and returns what was written. So "-5+2" reads
 * as: left priority 5, then entered 2.
 */
#include "game/Pets/PetAI.h"

#include <gtest/gtest.h>

#include "tests/game/GameWorld.h"

/// Records when it is entered and left.
class NotedBehaviour final : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition&) override { return isPossible; }
    void SetCondition(const std::shared_ptr<PetBehaviourCondition>& blackboard) override {
        PetBehaviour::SetCondition(blackboard);
        // Counts how often the mind hands over its condition, which shows that the running
        // behaviour is kept informed between Enter and Exit.
        ++frames;
    }
    void Enter() override {
        PetBehaviour::Enter();
        notes += "+" + std::to_string(_priority);
        // Over before its first frame, which is the case where the mind has to choose again at
        // once.
        if (isDoneAtOnce) running = false;
    }
    void Exit() override {
        PetBehaviour::Exit();
        notes += "-" + std::to_string(_priority);
    }

    bool isPossible = true, isDoneAtOnce = false;
    int frames = 0;
    // One string for all instances, so that the order among different behaviours is kept. It
    // outlives a test and has to be cleared before each reading.
    static inline std::string notes;
    FIELDS(isPossible, isDoneAtOnce)
};
// The scene text below names this class as a component type, so it has to be registered.
REGISTER(NotedBehaviour, PetBehaviour)

namespace {

/// A pet with two behaviours, of priority 2 and 5.
struct Mind : GameWorld {
    Mind()
        : GameWorld(R"({"entities": [{"name": "Pet",
        "components": [{"type": "CharacterBody"}, {"type": "BehaviourMachine"}, {"type": "PetController"}, {"type": "PetAI", "behavioursHolder": "./Behaviours"}],
        "children": [{"name": "Behaviours", "components": [{"type": "NotedBehaviour", "_priority": 2}, {"type": "NotedBehaviour", "_priority": 5}]}]}]})") {
        const std::vector<Ref<NotedBehaviour>> both = Find("Behaviours")->GetAll<NotedBehaviour>();
        minor = both[0];
        major = both[1];
        NotedBehaviour::notes.clear();
    }
    /// What its behaviours have recorded in so many frames.
    std::string Notes(int frames = 1) {
        NotedBehaviour::notes.clear();
        Frames(frames);
        return NotedBehaviour::notes;
    }
    Ref<NotedBehaviour> minor, major;
};

}  // namespace

TEST(PetAI, DoesTheMostImportantPossibleThing) {
    Mind pet;
    EXPECT_EQ(pet.Notes(3), "+5") << "entered once, not in every frame";
    EXPECT_EQ(pet.major->frames, 3) << "but told every frame what the pet knows";
    pet.major->isPossible = false;
    EXPECT_EQ(pet.Notes(), "-5+2");
    pet.major->isPossible = true;
    EXPECT_EQ(pet.Notes(), "-2+5");
    // With nothing possible the current behaviour is not left, so neither an exit nor an entry is
    // noted.
    pet.major->isPossible = pet.minor->isPossible = false;
    EXPECT_EQ(pet.Notes(), "") << "with nothing better to do it goes on";
}

TEST(PetAI, AnErrandThatIsOverAtOnceCostsNoFrame) {
    Mind pet;
    pet.major->isDoneAtOnce = true;
    // All three notes come from a single frame: the mind enters 5, leaves it and goes on to 2.
    EXPECT_EQ(pet.Notes(), "+5-5+2");
}

TEST(PetAI, LentBehavioursComeAndGo) {
    Mind pet;
    const Ref<PetAI> mind = pet.Find<PetAI>("Pet");
    const Ref<NotedBehaviour> lent = pet.Find("Pet")->Add<NotedBehaviour>();
    lent->_priority = 9;
    mind->AddBehavior(lent);  // before the pet has run for the first time
    EXPECT_EQ(pet.Notes(), "+9");
    Destroy(lent);
    EXPECT_EQ(pet.Notes(2), "-9+5") << "what is destroyed is left first";
    pet.Find("Pet")->SetActive(false);
    // Read without running a frame: switching the pet off has to leave the current behaviour at
    // once. The string still holds the notes from before, so only "-5" is new.
    EXPECT_EQ(NotedBehaviour::notes, "-9+5-5");
    pet.Find("Pet")->SetActive(true);
    EXPECT_EQ(pet.Notes(), "+5");
}
