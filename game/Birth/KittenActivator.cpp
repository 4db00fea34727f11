#include "game/Birth/KittenActivator.h"

#include "game/Affection/AffectionManager.h"
#include "game/Birth/BirthKeys.h"
#include "game/Birth/MaternityBox.h"
#include "game/Common/SceneObject.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/PetAI.h"
#include "game/Pets/PetNames.h"
#include "game/Pets/PetsManager.h"
#include "game/Saving/Saved.h"
#include "game/Wardrobe/WardrobeManager.h"
#include "game/Wishes/WishesManager.h"

REGISTER(KittenActivator)

static void SetAwake(const Ref<Pet>& pet, bool awake) {
    if (const Ref<PetController> body = pet->Get<PetController>()) body->SetEnabled(awake);
    if (const Ref<PetAI> mind = pet->Get<PetAI>()) mind->SetEnabled(awake);
}

/// All kittens share one id, so the name, the clothes and the affection of the last kitten must be removed for the new
/// one.
static void ForgetTheLast(Pet& newborn) {
    PetNames::Forget(newborn.Id());
    newborn.UpdateNameOnScene();
    Saved<int>(newborn.Id() + StringConstants::PET_NEW_VISIBLE_KEY).Delete();
    Saved<float>(StringConstants::PET_AFFECTION + newborn.Id()).Delete();
    newborn.affection = AffectionManager::Instance()->startAffectionVal;
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    const WardrobeManagerData worn = wardrobe->GetWardrobeManagerData(newborn.Id(), newborn.characterName);
    for (const auto& [type, item] : worn.ItemKey)
        wardrobe->RemoveEquippedCharacterItem(newborn.Id(), newborn.characterName, type);
}

Ref<Pet> KittenActivator::GetKitten(const Blackboard& memory) {
    const std::string id = memory.GetString(BirthKeys::KITTEN);
    return id.empty() ? nullptr : PetsManager::Instance()->GetPet(id);
}

bool KittenActivator::TryActivateKitten(std::shared_ptr<Blackboard> memory, Callback<> onComplete,
                                        bool isInMaternityBox) {
    blackboard = std::move(memory);
    complete = std::move(onComplete);
    laysItDown = isInMaternityBox;
    if (placing.Running() || PetsManager::Instance()->GetPet(kitten->id())) return false;
    // The listener must be there before the call, because the event may come during it.
    Events<GameEvents>::AddListener(GameEvents::OnNewPetAdded, this, &KittenActivator::NewPetAdded);
    if (petActivator->TryActivate(kitten->id(), kitten->SkinId())) return true;
    Events<GameEvents>::RemoveListener(GameEvents::OnNewPetAdded, this, &KittenActivator::NewPetAdded);
    return false;
}

void KittenActivator::OnDestroyed() {
    Events<GameEvents>::RemoveListener(GameEvents::OnNewPetAdded, this, &KittenActivator::NewPetAdded);
}

void KittenActivator::NewPetAdded(Ref<Pet> pet) {
    if (!pet || pet->SkinID() != kitten->SkinId()) return;
    Events<GameEvents>::RemoveListener(GameEvents::OnNewPetAdded, this, &KittenActivator::NewPetAdded);
    Dress(*pet);
    WishesManager::Instance()->UnregisterCharacter(Ref<Character>(pet));
    blackboard->SetString(BirthKeys::KITTEN, pet->Id());
    placing = StartTask(this, Place(pet));
}

void KittenActivator::Dress(Pet& pet) {
    const int count = int(kittenMaterials.size());
    int look = blackboard->GetInt(BirthKeys::KITTEN_LOOK, -1);
    if (look < 0) ForgetTheLast(pet);
    // A newborn, or a saved coat that does not exist any more.
    if (look < 0 || look >= count) look = Random::Range(0, count);
    pet.SetMaterials(kittenMaterials[size_t(look)]);
    blackboard->SetInt(BirthKeys::KITTEN_LOOK, look);
}

Routine KittenActivator::Place(Ref<Pet> pet) {
    constexpr float SETTLES = 3, APPEAR = 1.2f, DISAPPEAR = 0.9f;  // seconds
    const Ref<MaternityBox> box = laysItDown ? SceneObject::Find<MaternityBox>() : nullptr;
    // At once: like every new pet it comes into the middle of the house, where nobody shall see it.
    if (box) {
        SetAwake(pet, false);
        box->SetKitten(pet);
        box->PlaceKitten(pet);
        if (pet->PetFXController()) pet->PetFXController()->PlayTeleportEffect(APPEAR, DISAPPEAR);
    }
    AWAIT(Seconds(SETTLES));
    if (box && pet) SetAwake(pet, true);
    const Callback<> done = complete;
    done();
}

void KittenActivator::DeactivateKitten() {
    placing.Stop();
    // Also if the kitten is gone already; otherwise the next one could not appear.
    petActivator->Deactivate(kitten->id());
}

void KittenActivator::Check(ContentCheck& check) const {
    check.Needs(petActivator, "petActivator");
    check.Needs(kitten, "kitten");
    check.That(!kittenMaterials.empty(), "kittenMaterials are missing");
}
