#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"

/// Keeps a prop upright over its target, or over its parent, and turned towards the camera.
class ToCameraViewer final : public Component {
public:
    void OnCreated() override;
    void OnLateFrame() override;

    // Set in the scene.
    float height = 1.5f;
    Ref<Entity> target;      // empty: the parent
    Vec3 shift{0};           // in the parent's own space
    bool isInverse = false;  // turns its back to the camera, as canvases need it
    bool isScaleWithDistance =
        false;                // it grows with distances above `-addedMagnutude` metres; 5 m more double its size
    bool isFreezeXZ = false;  // stays exactly above the target, without `shift`
    float addedMagnutude = -5;
    Ref<CameraView> camera;  // empty: the main camera
    FIELDS(height, target, shift, isInverse, isScaleWithDistance, isFreezeXZ, addedMagnutude, camera)

private:
    Vec3 PlaceNow() const;
    Vec3 originalScale{1}, startPosition{0};
};
