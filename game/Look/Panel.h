#pragma once
#include <string>

#include "engine/Prelude.h"
#include "engine/ui/Graphic.h"

enum class PanelLook {
    Window,     // cream, with a lip and a soft shadow
    Title,      // the pill with cat ears, round its text
    Card,       // where something lies that can be had
    WornCard,   // green
    ReadyCard,  // golden
    Row,        // soft, inside a window
    Pill,       // dark, over the world, round its text
    Tab,        // picture
    OpenTab,
    Star,  // a discount, with text
    Tag,   // a word in a red pill
    Tick,  // a small mark
    Lock,
    Bubble,    // a wish over a pet: picture, border in `color`
    Rays,      // behind rewards, turning
    Bar,       // filled by `value`, in `color`
    Disc,      // white, with a soft shadow
    Face,      // a face before a disc in a lighter `color`
    WishCard,  // white, with a border in `color`
    Portrait,  // a face in a circle, with a rim in `color`
    Shade,     // the dark behind a window
    Heart,     // a heart with a number
    Prints     // a pattern of paw prints in `color`; `value` moves it to the left, 1 by a whole step
};
DESCRIBE_ENUM(PanelLook, Window, Title, Card, WornCard, ReadyCard, Row, Pill, Tab, OpenTab, Star, Tag, Tick, Lock,
              Bubble, Rays, Bar, Disc, Face, WishCard, Portrait, Shade, Heart, Prints)

/// One of the theme's ready parts, as large as its element.
class Panel final : public Graphic, public IPreferredSize, public ICaption {
public:
    void Paint(Painter& painter, Area area) override;
    Vec2 PreferredSize(float width) const override;
    std::string& Caption() override { return text; }
    /// Lets a pattern go on by so many of its steps, without end.
    void Wander(float steps);

    // Set in the scene; all may change in play.
    PanelLook look = PanelLook::Window;
    std::string text, picture;
    Color color{1, 0.875f, 0.612f, 1};  // of rays, bars and borders
    float value = 1;                    // of a bar, 0 to 1; of a pattern
    float angle = 0;                    // where a bubble's tail points, degrees clockwise from down
    FIELDS(look, text, picture, color, value, angle)
};
