#pragma once
#include "engine/Prelude.h"

/// Shows the player the way to a thing with a sign on the screen. `game/Markers` implements it.
class ISignpost {
public:
    virtual ~ISignpost() = default;
    /// Shows a sign at `shift` from the thing. When the thing is out of view, the sign stays at the edge of the screen.
    /// It needs a picture so that the player does not mistake it for the white paw, which points at things for a wish.
    virtual void PointAt(Ref<Entity> thing, Vec3 shift, const std::string& picture) = 0;
    virtual void Unpoint(Ref<Entity> thing) = 0;
    /// The thing whose sign is at that point of the screen (in pixels), or null.
    virtual Ref<Entity> ThingBelow(Vec2 point) const = 0;
    virtual bool IsPointedAt(const Ref<Entity>& thing) const = 0;
    /// The thing with a sign that lies in this one, as the bottle in a cabinet, or null.
    virtual Ref<Entity> ThingIn(const Entity& container) const = 0;

    static inline Ref<ISignpost> instance;  // null in scenes without such signs
};
