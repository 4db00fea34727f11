#include "game/Pets/Looks/PetGlide.h"

REGISTER(PetGlide)

void PetGlide::OnStart() { Get<Item>()->onRemove.Add(this, &PetGlide::LeavePaws); }

void PetGlide::LeavePaws(Ref<Item>) {
    start = GetEntity().Position(), startTurn = GetEntity().Rotation(), startSize = GetEntity().Scale().x;
    share = 0;
}

// Only for the picture: the pet walks from where its model stands.
void PetGlide::OnFrame() {
    if (share < 1) ShowAt(Vec3(0), NO_TURN, 1);
}

void PetGlide::OnLateFrame() {
    constexpr float SECONDS = 0.35f, ARC = 0.3f, FAR = 4;  // metres; farther away, a story has put it elsewhere
    if (share == 1) return;
    const Entity& body = GetEntity();
    share += Time::Delta() / SECONDS;
    if (share >= 1 || glm::distance(start, body.Position()) > FAR) {
        share = 1;
        return;
    }
    ShowAt(body.PointToLocal(AlongArc(start, body.Position(), ARC, share)),
           glm::slerp(glm::inverse(body.Rotation()) * startTurn, NO_TURN, share),
           Blend(startSize / body.Scale().x, 1.0f, share));
}

void PetGlide::ShowAt(Vec3 place, Quat turn, float size) {
    const float growth = size / std::exchange(shownSize, size);
    for (const Ref<Entity>& look : looks) {
        look->SetLocalPosition(place);
        look->SetLocalRotation(turn);
        look->SetLocalScale(look->LocalScale() * growth);  // ice has a height of its own, and may melt on the way
    }
}
