// What scripted runs can ask about the kitten's story.
#include "engine/script/ScriptWords.h"
#include "game/Birth/BirthOfPetObjectives.h"
#include "game/Common/SceneObject.h"

namespace {

// Goes from the scene's task list to the current task and on to its wish. Null at any link gives
// null, which the "task" and "taskpet" readings turn into an empty Node.
Ref<WishBehaviour> RunningTask() {
    const Ref<BirthOfPetObjectives> tasks = Scenes::Find<BirthOfPetObjectives>();
    const Ref<Objective> running = tasks ? tasks->CurrentObjective() : nullptr;
    return running ? running->Behaviour() : nullptr;
}

SCRIPT_READING("chapter", [](const std::vector<std::string>&) {
    // Looked up anew at each reading, so no reference is kept between scenes.
    const Ref<HFSM::HierarchicalFSM> story = SceneObject::Find<HFSM::HierarchicalFSM>();
    return story ? Node(story->Chapter()) : Node();
})
SCRIPT_READING("step", [](const std::vector<std::string>&) {
    const Ref<HFSM::HierarchicalFSM> story = SceneObject::Find<HFSM::HierarchicalFSM>();
    const Ref<HFSM::State> chapter = story ? story->CurrentState() : nullptr;
    // The step is the sub-state within the current chapter; a chapter without one gives an empty
    // Node.
    return chapter && chapter->CurrentSubState() ? Node(chapter->CurrentSubState()->Name()) : Node();
})
SCRIPT_READING("task",
               [](const std::vector<std::string>&) { return RunningTask() ? Node(RunningTask()->wishId) : Node(); })
SCRIPT_READING("taskpet",
               [](const std::vector<std::string>&) { return RunningTask() ? Node(RunningTask()->Name()) : Node(); })

}  // namespace
