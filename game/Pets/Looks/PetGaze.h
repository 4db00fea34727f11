#pragma once
#include "engine/render/ModelRenderer.h"
#include "game/Pets/AnimatorController.h"

/// A pet at rest turns its head to the player who comes near, for a while at a time.
class PetGaze final : public Component {
public:
    void OnStart() override;
    void OnLateFrame() override;

    // Set in the template.
    Ref<ModelRenderer> model;
    Ref<AnimatorController> controller;
    std::vector<Ref<AnimationClip>> restfulClips;  // with eyes open and nothing to do
    std::string neck = "Neck4";                    // no clip may move it
    float reach = 3.5f;                            // metres
    float farthestTurn = 60, highest = 38;         // degrees
    Vec2 attention{3, 7}, distraction{1.5f, 4};    // seconds, from and to
    FIELDS(model, controller, restfulClips, neck, reach, farthestTurn, highest, attention, distraction)

private:
    /// Turn and rise of the look that is wanted now; none to look ahead.
    Vec2 WantedLook();
    bool IsAtRest() const;

    int neckNode = -1, shoulders = -1;
    Vec2 look{0};  // degrees to the right and up
    float untilChange = 0;
    bool isAttentive = false;
};
