#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"

/// Where a point of the world lies on the screen, for elements that follow it and must not get lost at
/// the edge or behind the camera. Lengths are those of the layer that the elements lie in.
struct ScreenProjection {
    ScreenProjection(const CameraView& camera, Vec3 world, float pixelsPerUnit, float gap);

    Vec2 size;     // of the screen
    Vec2 point;    // from its lower left corner; meaningless behind the camera
    Vec2 offset;   // from its middle
    float ratio;   // how far out: 1 on the edge less the gap
    float facing;  // 1 straight ahead, 0 beside the camera
    float side;    // -1 left of the camera, 1 right
    bool isBehind;

    /// It lies beside the camera or behind it.
    bool IsBeside() const { return facing <= BESIDE; }
    /// It is seen, at least a gap from the edge.
    bool IsInPicture() const { return ratio <= 1 && !IsBeside(); }
    /// The middle of the screen's edge on that side.
    Vec2 EdgePoint() const { return {size.x * (side + 1) / 2 - gap * side, size.y / 2}; }
    /// 0 while the point is beside the camera, 1 as soon as it is well before it.
    float FacingBlend() const { return Clamp01((facing - BESIDE) / 0.13f); }
    /// From the screen's middle towards a point outside. One behind the camera is reached by turning to its side.
    Vec2 WayOut() const { return Blend(EdgePoint() - size / 2.0f, offset / ratio, FacingBlend()); }
    static Vec2 FarAway(Vec2 size) { return 2.0f * size; }

private:
    static constexpr float BESIDE = 0.03f;
    float gap;
};
