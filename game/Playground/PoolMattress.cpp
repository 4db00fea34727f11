/*
 * Carries a wishing pet along a curved track and back to where the mattress stood at the start.
 * Apply() seats the pet and starts the drive, OnFrame() moves the mattress step by step, and the
 * wish is told when the ride is over. While isMoving is set, no other pet is accepted.
 */
#include "game/Playground/PoolMattress.h"

#include "game/Effects/Flights/Bezier.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Sound/SoundManager.h"

REGISTER(PoolMattress, InterfaceApplyItem)

void PoolMattress::OnStart() {
    if (catPlace) catPlace->SetParent(EntityRef());
    homePos = GetEntity().Position();
    homeRot = GetEntity().Rotation();
}

void PoolMattress::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (!CanApply(item) || !catPlace || !(speed > 0)) return;
    wish = item->Get<IPoolMattressWish>();
    if (holder) holder->Remove();
    Entity& pet = item->GetEntity();
    pet.SetParent(catPlace);
    pet.SetPlace(catPlace->Position(), catPlace->Rotation());
    wish->PutOnMattress(catPlace);
    Activate();
    onApply(item);
}

void PoolMattress::Activate() {
    constexpr int perPoint = 10;
    std::vector<Vec3> points = PointsOf(pathParent);
    // The start is added as the last point, so that the track leads home.
    points.push_back(homePos);
    drive.turnsFirst = turnOnMove;
    drive.reach = minDistanceStep;
    drive.Start(Corvale::Utils::Bezier::GetCurved(points, perPoint), GetEntity().Rotation(), homeRot);
    isMoving = true;
    const auto splash = [this] {
        SoundManager::Instance()->PlaySound(AudioClipID::pool_wish_start, false, EntityRef());
    };
    CallLater(this, soundDelay, Callback<>(this, splash));
}

void PoolMattress::OnFrame() {
    if (!isMoving) return;
    const PathDrive::Step step =
        drive.Next(GetEntity().Position(), GetEntity().Rotation(), speed * Time::Delta(), Time::Delta());
    GetEntity().SetPlace(GetEntity().Position() + step.way, step.rotation);
    if (!step.isOver) return;
    isMoving = false;
    GetEntity().SetPosition(homePos);
    // The wish is cleared before the call, so that a new ride begun inside Complete() keeps its
    // own wish.
    if (const Ref<IPoolMattressWish> done = std::exchange(wish, nullptr)) done->Complete();
}
