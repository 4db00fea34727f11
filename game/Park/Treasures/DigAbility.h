#pragma once
#include "engine/audio/AudioClip.h"
#include "game/Actions/GameAction.h"
#include "game/Items/Interactable.h"
#include "game/Park/Ravidoduz.h"
#include "game/Park/Treasures/Treasure.h"

/// The player digs until the treasure is out, and does nothing else meanwhile.
class DigAbility final : public InteractAbility {
public:
    /// Not for a player who sits in a ride or waits at a start line.
    bool CanUse(Ref<IInteractable> interactable) override {
        return !_running && (!moveAction || moveAction->IsActionAllowed()) && InteractAbility::CanUse(interactable);
    }
    bool InteractWith(Ref<IInteractable> interactable) override;
    bool running() const override { return _running; }
    const std::type_info& typeOfInterface() const override { return typeid(IDiggable); }

    void OnDestroyed() override;

    // Set in the scene.
    Ref<Ravidoduz> ravidoduz;
    Ref<AnimationClip> digAnimation, doneAnimation;  // the second once, when it is out; may be absent
    float digSpeed = 0.33f;                          // of a treasure, a second
    Ref<AudioClip> digSound;
    Ref<ParticleEffect> digEffect;  // the earth that flies; may be absent
    Ref<GameAction> moveAction, playEmoji;
    FIELDS(ravidoduz, digAnimation, doneAnimation, digSpeed, digSound, digEffect, moveAction, playEmoji)
    void Check(ContentCheck& check) const override { check.Needs(ravidoduz, "ravidoduz"); }

private:
    void Done();
    void Forbid(bool on);
    /// Draws the digger to its place beside the treasure.
    Routine Magnet(Vec3 goal, Vec3 treasure);

    int soundID = -1;
    bool _running = false;
};
