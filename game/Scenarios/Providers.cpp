/*
 * Turns the ids in story data into live objects for triggers and commands. Plain providers search
 * by scene id, pet providers by skin, and disc providers choose a disc in `GetTVDisc`, from which
 * `DiscProvider` derives both the entity and the id. Searches happen on demand and may yield null.
 */
#include "game/Scenarios/Providers.h"

#include "game/Common/SceneObject.h"
#include "game/Pets/PetsManager.h"

REGISTER(Purrwick::Scenarios::InteractableProvider)
REGISTER(Purrwick::Scenarios::PetProvider, Purrwick::Scenarios::InteractableProvider)
REGISTER(Purrwick::Scenarios::DiscProvider, Purrwick::Scenarios::InteractableProvider)
REGISTER(Purrwick::Scenarios::DesiredDiscProvider, Purrwick::Scenarios::DiscProvider)
REGISTER(Purrwick::Scenarios::NearestDiscProvider, Purrwick::Scenarios::DiscProvider)
REGISTER(Purrwick::Scenarios::Cutscene)

namespace Purrwick::Scenarios {

Ref<Entity> InteractableProvider::GetInteractable() {
    // Only a successful search is kept. After a miss the next call searches again, so an object
    // that appears later is still found.
    if (!interactable) interactable = SceneObject::Find<Entity>(id);
    return interactable;
}

Ref<Pet> PetProvider::GetPet() {
    if (!pet) pet = PetsManager::Instance()->GetPetBySkinId(petId);
    return pet;
}
Ref<Entity> PetProvider::GetInteractable() { return GetPet() ? pet->EntityRef() : nullptr; }

Ref<Entity> DiscProvider::GetInteractable() {
    const Ref<TVDisc> disc = GetTVDisc();
    return disc ? disc->EntityRef() : nullptr;
}
std::string DiscProvider::GetId() {
    const Ref<TVDisc> disc = GetTVDisc();
    return disc ? disc->GetItemId(false) : "";
}
std::vector<Ref<TVDisc>> DiscProvider::AllDiscs() {
    std::vector<Ref<TVDisc>> all;
    for (const char* name : {"DiscCats", "DiscBirds", "DiscFishes"}) all.push_back(SceneObject::Find<TVDisc>(name));
    return all;
}

Ref<TVDisc> DesiredDiscProvider::GetTVDisc() {
    // Once found, the disc stays the answer, even if `isDesired` changes later.
    if (desiredDisc) return desiredDisc;
    for (const Ref<TVDisc>& disc : AllDiscs())
        if (disc && disc->isDesired) return desiredDisc = disc;
    return nullptr;
}

Ref<TVDisc> NearestDiscProvider::GetTVDisc() {
    // Searches again as long as an entry is null, so discs that appear late are included.
    if (discs.empty() || Contains(discs, nullptr)) discs = AllDiscs();
    const Ref<Entity> player = SceneObject::Find<Entity>("Player");
    const auto distance = [&](const Ref<TVDisc>& disc) {
        // Without a player all distances are 0, and the strict comparison below keeps the first
        // disc found. Distances of 4, 2 and 2 give the second disc.
        return player ? glm::distance(disc->GetEntity().Position(), player->Position()) : 0;
    };
    Ref<TVDisc> nearest;
    for (const Ref<TVDisc>& disc : discs)
        if (disc && (!nearest || distance(disc) < distance(nearest))) nearest = disc;
    return nearest;
}

}  // namespace Purrwick::Scenarios
