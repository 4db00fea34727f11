#pragma once
#include <algorithm>

#include "engine/Prelude.h"
#include "engine/ui/Element.h"

/// The bubbles that hang over pets and over the telephone now. Names of things keep clear of them.
class WorldSigns {
public:
    static void Add(const Ref<Element>& sign) { AddOnce(shown, sign); }
    static void Remove(const Ref<Element>& sign) { std::erase(shown, sign); }
    /// Whether one reaches into the rectangle; all in pixels.
    static bool IsIn(Vec2 middle, Vec2 size) {
        return std::any_of(shown.begin(), shown.end(), [&](const Ref<Element>& sign) {
            if (!sign) return false;
            const Vec2 low = sign->ToScreen(Vec2(0)), high = sign->ToScreen(sign->Size());
            const Vec2 away = glm::abs(low + high - 2.0f * middle), reach = high - low + size;
            return away.x < reach.x && away.y < reach.y;
        });
    }

private:
    static inline std::vector<Ref<Element>> shown;
};
