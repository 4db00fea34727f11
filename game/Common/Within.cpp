#include "game/Common/Within.h"

#include <optional>

#include "engine/physics/Collider.h"

bool IsWithin(const Entity& thing, const Entity& furniture) {
    std::optional<Bounds> whole;
    for (Component* component : furniture.Components())
        if (const Collider* part = As<Collider>(component)) {
            const Bounds bounds = part->WorldBounds();
            if (!whole) whole = bounds;
            whole->Include(bounds.min);
            whole->Include(bounds.max);
        }
    if (whole) whole->Grow(0.05f);
    return whole && whole->Contains(thing.Position());
}
