#pragma once
#include "engine/core/Math.h"

namespace engine {

/// A rectangle for painting. x and y are its upper left corner in units; x runs to the right, y downwards.
struct Area {
    float x = 0, y = 0, w = 0, h = 0;

    static Area Around(Vec2 center, float w, float h) { return {center.x - w / 2, center.y - h / 2, w, h}; }

    float Right() const { return x + w; }
    float Bottom() const { return y + h; }
    Vec2 Center() const { return {x + w / 2, y + h / 2}; }
    bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h; }
    /// Smaller by `by` on every side; a negative value widens it.
    Area Inset(float by) const { return {x + by, y + by, w - 2 * by, h - 2 * by}; }
    Area Moved(float dx, float dy) const { return {x + dx, y + dy, w, h}; }
};

}  // namespace engine
