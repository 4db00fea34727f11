// What player scripts know of the creature.
#include "engine/script/ScriptWords.h"
#include "game/Catnap/CatnapAI.h"

/// The class of what it does now; nothing while it is away.
SCRIPT_READING("creature", [](const std::vector<std::string>&) {
    const Ref<CatnapAI> creature = Scenes::Find<CatnapAI>();
    const Ref<PetBehaviour> now = creature ? creature->CurrentBehaviour() : nullptr;
    return now ? Node(now->Class()->shortName) : Node();
})
