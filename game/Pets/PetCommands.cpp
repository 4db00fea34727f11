// What scripts can ask of pets.
#include "engine/script/ScriptWords.h"
#include "game/Pets/PetsManager.h"

namespace {

/// For tests: it comes in its box, as a reward does.
void GivePet(ScriptRun& run, const std::vector<std::string>& words) {
    if (!Content::Exists("templates/pets/" + words[1] + ".template")) return run.Fail("there is no pet '" + words[1] + "'");
    PetsManager::Instance()->CreateNewPet(words[1], "", false, words.size() > 2 ? PetBoxType::VipBox : PetBoxType::DefaultBox, EnPetSpawnType::BOX);
}

SCRIPT_COMMAND("pet SKIN [vip]", GivePet)

}  // namespace
