#pragma once
#include "game/Activities/RewardActivityHighlight.h"
#include "game/Activities/UnlockOffer.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Player/FirstPersonController.h"
#include "game/Player/MobileFPCInput.h"
#include "game/Views/WorldButton.h"

/// Something to do in the house that is unlocked once, for an advert or a ticket, and then used at will. While it is
/// in use it may hold the player: pushing a thumbstick, or one of its buttons, ends it.
class RewardActivity : public InterfaceApplyItem {
public:
    bool CanApply(Ref<Item> item) override;
    bool IsOffer() const override { return !activated; }
    /// Unlocks it first, where it still must be, and then goes on with the same item.
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// The use is over: the player may walk, look and take again.
    void Done();
    /// Shows its sign again.
    void ActivateTutorial() { ShowMarker(); }
    bool IsActivated() const { return activated; }

    // Subclasses that override these call them here, too.
    void OnEnabled() override;
    void OnDisabled() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::string activityName;  // part of the saved key, and the id of its window
    std::string placement;     // of an advert without window
    std::string analyticsKey;
    Vec3 markerShift{0, 0.5f, 0};
    // Cosine of the angle within which it works: -1 from everywhere, 1 only from right in front.
    float interactionAngleKoef = -1;
    bool allowInteractWItem = false;
    bool forbidMovement = false, forbidRotation = false, forbidTake = false;  // while it is in use
    std::vector<std::string> brakeButtons;
    bool brakeOnMovement = false, brakeOnRotation = false;
    float brakeTime = 1;  // seconds of pushing a stick
    RewardActivityHighlight highlight;
    FIELDS(activityName, placement, analyticsKey, markerShift, interactionAngleKoef, allowInteractWItem, forbidMovement,
           forbidRotation, forbidTake, brakeButtons, brakeOnMovement, brakeOnRotation, brakeTime, highlight)
    void Check(ContentCheck& check) const override;

protected:
    // ---- what a kind of activity does ----
    virtual void OnActivate(Ref<Item> /*item*/, Ref<IItemHolder> /*holder*/) {}
    /// The player wants to stop. Comes in every frame in which a stick is still pushed.
    virtual void Brake() {}
    /// The player has just unlocked it.
    virtual void OnAdWatched() {}
    virtual void ShowMarker();
    virtual void SendAnalytics();

    void SetForbids(bool on);
    Ref<FirstPersonController> Player();

    bool activated = false;     // unlocked
    bool active = false;        // in use
    bool isBusy = false;        // refuses use
    bool forbidActing = false;  // while it is in use, the player is offered nothing else, and no names are shown

private:
    UnlockOffer Offer() const { return {.viewId = activityName, .placement = placement, .analyticsKey = analyticsKey}; }
    bool IsSavedAsActivated() const;
    void Watched(bool success);
    bool IsPushing() const;

    Ref<FirstPersonController> player;
    Ref<MobileFPCInput> input;
    Ref<Item> applyedItem;
    Ref<IItemHolder> playerHolder;
    float brakeTimer = 0;
    std::vector<WorldButton> brakes;  // the buttons that end the present use
};
