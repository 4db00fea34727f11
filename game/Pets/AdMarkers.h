#pragma once
#include "engine/Prelude.h"

/// Small signs over what an advert or a ticket opens; the signs on the screen implement it.
class IAdMarkers {
public:
    virtual ~IAdMarkers() = default;
    /// `shift` from its place; only while it is in view, or only while the player looks right at it.
    virtual void Show(Ref<Entity> thing, Vec3 shift, bool onlyInFocus) = 0;
    /// It is the player's: the sign asks for nothing any more.
    virtual void SetUnlocked(Ref<Entity> thing, bool unlocked) = 0;
    virtual void Hide(Ref<Entity> thing) = 0;

    static inline Ref<IAdMarkers> instance;  // absent where nothing is for sale
};
