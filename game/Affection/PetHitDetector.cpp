#include "game/Affection/PetHitDetector.h"

#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Items/Item.h"
#include "game/Pets/PetsManager.h"
#include "game/Sound/SoundManager.h"

REGISTER(PetHitDetector)

Routine PetHitDetector::InitializeAsync() {
    Events<GameEvents>::AddListener(GameEvents::OnItemThrown, this, &PetHitDetector::OnItemThrown);
    isInitialized = true;
    co_return;
}

void PetHitDetector::OnItemThrown(Ref<Item> item) {
    const Ref<RigidBody> body = item ? item->ItemRigidbody() : nullptr;
    if (!body) return;
    pets = PetsManager::Instance()->GetAllPets();
    if (!Contains(trackingItems, body)) AddOnce(candidatesItems, body);
}

void PetHitDetector::OnFrame() {
    const auto isFast = [](const Ref<RigidBody>& body) { return body && glm::length(body->Velocity()) >= FAST; };
    std::erase_if(trackingItems, [&](const Ref<RigidBody>& body) { return !isFast(body); });
    std::erase_if(candidatesItems, [&](const Ref<RigidBody>& body) {
        if (isFast(body)) trackingItems.push_back(body);
        return !body || isFast(body);
    });
    for (const Ref<RigidBody>& body : trackingItems) LookForHits(*body);
}

void PetHitDetector::LookForHits(const RigidBody& body) {
    for (size_t i = 0; i < pets.size();) {
        const Ref<Pet> pet = pets[i];
        if (pet && glm::distance(pet->GetEntity().Position(), body.GetEntity().Position()) > REACH) {
            ++i;
            continue;
        }
        pets.erase(pets.begin() + long(i));
        if (!pet) continue;
        Events<GameEvents>::Invoke(GameEvents::OnPetHitted, pet);
        SoundManager::Instance()->PlaySound(AudioClipID::cat_bumped, false, pet->EntityRef());
    }
}
