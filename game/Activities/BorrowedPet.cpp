#include "game/Activities/BorrowedPet.h"

#include "game/Pets/Pet.h"
#include "game/Wishes/WishesManager.h"

std::vector<Ref<PetAI>> BorrowedPet::FindFree() {
    std::vector<Ref<PetAI>> free;
    for (const Ref<Character>& one : WishesManager::Instance()->GetFreeCharacters(false)) {
        const Ref<Item> item = one->Get<Item>();
        const Ref<PetAI> mind = one->Get<PetAI>();
        const Ref<Entity> parent = one->GetEntity().Parent();
        const bool isRiding = parent && parent->GetInParents<Interactable>();
        if (mind && mind->Enabled() && one->GetEntity().Active() && item && !item->holder && !item->busy && !isRiding)
            free.push_back(mind);
    }
    return free;
}

BorrowedPet::BorrowedPet(Ref<PetAI> pet, Vec3 position, Quat rotation, const Ref<AnimationsContainer>& movement)
    : mind(pet) {
    if (const Ref<Item> item = mind->Get<Item>()) item->busy = true;
    mind->SetEnabled(false);
    mind->pet->SetEnabled(false);
    mind->pet->characterController->SetEnabled(false);
    mind->GetEntity().SetPlace(position, rotation);
    const Ref<::Pet> self = mind->Get<::Pet>();
    const Ref<Animation> clip =
        movement ? movement->GetAnimation(self ? self->SkeletonType : SkeletonType::Default) : nullptr;
    if (clip)
        mind->pet->animatorController->PlayClip(clip->clip, false, clip->speed * Random::Range(0.95f, 1.05f),
                                                Random::Value());
}

void BorrowedPet::GiveBack() {
    const Ref<PetAI> pet = std::exchange(mind, nullptr);
    if (!pet || Application::Quitting()) return;
    pet->pet->characterController->SetEnabled(true);
    pet->pet->SetEnabled(true);
    pet->SetEnabled(true);
    if (const Ref<Item> item = pet->Get<Item>()) item->busy = false;
    pet->Condition()->FindWayFromHere(pet->agentName);  // a wish may have given it a goal in the meantime
}
