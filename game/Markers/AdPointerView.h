#pragma once
#include "engine/ui/Label.h"
#include "game/Economy/TicketWatch.h"
#include "game/Interactions/InteractableFinder.h"
#include "game/Markers/IMarker.h"

namespace Game::Scripts::Driftmoor {

/// The marker over a thing that the player unlocks with an advert or a ticket. From afar it is a small mark. When the
/// player is near or looks at the thing, it shows the offer. While the thing is unlocked, it shows another sign.
class AdPointerView final : public Component, public IMarker {
public:
    Event<> StartShowingADContainer, EndShowingADContainer;

    Ref<WorldToCanvas> GetWorldToCanvas() override;
    bool TryGetWorldToCanvas(Ref<WorldToCanvas>& tracker) { return bool(tracker = GetWorldToCanvas()); }
    void ShowMarker(bool state);
    /// True: the thing is unlocked and in use. A timer sign is then shown in place of the mark and the offer.
    void ShowTimer(bool state);
    void ShowAdContainer(bool state);
    void ShowAdIcon(bool state);
    /// False: the offer never shows the ticket icon.
    void SetTicketsShowing(bool showing) { isShowingTickets = showing; }

    bool activateIfTarget = false;  // the offer appears when the player looks at the thing, not when it is within reach
    Ref<IInteractFinder> interactFinder;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnLateFrame() override;

    // Set in the template.
    Ref<WorldToCanvas> worldToCanvas;  // empty: the one on the same entity
    Ref<Entity> mainMarker, timerContainer, adContainer, adIcon, ticketIcon;
    Ref<Entity> purse;  // says how many tickets the player has, if there is room for it; may be null
    Ref<Label> ticketLabel;
    float showAnimationTime = 0.2f;  // seconds of the change between mark and offer
    FIELDS(worldToCanvas, mainMarker, timerContainer, adContainer, adIcon, ticketIcon, purse, ticketLabel,
           showAnimationTime)
    void Check(ContentCheck& check) const override;

private:
    void RefreshTickets();
    bool IsOffered();
    bool IsFocused(const Entity& thing);
    void Swap(bool toOffer);

    static constexpr Vec2 SIZE{76, 92};  // of the offer, which lies above the marker's tip
    float raised = 0;  // by how much the marker is moved up, so that it does not cover the thing's name
    bool isShowingAdContainer = false, isShowingTimer = false, isShowingTickets = true;
    Ref<IInteractable> lastFocus;  // the thing that the player last looked at; isFocusOwn: it was this marker's thing
    bool isFocusOwn = false;
    TicketWatch tickets;
};

}  // namespace Game::Scripts::Driftmoor

using Game::Scripts::Driftmoor::AdPointerView;
