#pragma once
#include "game/Activities/RewardActivityHighlight.h"
#include "game/Activities/UnlockOffer.h"
#include "game/Items/InterfaceApplyItem.h"

/// A thing that the player unlocks once, in a window of its own, and then uses like any other.
class OwnedThing : public InterfaceApplyItem {
public:
    bool IsOffer() const override { return !activated; }
    void OnEnabled() override;
    void OnStart() override;
    void OnDisabled() override;

    // Set in the scene.
    Vec3 shift{0, 0.5f, 0};  // of its sign
    int adTicketsPrice = 1;  // used when there is no window, which has a price of its own
    bool useAdMenu = true;   // false: tickets are taken at once, without a window
    RewardActivityHighlight highlight;
    FIELDS(shift, adTicketsPrice, useAdMenu, highlight)
    void Check(ContentCheck& check) const override;

protected:
    struct Terms {
        const char *saveKey, *window, *placement, *analyticsKey;
        bool takesAnyAdvert = false;
    };
    virtual Terms GetTerms() const = 0;
    bool IsUnlocked() const { return activated; }
    /// Asks the player to unlock it. Once that is paid, the same item is applied again.
    void AskToUnlock(Ref<Item> item);
    void ShowMarker();

private:
    UnlockOffer Offer() const;
    void Watched(bool success);
    bool activated = false, isStarted = false;
    Ref<Item> applyedItem;
};
