// What scripts can ask of pets.
#include "engine/script/ScriptWords.h"
#include "game/Pets/PetsManager.h"
#include "game/Tables/AssetsReferences.h"

namespace {

/// Gives the player a new pet, for tests: in a box, as rewards come, or on the floor at once.
void GivePet(ScriptRun& run, const std::vector<std::string>& words) {
    if (!Assets::Settings<AssetsReferences>()->IsAssetExist(words[1]))
        return run.Fail("there is no pet '" + words[1] + "' in AssetsReferences");
    const std::string how = words.size() > 2 ? words[2] : "";
    PetsManager::Instance()->CreateNewPet(words[1], "", false,
                                          how == "vip" ? PetBoxType::VipBox : PetBoxType::DefaultBox,
                                          how == "floor" ? EnPetSpawnType::FLOOR : EnPetSpawnType::BOX);
}

SCRIPT_COMMAND("pet SKIN [vip|floor]", GivePet)

}  // namespace
