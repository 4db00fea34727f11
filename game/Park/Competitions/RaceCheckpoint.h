#pragma once
#include "engine/physics/Physics.h"
#include "engine/render/ModelRenderer.h"
#include "game/Park/Ravidoduz.h"

/// Something that racers must reach: a ring to run through, or the crown to touch.
class RaceCheckpoint final : public Component, public ITriggerListener {
public:
    /// Shows or hides the checkpoint. Racers can reach a hidden one, too.
    void VisibleState(bool visible);
    /// To be called when the player has reached it.
    void ShowTaken() {
        VisibleState(false);
        if (taken) taken->Play();
    }
    /// Tints the model. A fully transparent colour leaves it as it is.
    void Paint(Color color);

    /// Raised for every character that touches the checkpoint, racing or not.
    Event<Ref<RaceCheckpoint>, Ref<Ravidoduz>> OnCheckpointReached;

    void OnEnabled() override { VisibleState(true); }
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;

    // Set in the template.
    Ref<Entity> cam;  // the camera to which it turns when `faceCamera` is set
    Ref<ModelRenderer> rend;
    bool faceCamera = false;
    Ref<ParticleEffect> taken;  // may be absent
    FIELDS(cam, rend, faceCamera, taken)
};
