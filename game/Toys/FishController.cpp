#include "game/Toys/FishController.h"

REGISTER(FishController)

void FishController::OnEnabled() {
    if (appearParticle) {
        appearParticle->GetEntity().SetPosition(GetEntity().Position());
        appearParticle->Play();
    }
    Swim();
}

void FishController::Swim() {
    if (movePoints.empty()) return;
    moveIndex %= movePoints.size();
    const Ref<Entity> goal = movePoints[moveIndex++];
    if (!goal) return;
    const Vec3 way = goal->Position() - GetEntity().Position();
    const Ref<Entity> parent = GetEntity().Parent();
    const Quat look = glm::length(way) > 0 ? LookRotation(way) : GetEntity().Rotation();
    Sequence leg;
    leg.Append(Tween::Move(EntityRef(), goal->Position(), moveDuration).With(Ease::Linear));
    leg.Join(Tween::TurnLocal(EntityRef(), parent ? glm::conjugate(parent->Rotation()) * look : look, rotateDuration));
    leg.Call(Callback<>(this, &FishController::Swim));
    movementSequence = leg;
}
