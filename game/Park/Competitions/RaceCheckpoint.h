#pragma once
#include "engine/physics/Physics.h"
#include "engine/render/ModelRenderer.h"
#include "game/Park/Ravidoduz.h"

/// A ring to run through, or a crown to touch.
class RaceCheckpoint final : public Component, public ITriggerListener {
public:
    /// Hides it from the player; others still reach it.
    void VisibleState(bool visible);
    /// The player is through.
    void ShowTaken() {
        VisibleState(false);
        if (taken) taken->Play();
    }
    /// None: as the model is.
    void Paint(Color color);

    /// Whoever comes, racing or not.
    Event<Ref<RaceCheckpoint>, Ref<Ravidoduz>> OnCheckpointReached;

    void OnEnabled() override { VisibleState(true); }
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;

    // Set in the template.
    Ref<Entity> cam;  // to which it turns
    Ref<ModelRenderer> rend;
    bool faceCamera = false;
    Ref<ParticleEffect> taken;  // may be absent
    FIELDS(cam, rend, faceCamera, taken)
};
