#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"
#include "game/Common/WallBefore.h"

/// Keeps a prop upright over its target, or over its parent, and turned towards the camera.
class ToCameraViewer final : public Component {
public:
    void OnCreated() override;
    void OnLateFrame() override;

    // Set in the scene.
    float height = 1.5f;
    Ref<Entity> target;                // the parent when empty
    Vec3 shift{0};                     // in the parent's own space
    bool isInverse = false;            // shows its back: canvases are read from there
    bool isScaleWithDistance = false;  // grows from `-addedMagnutude` metres on, and doubles in five more
    bool isFreezeXZ = false;           // exactly above
    float addedMagnutude = -5;
    Ref<CameraView> camera;  // the main one when empty
    FIELDS(height, target, shift, isInverse, isScaleWithDistance, isFreezeXZ, addedMagnutude, camera)

private:
    Vec3 PlaceNow() const;
    WallBefore wall;
    Vec3 originalScale{1}, startPosition{0};
};
