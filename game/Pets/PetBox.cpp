#include "game/Pets/PetBox.h"

#include "game/Common/StringConstants.h"
#include "game/Effects/EffectsManager.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/PetAI.h"
#include "game/Pets/PetsManager.h"
#include "game/Pets/Signpost.h"
#include "game/Saving/SaveHolder.h"
#include "game/Sound/SoundManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(PetBox, InterfaceApplyItem)

// ---- one box ----

void PetBox::Report(const char* what) {
    using namespace Corvale::Master;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities", {{what, Node("")}});
}

void PetBox::OnEnabled() { Report("new_pet_box_delivered"); }

void PetBox::AskToOpen() { PetsManager::Instance()->BoxOpened(); }

void PetBox::Open() { StartRoutine(Unpack()); }

Routine PetBox::Unpack() {
    if (const Ref<Animator> lid = Get<Animator>()) lid->PlayClip(openClip, 0);
    if (const Ref<Collider> walls = Get<Collider>()) walls->SetEnabled(false);
    SoundManager::Instance()->PlaySound(AudioClipID::lootbox_waiting_idle, false, EntityRef());
    AWAIT(Seconds(PET_APPEARS));
    ShowPet();
    if (!isFull) AWAIT(Seconds(BOX_IS_GONE - PET_APPEARS - SHRINKING));
    for (float left = SHRINKING; left > 0; left -= Time::Delta()) {
        GetEntity().SetLocalScale(Vec3(left / SHRINKING));
        co_await NextFrame();
    }
    Destroy(EntityRef());
}

void PetBox::ShowPet() {
    if (const Ref<NavigationObstacle> obstacle = Get<NavigationObstacle>()) obstacle->SetEnabled(false);
    EffectsSystem::EffectsManager::Instance()->ActivateEffect(EffectsSystem::EffectType::BoxOpen, GetEntity().Position());
    Report("pet_box_open");
    if (!pet) return;
    pet->GetEntity().SetPlace(GetEntity().Position(), GetEntity().Rotation());
    if (const Ref<PetAI> mind = pet->Get<PetAI>()) {
        mind->DropTargetPoints();
        mind->Condition()->idleTimer = 2;  // a look at its new home, and off it goes
    }
    pet->SetPetActiveStatus(true);
}

// ---- those that wait ----

void PetsManager::CreateBox(Ref<Pet> pet, PetBoxType type) {
    const Ref<Entity> original = type == PetBoxType::VipBox ? boxVipTemplate : type == PetBoxType::DefaultBox ? boxTemplate : nullptr;
    const Ref<PetBox> box = original ? Clone(original)->Get<PetBox>() : nullptr;
    if (!box) {
        if (type != PetBoxType::None) Log::Error(this, Format("Unknown box type {0}", int(type)));
        return;
    }
    pet->SetPetActiveStatus(false);
    if (!boxesPlaces.empty() && boxesPlaces.front()) box->GetEntity().SetPlace(boxesPlaces.front()->Position(), boxesPlaces.front()->Rotation());
    box->pet = pet;
    box->GetEntity().SetActive(false);
    boxes.push_back(box);
    if (boxes.size() == 1 && boxOpenTimer <= 0) ShowNextBox();
}

void PetsManager::ShowNextBox() const {
    if (boxes.empty() || !boxes.front()) return;
    boxes.front()->GetEntity().SetActive(true);
    ShowBoxIndicator(boxes.front());
}

void PetsManager::ShowBoxIndicator(const Ref<PetBox>& box) const {
    if (ISignpost::instance) ISignpost::instance->PointAt(box->EntityRef(), {0, 0.7f, 0});
}

void PetsManager::BoxOpened() {
    if (boxes.empty() || boxOpenTimer > 0) return;
    const Ref<PetBox> box = boxes.front();
    boxes.erase(boxes.begin());
    boxOpenTimer = 3;
    if (!box || !box->pet) return;
    if (ISignpost::instance) ISignpost::instance->Unpoint(box->EntityRef());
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
    for (const Ref<PetBox>& box : boxes) {
        if (!box) continue;
        if (ISignpost::instance) ISignpost::instance->Unpoint(box->EntityRef());
        Destroy(box->EntityRef());
    }
    boxes.clear();
}
