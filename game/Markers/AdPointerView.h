#pragma once
#include "engine/ui/Label.h"
#include "game/Economy/TicketWatch.h"
#include "game/Interactions/InteractableFinder.h"
#include "game/Markers/IMarker.h"

namespace Game::Scripts::Driftmoor {

/// Over a thing that an advert or tickets unlock: a small mark from afar, the offer when the player is near or looks at
/// it, and a sign of its own while it costs nothing.
class AdPointerView final : public Component, public IMarker {
public:
    Event<> StartShowingADContainer, EndShowingADContainer;

    Ref<WorldToCanvas> GetWorldToCanvas() override;
    bool TryGetWorldToCanvas(Ref<WorldToCanvas>& tracker) { return bool(tracker = GetWorldToCanvas()); }
    void ShowMarker(bool state);
    /// Its activity runs: the mark and the offer wait.
    void ShowTimer(bool state);
    void ShowAdContainer(bool state);
    void ShowAdIcon(bool state);
    /// False: the offer never speaks of tickets.
    void SetTicketsShowing(bool showing) { isShowingTickets = showing; }

    bool activateIfTarget = false;  // the offer comes with the player's look, not with reach
    Ref<IInteractFinder> interactFinder;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnLateFrame() override;

    // Set in the template.
    Ref<WorldToCanvas> worldToCanvas;  // the one beside it when empty
    Ref<Entity> mainMarker, timerContainer, adContainer, adIcon, ticketIcon;
    Ref<Label> ticketLabel;
    float showAnimationTime = 0.2f;  // seconds of the change between mark and offer
    FIELDS(worldToCanvas, mainMarker, timerContainer, adContainer, adIcon, ticketIcon, ticketLabel, showAnimationTime)
    void Check(ContentCheck& check) const override;

private:
    void RefreshTickets();
    bool IsOffered();
    void Swap(bool toOffer);

    static constexpr Vec2 SIZE{76, 92};  // of the offer, over its tip
    float raised = 0;                    // over the thing's name
    bool isShowingAdContainer = false, isShowingTimer = false, isShowingTickets = true;
    Ref<IInteractable> lastFocus;  // and whether that was its own thing
    bool isFocusOwn = false;
    TicketWatch tickets;
};

}  // namespace Game::Scripts::Driftmoor

using Game::Scripts::Driftmoor::AdPointerView;
