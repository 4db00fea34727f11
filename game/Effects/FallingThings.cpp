#include "game/Effects/FallingThings.h"

REGISTER(FallingThings)

void FallingThings::OnEnabled() {
    since = Time::RealNow();
    const std::vector<Entity*>& things = GetEntity().Children();
    for (size_t i = 0; i < things.size(); ++i) {
        const Ref<Element> thing = things[i]->Get<Element>();
        if (i == starts.size()) starts.push_back(thing->position);
        thing->position = starts[i];
    }
}

void FallingThings::OnFrame() {
    if (Time::RealNow() - since < delay) return;
    const float seconds = Time::RealDelta();
    const Vec2 half = Get<Element>()->Size() / 2.0f;
    for (Entity* child : GetEntity().Children()) {
        const Ref<Element> thing = child->Get<Element>();
        const float size = thing->size.x;
        thing->position += (size >= bigSize ? bigFall : smallFall) * seconds;
        if (turn != 0) child->SetLocalEuler(child->LocalEuler() + Vec3(0, 0, turn * seconds));
        if (!comesBack) continue;
        if (thing->position.y < -half.y - size) thing->position.y += 2 * (half.y + size);
        if (thing->position.x < -half.x - size) thing->position.x += 2 * (half.x + size);
    }
}
