#pragma once
#include "game/Items/InterfaceApplyItem.h"

/// Something that stays locked until the player has earned its key: a room's door, the way to the park.
class LockableObject : public InterfaceApplyItem {
public:
    /// Text terms of the window that tells when it opens.
    virtual std::string ClosedHeaderKey() const = 0;
    virtual std::string ClosedDescriptionKey() const = 0;
    /// 0 means closed.
    virtual int GetState() const = 0;
    /// Locks it, or unlocks it.
    virtual void Disable(bool state) = 0;
    /// Changes the state without a sound, even while locked.
    virtual void SetStateForce(int state) = 0;

    std::string AnalyticsKey, LockedUiAnalyticsKey;
    FIELDS(AnalyticsKey, LockedUiAnalyticsKey)
};
