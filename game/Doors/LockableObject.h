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
    /// Without a sound, also while locked.
    virtual void SetStateForce(int state) = 0;
    /// A push with the paw, whatever it holds: nobody pours food on a door.
    Ref<HandsAnimationSettings> ApplyAnimation() override;

    std::string AnalyticsKey, LockedUiAnalyticsKey;
    FIELDS(AnalyticsKey, LockedUiAnalyticsKey)
};
