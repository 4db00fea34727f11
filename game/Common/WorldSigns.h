#pragma once
#include <algorithm>

#include "engine/ui/Element.h"

/// Elements that hang over things in the world now, each with its tip at its own place. What else is written there keeps
/// clear of them.
class WorldSigns {
public:
    static void Add(const Ref<Element>& sign) { AddOnce(shown, sign); }
    static void Remove(const Ref<Element>& sign) { std::erase(shown, sign); }
    /// Whether one reaches into the rectangle; all in pixels.
    static bool IsIn(Vec2 middle, Vec2 size) {
        return std::any_of(shown.begin(), shown.end(), [&](const Ref<Element>& sign) {
            if (!sign) return false;
            const Vec2 tip = sign->ToScreen(Vec2(0)), whole = SIZE * (sign->ToScreen(Vec2(1, 0)).x - tip.x);
            const Vec2 away = glm::abs(tip + Vec2(0, whole.y / 2) - middle);
            return whole.x > 1 && away.x < (size.x + whole.x) / 2 && away.y < (size.y + whole.y) / 2;
        });
    }

private:
    static constexpr Vec2 SIZE{76, 90};  // units, of most of them
    static inline std::vector<Ref<Element>> shown;
};
