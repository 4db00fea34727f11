#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Prelude.h"

/// What a button means to the player; its colours follow. Button::kind holds the name.
enum class ButtonKind {
    Go,      // take, wear, continue, confirm
    Ad,      // watch an advert
    Ticket,  // pay with tickets or coins
    Buy,     // real money, and the main action in the world
    Plain,   // later, back, buttons over the world
    Off,     // not possible now
    Close,   // only the round cross
};
DESCRIBE_ENUM(ButtonKind, Go, Ad, Ticket, Buy, Plain, Off, Close)

/// The interface's colours: the section "ui" of content/look/palette.json.
class Theme {
public:
    static const Theme& Get();

    /// A name of the palette or "#RRGGBB[AA]". An unknown one comes out as ink.
    Color Find(std::string_view name) const;

    struct KindColors {
        Color top, bottom, lip;
    };
    const KindColors& Kind(ButtonKind kind) const { return kinds[int(kind)]; }
    /// The colour of one of the five wishes, counted from 0; higher numbers begin again.
    Color Wish(int index) const { return wishes[((index % 5) + 5) % 5]; }

    // Those that nearly every part uses.
    Color ink, text, textSoft, white, panel, panelLow, panelLip, card, cardRow, line, hud, lock, title, titleTop,
        titleLip, ear, alert, ray, heart, ticket;

private:
    Theme();

    std::vector<std::pair<std::string, Color>> colors;
    KindColors kinds[7];
    Color wishes[5];
};
