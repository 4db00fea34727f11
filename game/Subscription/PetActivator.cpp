#include "game/Subscription/PetActivator.h"

#include "game/Archive/PetsArchive.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"

REGISTER(PetActivator)

void PetActivator::OnCreated() {
    Events<GameEvents>::AddListener(GameEvents::OnPetsLoaded,
                                    Callback<std::vector<Ref<Pet>>>(this, &PetActivator::BringAll));
}
void PetActivator::OnDestroyed() {
    Events<GameEvents>::RemoveListener(GameEvents::OnPetsLoaded,
                                       Callback<std::vector<Ref<Pet>>>(this, &PetActivator::BringAll));
}

bool PetActivator::TryActivate(const std::string& petId, const std::string& skinId) {
    if (!activatedCats.emplace(petId, skinId).second) return false;
    // While the house's pets are not loaded, as in the park, it only remembers the pet. `BringAll` brings all together
    // later.
    if (PetsManager::Instance()->GetAllPets().empty()) return true;
    const Ref<Pet> newcomer = Bring(petId, skinId);
    if (newcomer && appearance)
        CloneOf(appearance)->GetEntity().SetPosition(newcomer->GetEntity().Position() + Vec3(0, 0.2f, 0));
    return true;
}

void PetActivator::BringAll() {
    for (const auto& [petId, skinId] : activatedCats) Bring(petId, skinId);
}

Ref<Pet> PetActivator::Bring(const std::string& petId, const std::string& skinId) {
    const Ref<PetsManager> pets = PetsManager::Instance();
    Ref<Pet> pet = pets->GetPet(petId);
    const bool isNew = !pet;
    if (isNew) pet = pets->SpawnPet(petId, skinId, -1);
    if (!pet) return nullptr;
    if (isNew) Events<GameEvents>::Invoke(GameEvents::OnNewPetAdded, pet);
    const PetsArchive::Place* holidays = PetsArchive::Instance()->GetPlace(PetsArchive::PlaceID::Archive);
    const bool isAtHome = !holidays || !holidays->ContainsPet(petId);
    pet->SetPetActiveStatus(isAtHome);
    return isNew && isAtHome ? pet : nullptr;
}

void PetActivator::Deactivate(Ref<Pet> pet) {
    if (!pet) return;
    activatedCats.erase(pet->Id());
    PetsManager::Instance()->UnloadPet(pet);
}

void PetActivator::Deactivate(const std::string& petId) {
    activatedCats.erase(petId);
    if (const Ref<Pet> pet = PetsManager::Instance()->GetPet(petId)) PetsManager::Instance()->UnloadPet(pet);
}
