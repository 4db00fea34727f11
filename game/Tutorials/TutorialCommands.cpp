// Script commands that ask about tutorials and skip them.
#include "engine/script/ScriptWords.h"
#include "game/Common/SceneObject.h"
#include "game/Saving/SaveHolder.h"
#include "game/Tutorials/FirstWishesTutorial.h"
#include "game/Tutorials/WishTutorialController.h"

/// The name of the thing that the white paw points at.
SCRIPT_READING("pointer", [](const std::vector<std::string>&) {
    const auto* guide = dynamic_cast<WishTutorialController*>(SceneObject::Find<IWishTutorials>().Get());
    const Ref<WishTutorial> leading = guide ? guide->CurrentTutorial() : nullptr;
    const Ref<Entity> thing = leading ? leading->PointedObject() : nullptr;
    return thing ? Node(thing->name) : Node();
})

/// Ends the tutorial for the controls and the first wishes, as if the player had done both.
SCRIPT_COMMAND("lessons DONE", [](ScriptRun& run, const std::vector<std::string>& words) {
    if (words[1] != "done") return run.Fail("lessons can only be done");
    FirstWishesTutorial::SkipAll();
    if (const Ref<ControlsTutorial> lesson = Scenes::Find<ControlsTutorial>()) lesson->Skip();
})
