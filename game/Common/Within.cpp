#include "game/Common/Within.h"

#include <optional>

#include "engine/physics/Collider.h"

bool IsWithin(const Entity& thing, const Entity& furniture) {
    constexpr float OVER_FLOOR = 0.1f;  // metres: whatever lies on a floor or counter is not in it
    std::optional<Bounds> whole;
    for (Component* component : furniture.Components())
        if (const BoxCollider* part = As<BoxCollider>(component)) {
            const Vec3 low = part->Center() - part->Size() / 2.0f, high = part->Center() + part->Size() / 2.0f;
            if (!whole) whole = {low, high};
            whole->Include(low);
            whole->Include(high);
        }
    return whole && whole->Contains(furniture.PointToLocal(thing.Position() + UP * OVER_FLOOR));
}
