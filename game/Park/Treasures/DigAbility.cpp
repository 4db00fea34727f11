/*
 * Runs the player's side of digging, from the first stroke until the treasure reports that it is
 * out. InteractWith forbids walking and emojis, starts animation, sound and effect, and hands Done
 * to the diggable as its callback. Done undoes all this, and `_running` ties the parts together.
 */
#include "game/Park/Treasures/DigAbility.h"

#include "game/Sound/SoundManager.h"

REGISTER(DigAbility, InteractAbility)

void DigAbility::Forbid(bool on) { GameAction::Forbid({moveAction, playEmoji}, this, on); }

bool DigAbility::InteractWith(Ref<IInteractable> interactable) {
    const Ref<IDiggable> diggable = dynamic_cast<IDiggable*>(interactable.Get());
    if (!diggable) return false;
    constexpr float BESIDE = 0.5f;  // metres from the treasure's middle
    Forbid(true);
    // Must be set before Magnet starts, because its loop ends as soon as this is false.
    _running = true;
    ravidoduz->PlayEmoji(digAnimation, false, true);
    soundID = SoundManager::Instance()->PlaySound(digSound, true);
    if (digEffect) digEffect->Play();
    if (const Component* const thing = dynamic_cast<const Component*>(ObjectOf(diggable.Get()))) {
        const Vec3 middle = thing->GetEntity().Position(), to = ravidoduz->GetEntity().Position() - middle;
        // The goal lies on the side from which the player came. For a treasure at the origin and a
        // player at x 3, z 4, the goal is x 0.3, z 0.4.
        StartRoutine(Magnet(middle + Normalized(AlongGround(to)) * BESIDE, middle));
    }
    diggable->StartDigging(digSpeed, {this, &DigAbility::Done});
    return true;
}

void DigAbility::Done() {
    ravidoduz->StopEmoji();
    if (digEffect) digEffect->Stop();
    if (doneAnimation) ravidoduz->ShowGesture(doneAnimation, false, false);
    _running = false;
    Forbid(false);
    SoundManager::Stop(soundID);
}

// When the player goes away in the middle of digging, Done may not come, and the ban and the sound
// would remain.
void DigAbility::OnDestroyed() {
    if (!_running) return;
    Forbid(false);
    SoundManager::Stop(soundID);
}

Routine DigAbility::Magnet(Vec3 goal, Vec3 treasure) {
    const Vec3 ahead = treasure - goal;
    const Quat wanted = LookRotation(AlongGround(ahead));
    Entity& body = ravidoduz->GetEntity();
    // Each step covers a share of what is left, 20% in a frame of 0.02 seconds, so the goal is
    // approached but hardly ever met exactly. Hence the tolerances of 0.1 metres and 1 degree.
    while (_running && (glm::distance(body.Position(), goal) > 0.1f || DegreesBetween(body.Rotation(), wanted) > 1)) {
        const float share = 10 * Time::Delta();
        body.SetPlace(Blend(body.Position(), goal, share), BlendTurnSpherical(body.Rotation(), wanted, share));
        co_await NextFrame();
    }
}
