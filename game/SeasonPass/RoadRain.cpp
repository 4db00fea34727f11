#include "game/SeasonPass/RoadRain.h"

REGISTER(RoadRain)

void RoadRain::OnFrame() {
    const Ref<Element> sky = Get<Element>();
    const Vec2 half = sky->Size() / 2.0f;
    for (Entity* child : GetEntity().Children()) {
        const Ref<Element> drop = child->Get<Element>();
        const float size = drop->size.x;
        drop->position += (size >= bigSize ? bigFall : smallFall) * Time::RealDelta();
        if (drop->position.y < -half.y - size) drop->position.y += 2 * half.y + 2 * size;
        if (drop->position.x < -half.x - size) drop->position.x += 2 * half.x + 2 * size;
    }
}
