#include "game/Devices/PetTray.h"

#include "game/Common/SceneObject.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Player/FirstPersonController.h"
#include "game/Sound/SoundManager.h"

REGISTER(PetTray, AutomatedDevice)

using Lumenfold::Schedule::ScheduleManager;

void PetTray::OnCreated() {
    AutomatedDevice::OnCreated();
    if (pooOnAutoHand) pooOnAutoHand->SetActive(false);
}

void PetTray::OnDataLoading() {
    if (!IsEmpty()) ShowPoo(false);
}

bool PetTray::IsAppropriateItem(Ref<Item> item) { return dynamic_cast<ICleansTray*>(item.Get()) != nullptr; }
bool PetTray::CanApply(Ref<Item> item) {
    return AutomatedDevice::CanApply(item) && !isBusy && IsAppropriateItem(item) &&
           (IsPooActive() || IsAutomatedMode());
}

std::optional<Vec3> PetTray::TouchedPlace(Ref<Item>) { return Content()->Position(); }

void PetTray::StartInteraction(Ref<Item> item, Ref<IItemHolder>) {
    if (!CanApply(item)) return;
    BringPlayer();
    if (!IsAutomatedMode()) return;
    SetChargesLeft(ChargesMax);
    isBusy = true;
    if (anim) anim->SetEnabled(false);
    MoveCap(capAngleOpened);
    const Callback<> close(this, &PetTray::CloseCap);
    ScheduleManager::Instance()->UnSchedule(this, close);
    ScheduleManager::Instance()->Schedule(this, cleanDuration, close);
}

void PetTray::BringPlayer() const {
    constexpr float BEFORE = 0.7f, EYES = 1.1f, DOWN = 55;  // metres, metres, degrees: bent over the dirt
    constexpr float DIGGING = 2.5f;                         // seconds, until the dirt is in the bag
    const Ref<FirstPersonController> player = SceneObject::Find<FirstPersonController>("Player");
    if (!player) return;
    const Vec3 feet = player->GetEntity().Position();
    // From the tray's front: there the arm reaches past the pet that sits in it and waits, and there is no wall.
    const Vec3 away = Normalized(GetEntity().Forward() + Normalized(AlongGround(feet - poo->Position())) * 0.3f);
    const Vec3 before = poo->Position() + away * BEFORE;
    player->ControllPlayer(DIGGING, {}, Vec3(before.x, feet.y, before.z), -away, EYES, DOWN, false);
}

void PetTray::CloseCap() { MoveCap(capAngleClosed, Callback<>(this, &PetTray::CapIsClosed)); }

void PetTray::CapIsClosed() {
    if (anim) anim->SetEnabled(true);
    isBusy = false;
    PlaySelfClean();
}

void PetTray::ShowPoo(bool shown) {
    if (poo) Content()->SetActive(shown);
}

void PetTray::FillUp() { ShowPoo(true); }

void PetTray::SetFree() {
    if (IsAutomatedMode())
        PlaySelfClean();
    else if (!IsPooActive())
        isReady = true;  // the pet was called away early: a clean tray is ready for the next
}

void PetTray::RemovePoopByPlayer() {
    if (IsAutomatedMode()) return;
    ShowPoo(false);
    isReady = true;
}

void PetTray::PlaySelfClean() {
    if (!IsAutomatedMode() || isBusy) return;  // when it is being refilled, it cleans as soon as the lid has closed
    if (!IsEmpty() && IsPooActive())
        StartRoutine(SelfClean());
    else if (IsEmpty())
        SoundManager::Instance()->PlaySound(AudioClipID::auto_no_charges, false, EntityRef());
}

Routine PetTray::SelfClean() {
    isBusy = true;
    if (pooOnAutoHand) pooOnAutoHand->SetActive(false);
    if (anim)
        anim->SetTrigger("Clean");
    else
        MoveCap(capAngleOpened);  // the arm sweeps through the sand
    SoundManager::Instance()->PlaySound(AudioClipID::auto_clean_poop, false, EntityRef());
    SetChargesLeft(ChargesLeft() - 1);
    AWAIT(Seconds(removePoopDelay));
    ShowPoo(false);
    if (pooOnAutoHand) pooOnAutoHand->SetActive(true);
    if (!anim) MoveCap(capAngleClosed);
    AWAIT(Seconds(hideHandPoopDelay));
    if (pooOnAutoHand) pooOnAutoHand->SetActive(false);
    AWAIT(Seconds(std::max(unBusyDelay - removePoopDelay - hideHandPoopDelay, 0.0f)));
    isBusy = false;
}
