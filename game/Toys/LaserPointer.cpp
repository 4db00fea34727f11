#include "game/Toys/LaserPointer.h"

#include <algorithm>

#include "engine/render/CameraView.h"
#include "engine/scene/Layers.h"
#include "game/PointsOfInterest/HeightAreas.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(LaserPointer, Item)

void LaserPointer::Taked(Ref<IItemHolder> newHolder) {
    Item::Taked(newHolder);
    TurnOn();
}
void LaserPointer::Throwed(Vec3 direction) {
    Item::Throwed(direction);
    TurnOff();
}
void LaserPointer::Released() {
    Item::Released();
    TurnOff();
}
void LaserPointer::Removed() {
    Item::Removed();
    TurnOff();
}

void LaserPointer::SetActive(bool active) {
    RewardActivated = active;
    busy = !active;
}

void LaserPointer::TurnOn() {
    if (isOn) return;
    isOn = true;
    if (laserFX) laserPoint = Clone(laserFX);
    if (laserPoint) laserPoint->SetActive(false);  // until the beam meets something
    Corvale::Master::Analytics::SendEvent(Corvale::Master::AnalyticsProviderType::AppMetrica, "meta_activities",
                                          "laser_active");
    searching = StartRoutine(FindCats());
}

void LaserPointer::TurnOff() {
    if (!isOn) return;
    isOn = false;
    hit.reset();
    searching.Stop();
    Destroy(std::exchange(laserPoint, nullptr));
}

// ---- the dot ----

uint32_t LaserPointer::Solids() const {
    uint32_t solids = Layers::ALL;
    for (const std::string& layer : passes) solids &= ~(1u << Layers::Index(layer));
    return solids;
}

std::optional<CastHit> LaserPointer::FirstOnWay(Vec3 from, Vec3 way) const {
    static std::array<CastHit, 32> hits;
    const Ref<Entity> player = holder->Holder();
    const int count = Physics::RayCast(from, way, maxDistance, hits, Solids());
    for (int i = 0; i < count; ++i)  // nearest first
        if (!(hits[size_t(i)].entity == player) && !hits[size_t(i)].entity->IsBelow(*player)) return hits[size_t(i)];
    return {};
}

/// Turns the pointer, which the paw holds beside the eyes, towards what lies in the middle of the picture. Returns that
/// point when it is too near for a beam from the paw.
std::optional<CastHit> LaserPointer::Aim() {
    constexpr float SHORTEST = 0.5f;  // metres of beam; to a nearer point it would turn far aside, or back
    const Ref<CameraView> view = CameraView::Main();
    if (!view || !view->GetEntity().IsBelow(*holder->Holder())) return {};
    const Vec3 eye = view->GetEntity().Position(), ahead = view->GetEntity().Forward();
    const std::optional<CastHit> seen = FirstOnWay(eye, ahead);
    const float reach = glm::dot(Start() - eye, ahead), distance = seen ? seen->distance : maxDistance;
    const Vec3 way = eye + ahead * std::max(distance, reach + SHORTEST) - Start();
    GetEntity().SetRotation(LookRotation(way) * FromEuler(holdRotation));
    return distance < reach + SHORTEST ? seen : std::nullopt;
}

void LaserPointer::OnStep() {
    if (!isOn || !holder) return;
    hit = Aim();
    if (!hit) hit = FirstOnWay(Start(), GetEntity().DirectionToWorld(direction));
}

void LaserPointer::OnUpdate() {
    if (!isOn || !laserPoint) return;
    if (laserPoint->ActiveSelf() != hit.has_value()) laserPoint->SetActive(hit.has_value());
    if (!hit) return;
    pointPosition = hit->point;
    laserPoint->SetPlace(hit->point + hit->normal * offset, LookRotation(hit->normal));
}

// ---- who chases it ----

bool LaserPointer::IsNear(const Character& pet, float radius) const {
    constexpr float onFloor = 0.12f;
    const Vec3 at = pet.GetEntity().Position();
    return hit && at.y <= HeightAreasManager::FloorHeight(at) + onFloor && glm::distance(at, pointPosition) <= radius;
}

Routine LaserPointer::FindCats() {
    const Ref<WishesManager> wishes = WishesManager::Instance();
    const Ref<ILaserWish> kind =
        wishTemplate ? dynamic_cast<ILaserWish*>(wishTemplate->BehaviourPrototype().Get()) : nullptr;
    if (!kind) co_return Log::Error(this, "[Laser] wishTemplate is no wish to chase the light");
    for (;;) {
        AWAIT(NextFrame());
        if (wishInst || !hit || wishes->IsWishScheduled(wishTemplate, wishInst)) continue;
        for (const WishesManager::CharacterSettings& entry : wishes->CharactersList()) {
            const Ref<Character> pet = entry.character;
            if (entry.currentWish || !pet || !IsNear(*pet, kind->SatisfyRadius())) continue;
            wishInst = wishes->ScheduleWish(wishTemplate, pet, true);
            if (!wishInst || !wishInst->valid) continue;
            if (ILaserWish* chase = dynamic_cast<ILaserWish*>(wishInst.Get())) chase->StartNow();
            break;
        }
    }
}
