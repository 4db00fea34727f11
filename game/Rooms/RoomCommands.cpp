// Script commands for rooms.
#include "engine/script/ScriptWords.h"
#include "game/Doors/Door.h"
#include "game/Rooms/DoorsManager.h"

namespace {

/// Unlocks a room as if the player had earned its key. With a further word it also opens the door.
void Unlock(ScriptRun& run, const std::vector<std::string>& words) {
    const Ref<Entity> entity = Scenes::FindEntity(words[1]);
    const Ref<LockableObject> door = entity ? entity->GetInChildren<LockableObject>(true) : nullptr;
    if (!door) return run.Fail("there is no door '" + words[1] + "'");
    const Ref<DoorsManager> rooms = Scenes::Find<DoorsManager>();
    if (!rooms || !rooms->Open(door)) door->Disable(false);
    const Ref<Door> leaf(dynamic_cast<Door*>(door.Get()));
    const Ref<Entity> player = Scenes::FindEntity("Player");
    if (words.size() > 2 && leaf && player && !leaf->isOpened())
        leaf->Switch(leaf->GetEntity().Position() - player->Position());
}

SCRIPT_COMMAND("unlock DOOR [open]", Unlock)

}  // namespace
