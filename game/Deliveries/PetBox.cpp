#include "game/Deliveries/PetBox.h"

#include "game/Archive/PetsArchive.h"
#include "game/Effects/EffectsManager.h"
#include "game/Pets/PetAI.h"
#include "game/Pets/PetsManager.h"
#include "game/Sound/SoundManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(PetBox, InterfaceApplyItem)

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
    EffectsSystem::EffectsManager::Instance()->ActivateEffect(EffectsSystem::EffectType::BoxOpen,
                                                              GetEntity().Position());
    Report("pet_box_open");
    if (!pet) return;
    pet->GetEntity().SetPlace(GetEntity().Position(), GetEntity().Rotation());
    // The pet may have been sent on holiday while it was in the box.
    if (PetsArchive::HasInstance() && PetsArchive::Instance()->GetPlaceID(pet->Id()) == PetsArchive::PlaceID::Archive)
        return PetsArchive::Instance()->UpdatePetStatus(pet->Id(), PetsArchive::PlaceID::Archive);
    if (const Ref<PetAI> mind = pet->Get<PetAI>()) {
        mind->DropTargetPoints();
        mind->Condition()->idleTimer = 2;  // the pet looks about for two seconds before it walks off
    }
    if (const Ref<IWardrobePetVisual> clothes = pet->WardrobePetVisual()) clothes->UpdateWardrobeItems();
    pet->SetPetActiveStatus(true);
}
