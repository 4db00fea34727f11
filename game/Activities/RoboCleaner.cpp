#include "game/Activities/RoboCleaner.h"

#include "game/Effects/Spot.h"
#include "game/Pets/AdMarkers.h"
#include "game/Pets/Character.h"
#include "game/Sound/SoundManager.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(RoboCleaner, OwnedThing)

static IRideWish* RideOf(const Ref<WishBehaviour>& wish) { return dynamic_cast<IRideWish*>(wish.Get()); }

void RoboCleaner::OnStart() {
    OwnedThing::OnStart();
    if (placePoint) placePoint->SetParent(EntityRef());
    if (sweep) sweep->OnEnter.Add(this, &RoboCleaner::SuckUp);
    homeRot = GetEntity().Rotation();
    for (const Ref<Rotate>& brush : brushes)
        if (brush) brush->SetEnabled(false);
}

// ---- who rides ----

bool RoboCleaner::CanApply(Ref<Item> item) {
    if (!item || !item->IsPet()) return !cleaning;
    const Ref<WishBehaviour> wish = item->Get<WishBehaviour>();
    if (wish && wish->WasActivated && !RideOf(wish)) return false;
    const IRideWish* ride = RideOf(currentPet);
    return !ride || !ride->IsRiding() || currentPet == wish;
}

void RoboCleaner::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (!IsUnlocked()) return AskToUnlock(item);
    if (!(speed > 0)) return;  // it would never come home
    if (item && item->IsPet()) return PutOn(item, holder);
    if (!cleaning) Activate(true);
}

void RoboCleaner::PutOn(Ref<Item> item, Ref<IItemHolder> holder) {
    if (!CanApply(item)) return;
    const Ref<Character> pet = item->Get<Character>();
    if (currentPet && !(currentPet->EntityRef() == item->EntityRef())) StopRide();
    if (holder) holder->Remove();
    item->GetEntity().SetParent(nullptr);
    item->GetEntity().SetPlace(Place()->Position(), GetEntity().Rotation());
    if (!currentPet) currentPet = WishesManager::Instance()->ScheduleWish(wishTemplate, pet, true);
    if (IRideWish* ride = RideOf(currentPet)) ride->SetOnCleaner();
    if (!cleaning) Activate(false);
    onApply(item);
}

Ref<Character> RoboCleaner::NearestPet() const {
    Ref<Character> nearest;
    for (const Ref<Character>& one : WishesManager::Instance()->GetFreeCharacters(true)) {
        const Ref<Item> item = one->Get<Item>();
        if (!item || item->holder || item->busy || !one->GetEntity().Active()) continue;
        const auto distance = [this](const Ref<Character>& pet) {
            return glm::distance(pet->GetEntity().Position(), GetEntity().Position());
        };
        if (!nearest || distance(one) < distance(nearest)) nearest = one;
    }
    return nearest;
}

void RoboCleaner::StopRide() {
    const Ref<WishBehaviour> ride = std::exchange(currentPet, nullptr);
    if (IRideWish* stopped = RideOf(ride)) stopped->StopWish();
}

// ---- its round ----

void RoboCleaner::Activate(bool findPet) {
    drive.Start(PointsOf(cleaningPath), GetEntity().Rotation(), homeRot);
    State(true);
    if (IAdMarkers::instance)
        IAdMarkers::instance->Hide(EntityRef());  // over a rider, the sign would seem to belong to the pet
    Corvale::Master::Analytics::SendEvent(Corvale::Master::AnalyticsProviderType::AppMetrica, "meta_activities",
                                          "robot_cleaner_active");
    const Ref<Character> rider = findPet ? NearestPet() : nullptr;
    if (rider) currentPet = WishesManager::Instance()->ScheduleWish(wishTemplate, rider, true);
}

void RoboCleaner::State(bool on) {
    const Ref<SoundManager> sounds = SoundManager::Instance();
    cleaning = on;
    for (const Ref<Rotate>& brush : brushes)
        if (brush) brush->SetEnabled(on);
    if (dust) dust->SetActive(on);
    sounds->PlaySound(on ? AudioClipID::robo_vacuum_on : AudioClipID::robo_vacuum_off, false, EntityRef());
    SoundManager::Stop(soundID);
    if (on) soundID = sounds->PlaySound(activeSoundId, true, EntityRef());
    if (!on) StopRide();
}

void RoboCleaner::OnFrame() {
    if (!cleaning || !controller) return;
    const PathDrive::Step step =
        drive.Next(GetEntity().Position(), GetEntity().Rotation(), speed * Time::Delta(), Time::Delta());
    GetEntity().SetRotation(step.rotation);
    gravity = controller->IsGrounded() ? 0 : gravity + 10 * Time::Delta();
    controller->Move(step.way - UP * std::max(gravity, 0.002f));
    if (!step.isOver) return;
    State(false);
    ShowMarker();
}

void RoboCleaner::SuckUp(Ref<Collider> found) {
    if (!cleaning || !found) return;
    if (const Ref<EffectsSystem::Spot> spot = found->GetInParents<EffectsSystem::Spot>()) spot->Disappear();
}

void RoboCleaner::OnDisabled() {
    OwnedThing::OnDisabled();
    if (cleaning && !Application::Quitting()) State(false);
}

void RoboCleaner::Check(ContentCheck& check) const {
    OwnedThing::Check(check);
    check.Needs(wishTemplate, "wishTemplate");
    check.That(speed > 0, "speed is 0: it would never come home");
}
