#pragma once
#include <string>

#include "engine/Prelude.h"
#include "engine/ui/Graphic.h"

enum class CardState {
    Buy,     // for money
    Ad,      // for an advert
    Ticket,  // for tickets
    Coin,    // for coins
    Get,     // ready to be taken
    Own,     // the player has it
    Worn,    // and uses it
    Done,    // taken before
    Locked   // the label says why
};
DESCRIBE_ENUM(CardState, Buy, Ad, Ticket, Coin, Get, Own, Worn, Done, Locked)

/// A card for a thing that the player can get. Its parts are the entities "icon", "title", "label" and "button" below
/// it; each may be absent. The state decides which of them are shown.
class Card final : public Graphic {
public:
    /// `newLabel` is the price, the reason, or what a tap does.
    void Show(CardState newState, const std::string& newLabel);

    void Paint(Painter& painter, Area area) override;
    void OnCreated() override { Refresh(); }
    void OnEnabled() override;
    void OnLateFrame() override;

    // Set in the scene; all may change in play.
    CardState state = CardState::Own;
    std::string label;
    bool isNew = false;
    bool hasTail = false;   // points down, to its mark on a road
    bool hasFace = true;    // false: no card is painted, its parts stand directly on the window
    bool isChosen = false;  // has a border; a worn thing always has one
    FIELDS(state, label, isNew, hasTail, hasFace, isChosen)

private:
    void Refresh();
    CardState shownState = CardState::Own;
    std::string shownLabel;
};
