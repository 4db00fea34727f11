#pragma once
#include <algorithm>

#include "engine/ui/Element.h"

/// Elements that hang over things in the world now. What else is written there keeps clear of them.
class WorldSigns {
public:
    static void Add(const Ref<Element>& sign) { AddOnce(shown, sign); }
    static void Remove(const Ref<Element>& sign) { std::erase(shown, sign); }
    /// Whether one reaches into the rectangle; all in pixels.
    static bool IsIn(Vec2 middle, Vec2 size) {
        return std::any_of(shown.begin(), shown.end(), [&](const Ref<Element>& sign) {
            if (!sign) return false;
            const bool isPoint = sign->Size() == Vec2(0);  // with its picture above it
            const Vec2 low = sign->ToScreen(isPoint ? Vec2(-PICTURE.x / 2, 0) : Vec2(0));
            const Vec2 high = sign->ToScreen(isPoint ? Vec2(PICTURE.x / 2, PICTURE.y) : sign->Size());
            const Vec2 away = glm::abs(low + high - 2.0f * middle), reach = high - low + size;
            return high.x > low.x + 1 && away.x < reach.x && away.y < reach.y;
        });
    }

private:
    static constexpr Vec2 PICTURE{76, 90};  // units
    static inline std::vector<Ref<Element>> shown;
};
