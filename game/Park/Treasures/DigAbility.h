#pragma once
#include "engine/audio/AudioClip.h"
#include "game/Actions/GameAction.h"
#include "game/Items/Interactable.h"
#include "game/Park/Ravidoduz.h"
#include "game/Park/Treasures/Treasure.h"

/// Lets the player dig until the treasure is out. Walking and emojis are forbidden while the player digs.
class DigAbility final : public InteractAbility {
public:
    /// False while the player sits on a ride or waits at a start line.
    bool CanUse(Ref<IInteractable> interactable) override {
        return !_running && (!moveAction || moveAction->IsActionAllowed()) && InteractAbility::CanUse(interactable);
    }
    bool InteractWith(Ref<IInteractable> interactable) override;
    bool running() const override { return _running; }
    const std::type_info& typeOfInterface() const override { return typeid(IDiggable); }

    void OnDestroyed() override;

    // Set in the scene.
    Ref<Ravidoduz> ravidoduz;
    // The second is played once when the treasure is out; may be absent.
    Ref<AnimationClip> digAnimation, doneAnimation;
    float digSpeed = 0.33f;  // share of a treasure that is dug out in a second
    Ref<AudioClip> digSound;
    Ref<ParticleEffect> digEffect;  // the earth that flies; may be absent
    Ref<GameAction> moveAction, playEmoji;
    FIELDS(ravidoduz, digAnimation, doneAnimation, digSpeed, digSound, digEffect, moveAction, playEmoji)
    void Check(ContentCheck& check) const override { check.Needs(ravidoduz, "ravidoduz"); }

private:
    void Done();
    void Forbid(bool on);
    /// Moves the player to the place for digging beside the treasure.
    Routine Magnet(Vec3 goal, Vec3 treasure);

    int soundID = -1;
    bool _running = false;
};
