#include <gtest/gtest.h>

#include "engine/platform/Preferences.h"
#include "game/States/HierarchicalFSM.h"
#include "tests/game/GameWorld.h"

namespace {
std::string storyLines;

/// Records when its state is entered, updated and left. Can also end the chapter in an update.
struct Chronicler : StateBehaviour {
    void OnStateEnter() override { storyLines += "+" + Name() + " "; }
    void OnStateExit() override { storyLines += "-" + Name() + " "; }
    void OnStateTick(float) override {
        storyLines += Name() + " ";
        if (ends) ends->SetValid(true);
        if (leaves) std::exchange(leaves, nullptr)->ChangeRootState(std::string("End"));
    }
    Ref<StateTransition> ends;
    Ref<HFSM::HierarchicalFSM> leaves;
    FIELDS(ends, leaves)
};
REGISTER(Chronicler, StateBehaviour)

const char* const STORY = R"({"entities": [ { "name": "Story",
  "components": [ { "type": "HierarchicalFSM", "saveKey": "Tale", "defaultState": "./States/Begin",
  "statesRoot": "./States" } ],
  "children": [ { "name": "States", "children": [
    { "name": "Begin", "components": [
        { "type": "HFSM.State", "transitions": [".@StateTransition"], "behaviours": [".@Chronicler"] }, { "type": "StateTransition", "TargetState": "End" }, { "type": "Chronicler" } ],
      "children": [
        { "name": "Second", "components": [ { "type": "HFSM.State", "isSubState": true, "behaviours": [".@Chronicler"] }, { "type": "Chronicler" } ] },
        { "name": "First", "components": [ { "type": "HFSM.State", "isSubState": true, "isDefaultState": true, "transitions": [".@StateTransition"], "behaviours": [".@Chronicler"] },
          { "type": "StateTransition", "TargetState": "Second" }, { "type": "Chronicler", "ends": ".@StateTransition" } ] } ] },
    { "name": "End", "components": [ { "type": "HFSM.State", "behaviours": [".@Chronicler"] }, { "type": "Chronicler" } ] } ] } ] } ] })";
}  // namespace

TEST(HierarchicalFSM, StepsComeBeforeTheirChapterAndLeaveBeforeIt) {
    GameWorld world(STORY);
    storyLines.clear();
    const Ref<HFSM::HierarchicalFSM> story = world.Find<HFSM::HierarchicalFSM>("Story");
    world.Initialize(*story);
    EXPECT_EQ(storyLines, "+First +Begin ");
    storyLines.clear();
    world.Frames(1);
    EXPECT_EQ(storyLines, "First Begin ");
    storyLines.clear();
    world.Frames(1);  // in the frame of a transition the step is not updated, but the chapter is
    EXPECT_EQ(storyLines, "-First +Second Begin ");
    EXPECT_FALSE(world.Find("First")->ActiveSelf());
    storyLines.clear();
    world.Find<Chronicler>("Second")->leaves = story;
    world.Frames(1);  // the old chapter is not updated any more, and the new one not yet
    EXPECT_EQ(storyLines, "Second -Second -Begin +End ");
    story->ChangeRootState(std::string("No such chapter"));
    EXPECT_EQ(story->Chapter(), "End");
}

TEST(HierarchicalFSM, GoesOnWithItsChapterAndWhatItRemembers) {
    struct Row {
        const char* name;
        std::function<void()> between;
        const char* chapter;
        std::string remembered;
    };
    const Row rows[] = {
        {"killed after a save", [] {}, "End", "Tom 3 1 1.5"},
        {"a chapter that does not exist any more", [] { Preferences::SetString("Tale_state", "Middle"); }, "Begin",
         "Tom 3 1 1.5"},
        {"damaged memory", [] { Preferences::SetString("Tale_blackboard", "{\"stringData\": [{\"key\""); }, "End",
         "nobody 0 0 0"},
        {"memory of another kind", [] { Preferences::SetString("Tale_blackboard", "{\"intData\": 7}"); }, "End",
         "nobody 0 0 0"},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        GameWorld world(STORY);
        const Ref<HFSM::HierarchicalFSM> story = world.Find<HFSM::HierarchicalFSM>("Story");
        world.Initialize(*story);
        story->Blackboard()->SetString("mother", "Tom");
        story->Blackboard()->SetInt("hearts", 3);
        story->Blackboard()->SetBool("is over", true);
        story->Blackboard()->SetFloat("patience", 1.5f);
        story->ChangeRootState(std::string("End"));
        row.between();

        const PlayWorld again(STORY);
        const Ref<HFSM::HierarchicalFSM> later = again.Find<HFSM::HierarchicalFSM>("Story");
        world.Initialize(*later);
        const Blackboard& memory = *later->Blackboard();
        EXPECT_EQ(later->Chapter(), row.chapter);
        EXPECT_EQ(Format("{0} {1} {2} {3}", memory.GetString("mother", "nobody"), memory.GetInt("hearts"),
                         int(memory.GetBool("is over")), memory.GetFloat("patience")),
                  row.remembered);
    }
}

TEST(Blackboard, AKeyHasOneType) {
    Blackboard memory;
    memory.SetInt("", 1);
    EXPECT_FALSE(memory.HasKey(""));
    memory.SetInt("kitten", 3);
    memory.SetBool("kitten", true);
    EXPECT_EQ(memory.GetInt("kitten", 7), 7);
    EXPECT_TRUE(memory.GetBool("kitten"));
    memory.Remove("kitten");
    EXPECT_FALSE(memory.HasKey("kitten"));
}
