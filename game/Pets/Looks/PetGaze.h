#pragma once
#include "engine/render/ModelRenderer.h"
#include "game/Pets/AnimatorController.h"

/// A resting pet turns its head to a player who is near, for a few seconds at a time.
class PetGaze final : public Component {
public:
    void OnStart() override;
    void OnLateFrame() override;

    // Set in the template.
    Ref<ModelRenderer> model;
    Ref<AnimatorController> controller;
    std::vector<Ref<AnimationClip>> restfulClips;  // clips in which the pet has its eyes open and nothing to do
    std::string neck = "Neck4";                    // node that is turned; no clip may move it
    float reach = 3.5f;                            // metres
    float farthestTurn = 60, highest = 38;         // degrees
    Vec2 attention{3, 7}, distraction{1.5f, 4};    // seconds, from and to
    FIELDS(model, controller, restfulClips, neck, reach, farthestTurn, highest, attention, distraction)

private:
    /// Where the pet wants to look now, in degrees to the right and up. Zero: straight ahead.
    Vec2 WantedLook();
    bool IsAtRest() const;

    int neckNode = -1, shoulders = -1;
    Vec2 look{0};  // degrees to the right and up
    float untilChange = 0;
    bool isAttentive = false;
};
