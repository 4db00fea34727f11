// What scripted runs can ask about the creature.
#include "engine/script/ScriptWords.h"
#include "game/Catnap/CatnapAI.h"

/// The class name of its present behaviour; empty while the creature is away.
SCRIPT_READING("creature", [](const std::vector<std::string>&) {
    const Ref<CatnapAI> creature = Scenes::Find<CatnapAI>();
    const Ref<PetBehaviour> now = creature ? creature->CurrentBehaviour() : nullptr;
    return now ? Node(now->Class()->shortName) : Node();
})
