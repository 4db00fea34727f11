#pragma once
#include <cmath>

#include "engine/Prelude.h"
#include "engine/render/CameraView.h"

/// Where a point of the world lies on the screen. It also gives useful results when the point is outside of the screen
/// or behind the camera. Lengths are in the units of the elements that follow the point, see `pixelsPerUnit`.
struct ScreenProjection {
    ScreenProjection(const CameraView& camera, Vec3 world, float pixelsPerUnit, float gap);

    Vec2 size;     // of the screen
    Vec2 point;    // from the screen's lower left corner; meaningless behind the camera
    Vec2 offset;   // from the screen's middle
    float ratio;   // 0 in the screen's middle, 1 at a distance of `gap` from its edge, more outside
    float facing;  // 1 straight ahead, 0 beside the camera
    float side;    // -1 left of the camera, 1 right

    /// Where an element stands that follows the point and leaves the screen with it: far away while it is behind the
    /// camera.
    Vec2 Place() const;
    /// `offset.y` when the player has turned so far that the point is at the left or right edge.
    float HeightAtEdge() const;
    /// It lies beside the camera or behind it.
    bool IsBeside() const { return facing <= BESIDE; }
    /// It lies to the left or right of the picture or behind the camera: looking up or down does not bring it in.
    bool IsAside() const { return IsBeside() || std::abs(offset.x) >= size.x / 2; }
    /// True when the point is on the screen, at least `gap` from its edge.
    bool IsInPicture() const { return ratio <= 1 && !IsBeside(); }
    /// 0 while the point is beside the camera or behind it; rises to 1 as it comes in front. For smooth changes.
    float FacingBlend() const { return Clamp01((facing - BESIDE) / 0.13f); }
    static Vec2 FarAway(Vec2 size) { return 2.0f * size; }

private:
    static constexpr float BESIDE = 0.03f;
    const CameraView& camera;
    const float gap;
    const Vec3 way;  // from the camera
};
