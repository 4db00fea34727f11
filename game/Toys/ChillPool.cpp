#include "game/Toys/ChillPool.h"

#include <algorithm>

#include "game/Effects/EffectsManager.h"
#include "game/Toys/Track.h"

REGISTER(ChillPool)

bool ChillPool::RunToy(Ref<SwimToy> toy) {
    if (!toy || currToy) return false;
    points = PointsOf(path);
    if (points.empty()) return false;
    currToy = toy;
    toy->onBeforeTake.Add(this, &ChillPool::TakeToy);
    toy->StayOut(true);
    thrownFrom = toy->GetEntity().Position();
    flown = 0;
    nextPointInd = 0;
    return true;
}

/// Moves the toy in a low arc from the player to the start of its path.
void ChillPool::Fly(Entity& toy) {
    constexpr float seconds = 0.5f, arc = 0.3f;
    flown = std::min(flown + Time::Delta() / seconds, 1.0f);
    toy.SetPosition(AlongArc(thrownFrom, points.front(), arc, flown));
    using EffectsSystem::EffectsManager, EffectsSystem::EffectType;
    if (flown == 1) EffectsManager::Instance()->ActivateEffect(EffectType::WaterSplash, points.front());
}

void ChillPool::OnFrame() {
    if (!currToy) return;
    Entity& toy = currToy->GetEntity();
    if (flown < 1) return Fly(toy);
    const Vec3 way = points[nextPointInd] - toy.Position();
    const float distance = glm::length(way), step = moveSpeed * Time::Delta();
    if (distance > 0) toy.SetRotation(BlendTurn(toy.Rotation(), LookRotation(way), 2 * Time::Delta()));
    if (distance >= step && distance > 0) return toy.SetPosition(toy.Position() + way / distance * step);
    toy.SetPosition(points[nextPointInd]);
    if (++nextPointInd < points.size()) return;
    TakeToy();
    onDone();
}

void ChillPool::TakeToy() {
    const Ref<SwimToy> left = std::exchange(currToy, nullptr);
    if (!left) return;
    left->onBeforeTake.RemoveAll(this, &ChillPool::TakeToy);
    left->StayOut(false);
}
