#pragma once
#include <algorithm>

#include "engine/Prelude.h"
#include "engine/render/CameraView.h"
#include "engine/ui/Element.h"

/// Knows the bubbles that are shown over pets and beside the telephone. The names of things must not cover these
/// bubbles or the pets' faces below them.
class WorldSigns {
public:
    /// `pet`: the pet below the bubble; may be null.
    static void Add(const Ref<Element>& sign, const Ref<Entity>& pet = nullptr) {
        Remove(sign);
        shown.push_back({sign, pet});
    }
    static void Remove(const Ref<Element>& sign) {
        std::erase_if(shown, [&](const Shown& one) { return one.sign == sign; });
    }
    /// Whether a bubble or face reaches into the rectangle, in pixels.
    static bool IsIn(Vec2 middle, Vec2 size) {
        const Ref<CameraView> camera = CameraView::Main();
        return std::any_of(shown.begin(), shown.end(), [&](const Shown& one) {
            if (!one.sign) return false;
            Vec2 low = one.sign->ToScreen(Vec2(0));
            const Vec2 high = one.sign->ToScreen(one.sign->Size());
            if (one.pet && camera) low.y = std::min(low.y, camera->ToScreen(one.pet->Position()).y);
            const Vec2 away = glm::abs(low + high - 2.0f * middle), reach = high - low + size;
            return away.x < reach.x && away.y < reach.y;
        });
    }
    /// The lowest place, from `middle` upwards, where something of that size covers no bubble.
    static Vec2 ClearAbove(Vec2 middle, Vec2 size) {
        for (size_t i = 0; i < shown.size(); ++i)  // repeated, because above one it may meet another
            for (const Shown& one : shown) {
                if (!one.sign) continue;
                const Vec2 low = one.sign->ToScreen(Vec2(0)), high = one.sign->ToScreen(one.sign->Size());
                const Vec2 away = glm::abs(low + high - 2.0f * middle), reach = high - low + size;
                if (away.x < reach.x && away.y < reach.y) middle.y = high.y + size.y / 2;
            }
        return middle;
    }

private:
    struct Shown {
        Ref<Element> sign;
        Ref<Entity> pet;
    };
    static inline std::vector<Shown> shown;
};
