#include "game/Park/Competitions/RaceCheckpoint.h"

REGISTER(RaceCheckpoint)

void RaceCheckpoint::VisibleState(bool visible) {
    if (rend) rend->SetEnabled(visible);
}

void RaceCheckpoint::Paint(Color color) {
    if (!rend) return;
    rend->SetFloat("_UseOverlay", color.a > 0 ? 1.0f : 0.0f);
    rend->SetFloat("_OverlayStrength", color.a);
    rend->SetColor("_OverlayColor", Color(color.r, color.g, color.b));
}

void RaceCheckpoint::OnFrame() {
    if (!faceCamera || !cam) return;
    const Vec3 to = cam->Position() - GetEntity().Position();
    GetEntity().SetRotation(LookRotation(Normalized(AlongGround(to))));
}

void RaceCheckpoint::OnTriggerEnter(Collider& other) {
    if (const Ref<Ravidoduz> who = other.Get<Ravidoduz>()) OnCheckpointReached(this, who);
}
