#include "game/Player/ReturnToGround.h"

#include "engine/navigation/Navigation.h"

REGISTER(ReturnToGround)

void ReturnToGround::OnStart() {
    body = Get<CharacterBody>();
    lastStood = GetEntity().Position();
}

void ReturnToGround::OnFrame() {
    if (!body || !body->Enabled()) return;
    if (body->IsGrounded())
        lastStood = GetEntity().Position();
    else if (GetEntity().Position().y < FALLEN)
        StandAgain();
}

void ReturnToGround::StandAgain() {
    Vec3 ground = lastStood;  // on a ledge, or in a gap behind furniture, the body would fall again
    Navigation::NearestPoint(lastStood, AROUND, ground, agentName);
    GetEntity().SetPosition(ground + UP * 0.1f);
}
