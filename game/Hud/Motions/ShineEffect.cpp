#include "game/Hud/Motions/ShineEffect.h"

#include <algorithm>

REGISTER(ShineEffect)
REGISTER(SlidingArrows)

void ShineEffect::StartAnimation() {
    StopAnimation();
    if (!movingObject) return;
    const Ref<Entity> moving = movingObject->EntityRef();
    // The run and the pause after it are one movement, so that it can repeat from the start.
    const float whole = std::max(repeatInterval, moveDuration), crossing = moveDuration / whole;
    if (!start) start = Vec3(movingObject->position, 0);
    const auto cross = [moving, from = *start, to = targetPosition, crossing](float share) {
        if (moving) moving->SetLocalPosition(Blend(from, to, share / crossing));
    };
    _animationSequence = Tween::Share(this, whole, cross);
    _animationSequence.With(Ease::Linear).OnRealTime().Repeat(-1);  // also over a window that stops the clock
}

void SlidingArrows::OnFrame() {
    pos.x += speed * Time::RealDelta();
    if (pos.x > length) pos.x -= length;
    GetEntity().SetLocalPosition(pos);
}
