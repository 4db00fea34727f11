#include "game/Activities/GymDummy.h"

#include "game/Sound/SoundManager.h"

REGISTER(GymDummy, OwnedThing)

void GymDummy::Apply(Ref<Item> item, Ref<IItemHolder>) {
    if (item) return;
    if (!IsUnlocked()) return AskToUnlock(item);
    onApply(item);
}

// ---- punches ----

void GymDummy::Pair(Ref<PlayAnimationAbility> newPlayer, PlayAnimationAbility::PairSettings& settings) {
    player = newPlayer;
    settings = {prepare, idle};
    punchCounter = 0;
    breaking.Stop();
    // Also ends the pairing when the player never punches.
    breaking = CallLater(this, breakDuration, Callback<>(this, &GymDummy::Break));
}

Ref<HandsAnimationSettings> GymDummy::GetPunchHandsAnimationSettings() {
    if (punchCounter >= comboActivationPunchCount) {
        punchCounter = 0;
        return comboPunches;
    }
    ++punchCounter;
    return Random::Value() >= 0.5f ? rightHandPunch : leftHandPunch;
}

void GymDummy::ApplyAnimationEvent(const std::string& animationEventKey) {
    if (animationEventKey != "Punch" || !player) return;
    constexpr float kick = 38;  // degrees a second for each unit of force
    const Vec3 way = GetEntity().Position() - player->GetEntity().Position();
    const Vec3 away = GetEntity().DirectionToLocal(Normalized(AlongGround(way)));
    speed += Vec2(away.z, -away.x) * (hitForce * kick);
    SoundManager::Instance()->PlaySound(AudioClipID::hit_dummy, false, EntityRef());
    breaking.Stop();
    breaking = CallLater(this, breakDuration, Callback<>(this, &GymDummy::Break));
}

void GymDummy::Break() {
    if (player) player->Disconnect(true);
}

void GymDummy::Disconnect() {
    player = nullptr;
    punchCounter = 0;
    breaking.Stop();
}

/// A damped spring: still after about a second.
void GymDummy::OnFrame() {
    if (!body || (sway == Vec2(0) && speed == Vec2(0))) return;
    constexpr float stiffness = 110, damping = 9, most = 40, still = 0.05f;
    const float seconds = std::min(Time::Delta(), 0.03f);
    speed += (-stiffness * sway - damping * speed) * seconds;
    sway = glm::clamp(sway + speed * seconds, Vec2(-most), Vec2(most));
    if (glm::length(sway) < still && glm::length(speed) < 1) sway = speed = Vec2(0);
    body->SetLocalRotation(FromEuler({sway.x, 0, sway.y}));
}
