#pragma once
#include "game/Common/DebugPen.h"

/// Draws the ways of pets and visitors, the points of interest and the floors into the world. The script command `draw
/// on` switches it on.
class DebugView final : public Component, public DebugPen {
public:
    void Line(Vec3 from, Vec3 to, Color color) override;
    void Dot(Vec3 at, float radius, Color color) override;

    void OnLateFrame() override;

    bool pets = true, points = true, floors = false;
    FIELDS(pets, points, floors)

private:
    void Place(Vec3 at, Quat turn, Vec3 size, Color color);
    std::vector<Ref<Entity>> pieces;  // used again in every frame
    size_t used = 0;
};
