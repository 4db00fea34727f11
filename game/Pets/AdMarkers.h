#pragma once
#include "engine/Prelude.h"

/// Small signs over things that an advert or a ticket unlocks. `game/Markers` implements it.
class IAdMarkers {
public:
    virtual ~IAdMarkers() = default;
    /// Shows a sign at `shift` from the thing, whenever the thing is in view; with `onlyInFocus` only while the player
    /// looks straight at it.
    virtual void Show(Ref<Entity> thing, Vec3 shift, bool onlyInFocus) = 0;
    /// Once the player owns the thing, its sign no longer asks for an advert or ticket.
    virtual void SetUnlocked(Ref<Entity> thing, bool unlocked) = 0;
    virtual void Hide(Ref<Entity> thing) = 0;

    static inline Ref<IAdMarkers> instance;  // absent where nothing is for sale
};
