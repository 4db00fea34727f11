#include "game/Hud/PlayerDamageVFX.h"

REGISTER(PlayerDamageVFX)

void PlayerDamageVFX::OnStart() {
    if (vfx1) pos1 = vfx1->position;
    if (vfx2) pos2 = vfx2->position;
}

void PlayerDamageVFX::Scatter(const Ref<Element>& scratch, Vec2 rest) const {
    if (!scratch) return;
    scratch->position = rest + Vec2(Random::Range(-deltaPos.x, deltaPos.x), Random::Range(-deltaPos.y, deltaPos.y));
    scratch->GetEntity().SetLocalEuler({0, 0, Random::Range(-deltaRot, deltaRot)});
}

void PlayerDamageVFX::Show() {
    Scatter(vfx1, pos1);
    Scatter(vfx2, pos2);
    secondsLeft = SECONDS_SHOWN;
    if (!anim) return;
    anim->alpha = 1;
    anim->GetEntity().SetActive(true);
}

void PlayerDamageVFX::OnFrame() {
    if (secondsLeft <= 0 || !anim) return;
    secondsLeft -= Time::Delta();
    anim->alpha = Clamp01(2 * secondsLeft / SECONDS_SHOWN);
    if (secondsLeft <= 0) anim->GetEntity().SetActive(false);
}
