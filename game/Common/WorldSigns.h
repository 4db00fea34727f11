#pragma once
#include <algorithm>

#include "engine/Prelude.h"
#include "engine/render/CameraView.h"
#include "engine/ui/Element.h"

/// Knows the signs that names of things must not cover: the white paw, bubbles over things, pets and beside the
/// telephone, and the faces of the pets below them.
class WorldSigns {
public:
    /// `pet`: the pet below the bubble; may be null. `makesRoom`: the sign moves up from the name of this thing, so
    /// that name may stand there.
    static void Add(const Ref<Element>& sign, const Ref<Entity>& pet = nullptr,
                    const Ref<Entity>& makesRoom = nullptr) {
        Remove(sign);
        shown.push_back({sign, pet, makesRoom});
    }
    static void Remove(const Ref<Element>& sign) {
        std::erase_if(shown, [&](const Shown& one) { return one.sign == sign; });
    }
    /// Whether a sign or face reaches into the rectangle, in pixels. `named`: the thing whose name will stand there.
    static bool IsIn(Vec2 middle, Vec2 size, const Entity* named = nullptr) {
        const Ref<CameraView> camera = CameraView::Main();
        return std::any_of(shown.begin(), shown.end(), [&](const Shown& one) {
            if (!one.sign || (named && one.makesRoom == named)) return false;
            Area area(*one.sign);
            if (one.pet && camera) area.low.y = std::min(area.low.y, camera->ToScreen(one.pet->Position()).y);
            return area.Meets(middle, size);
        });
    }
    /// The lowest place, from `middle` upwards, where something of that size covers no sign.
    static Vec2 ClearAbove(Vec2 middle, Vec2 size) {
        float before = -INFINITY;
        for (size_t i = 0; i < shown.size() && middle.y != before; ++i) {  // above one it may meet another
            before = middle.y;
            for (const Shown& one : shown) {
                if (!one.sign) continue;
                const Area area(*one.sign);
                if (area.Meets(middle, size)) middle.y = area.high.y + size.y / 2;
            }
        }
        return middle;
    }

private:
    struct Shown {
        Ref<Element> sign;
        Ref<Entity> pet, makesRoom;
    };
    struct Area {
        explicit Area(const Element& sign) {  // which may be rotated
            const Vec2 size = sign.Size();
            for (const Vec2 corner : {Vec2(0), Vec2(size.x, 0), Vec2(0, size.y), size}) {
                const Vec2 at = sign.ToScreen(corner);
                low = glm::min(low, at);
                high = glm::max(high, at);
            }
        }
        bool Meets(Vec2 middle, Vec2 size) const {
            const Vec2 away = glm::abs(low + high - 2.0f * middle), reach = high - low + size;
            return away.x < reach.x && away.y < reach.y;
        }
        Vec2 low{INFINITY}, high{-INFINITY};
    };
    static inline std::vector<Shown> shown;
};
