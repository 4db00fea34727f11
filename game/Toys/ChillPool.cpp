#include "game/Toys/ChillPool.h"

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
    toy->GetEntity().SetPosition(points.front());
    EffectsSystem::EffectsManager::Instance()->ActivateEffect(EffectsSystem::EffectType::WaterSplash, points.front());
    nextPointInd = 0;
    return true;
}

void ChillPool::OnFrame() {
    if (!currToy) return;
    Entity& toy = currToy->GetEntity();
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
