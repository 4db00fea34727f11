#pragma once
#include "engine/Prelude.h"

/// Leads the player to things; the signs on the screen implement it.
class ISignpost {
public:
    virtual ~ISignpost() = default;
    /// A sign lies over it, `shift` from its place, and holds to the screen's edge.
    /// Its picture tells it from the white paw, which leads through a wish meanwhile.
    virtual void PointAt(Ref<Entity> thing, Vec3 shift, const std::string& picture) = 0;
    virtual void Unpoint(Ref<Entity> thing) = 0;
    /// What a sign over that point of the screen (pixels) leads to; null where there is none.
    virtual Ref<Entity> ThingBelow(Vec2 point) const = 0;

    static inline Ref<ISignpost> instance;  // absent where nobody is led
};
