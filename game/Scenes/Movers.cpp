#include "game/Scenes/Movers.h"

REGISTER(Rotate)
REGISTER(Magnet)
REGISTER(KeepRelativePosition)

void Magnet::OnLateFrame() {
    if (!point) return;
    const Vec3 from = GetEntity().Position(), to = point->Position();
    const float share = (force * glm::distance(from, to) + 0.1f) * Time::Delta();
    GetEntity().SetPosition(Blend(from, to, share));
}

void KeepRelativePosition::OnStart() {
    for (const Ref<Entity>& one : keepPositions)
        relativePositions.push_back(one ? GetEntity().PointToLocal(one->Position()) : Vec3(0));
}

void KeepRelativePosition::OnLateFrame() {
    for (size_t i = 0; i < relativePositions.size(); ++i)
        if (keepPositions[i]) keepPositions[i]->SetPosition(GetEntity().PointToWorld(relativePositions[i]));
}
