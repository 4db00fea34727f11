// What scripts can do to doors.
#include "engine/script/ScriptWords.h"
#include "game/Doors/Door.h"

namespace {

/// As if the room's key had been earned.
void Unlock(ScriptRun& run, const std::vector<std::string>& words) {
    const Ref<Entity> entity = Scenes::FindEntity(words[1]);
    if (const Ref<Door> door = entity ? entity->GetInChildren<Door>(true) : nullptr)
        door->Disable(false);
    else
        run.Fail("there is no door '" + words[1] + "'");
}

SCRIPT_COMMAND("unlock DOOR", Unlock)

}  // namespace
