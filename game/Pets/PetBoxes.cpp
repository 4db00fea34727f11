// The boxes in which new pets wait for the player.
#include "engine/render/ModelRenderer.h"
#include "game/Common/Signpost.h"
#include "game/Common/StringConstants.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/IPetBox.h"
#include "game/Pets/PetsManager.h"
#include "game/Saving/SaveHolder.h"

void PetsManager::CreateBox(Ref<Pet> pet, PetBoxType type) {
    const Ref<Entity> original = type == PetBoxType::VipBox       ? boxVipTemplate
                                 : type == PetBoxType::DefaultBox ? boxTemplate
                                                                  : nullptr;
    const Ref<IPetBox> box = original ? Clone(original)->Get<IPetBox>() : nullptr;
    if (!box) {
        if (type != PetBoxType::None) Log::Error(this, Format("Unknown box type {0}", int(type)));
        return;
    }
    pet->SetPetActiveStatus(false);
    if (!boxesPlaces.empty() && boxesPlaces.front())
        box->Box()->SetPlace(boxesPlaces.front()->Position(), boxesPlaces.front()->Rotation());
    box->pet = pet;
    boxes.push_back(box);
    if (boxes.size() == 1 && boxOpenTimer <= 0) ShowNextBox();
}

void PetsManager::ShowNextBox() const {
    if (boxes.empty() || !boxes.front()) return;
    boxes.front()->Box()->SetActive(true);
    ShowBoxIndicator(boxes.front());
}

void PetsManager::ShowBoxIndicator(const Ref<IPetBox>& box) const {
    const Ref<ModelRenderer> look = box->Box()->Get<ModelRenderer>();
    if (ISignpost::instance) ISignpost::instance->PointAt(box->Box(), {0, 0.7f, 0}, look ? look->model : "box");
}

void PetsManager::BoxOpened() {
    if (boxes.empty() || boxOpenTimer > 0) return;
    const Ref<IPetBox> box = boxes.front();
    boxes.erase(boxes.begin());
    boxOpenTimer = 3;
    if (!box || !box->pet) return;
    if (ISignpost::instance) ISignpost::instance->Unpoint(box->Box());
    box->Open();
    SaveHolder::SaveService()->SetInt(StringConstants::PET_UNBOXED + box->pet->Id(), 1);
    Events<GameEvents>::Invoke(GameEvents::OnNewPetAdded, box->pet);
}

void PetsManager::OnFrame() {
    if (boxOpenTimer <= 0) return;
    boxOpenTimer -= Time::Delta();
    if (boxOpenTimer <= 0) ShowNextBox();
}

void PetsManager::DestroyBoxes() {
    for (const Ref<IPetBox>& box : boxes) {
        if (!box) continue;
        if (ISignpost::instance) ISignpost::instance->Unpoint(box->Box());
        Destroy(box->Box());
    }
    boxes.clear();
}
