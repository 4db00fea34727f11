// What scripts can do to rooms.
#include "engine/script/ScriptWords.h"
#include "game/Rooms/DoorsManager.h"

namespace {

/// As if the room's key had been earned.
void Unlock(ScriptRun& run, const std::vector<std::string>& words) {
    const Ref<Entity> entity = Scenes::FindEntity(words[1]);
    const Ref<LockableObject> door = entity ? entity->GetInChildren<LockableObject>(true) : nullptr;
    if (!door) return run.Fail("there is no door '" + words[1] + "'");
    const Ref<DoorsManager> rooms = Scenes::Find<DoorsManager>();
    if (!rooms || !rooms->Open(door)) door->Disable(false);
}

SCRIPT_COMMAND("unlock DOOR", Unlock)

}  // namespace
