/*
 * Holds the look in use and paints the plain one. Widgets call WidgetLook::Get() when they paint,
 * so a look set with Use() applies from the next call on. Buttons and tabs share PaintPlain(), and
 * text is measured and drawn with the same PLAIN_TEXT size, which keeps widths, selection and
 * caret in line with the letters.
 */
#include "engine/ui/WidgetLook.h"

#include <algorithm>

#include "engine/ui/Painter.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Tab.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Thumbstick.h"

namespace engine {

namespace {

// Not owned, so a look must outlive its use here. The null is set before dynamic initialization
// starts, which lets WIDGET_LOOK call Use() from static initializers in other files.
const WidgetLook* chosenLook = nullptr;

constexpr float PLAIN_TEXT = 22;
const Color PLAIN_PAPER{0.95f, 0.95f, 0.95f, 1}, PLAIN_LOW{0.78f, 0.78f, 0.8f, 1}, PLAIN_INK{0.15f, 0.15f, 0.18f, 1};

void PaintPlain(Painter& painter, Area area, std::string_view text, std::string_view picture, bool isStrong) {
    painter.Fill(area, 8, isStrong ? PLAIN_PAPER : PLAIN_LOW);
    const float side = picture.empty() ? 0 : area.h * 0.7f;
    if (side > 0) {
        // Beside a text, the picture sits in a square at the left end, and the text moves right by
        // half the picture's side. At a height of 40 the side is 28 and the text moves by 14.
        const Vec2 middle(text.empty() ? area.Center().x : area.x + area.h / 2, area.Center().y);
        const Color tint = picture.starts_with("sign_") ? PLAIN_INK : Color();
        painter.Picture(Area::Around(middle, side, side), picture, 0, tint);
    }
    painter.Text(area.Center() + Vec2(side / 2, 0), text, {.size = PLAIN_TEXT, .color = PLAIN_INK});
}

}  // namespace

const WidgetLook& WidgetLook::Get() {
    static const WidgetLook plain;
    return chosenLook ? *chosenLook : plain;
}

const WidgetLook* WidgetLook::Use(const WidgetLook* look) { return std::exchange(chosenLook, look); }

void WidgetLook::PaintButton(Painter& painter, Area area, const Button& button, float pressed) const {
    // A slightly negative `pressed` makes the inset negative too, so the button grows a little as
    // it springs back.
    PaintPlain(painter, area.Inset(2 * pressed), button.text, button.picture, button.interactable);
    if (!button.badge.empty())
        painter.Text({area.Right() - 8, area.y + 8}, button.badge, {.size = 15, .color = PLAIN_INK});
}

float WidgetLook::ButtonWidth(float height, const Button& button) const {
    // A picture adds one more height: a text 80 wide at height 50 gives 110 without a picture and
    // 160 with one.
    return TextWidth(button.text, PLAIN_TEXT) + height * (button.picture.empty() ? 0.6f : 1.6f);
}

void WidgetLook::PaintToggle(Painter& painter, Area area, const Toggle&, float on) const {
    painter.Fill(area, area.h / 2, Blend(PLAIN_LOW, PLAIN_INK, on));
    // The knob's middle stays half a height from either end: with 80 by 40 it runs from 20 to 60.
    painter.Circle({area.x + area.h / 2 + (area.w - area.h) * on, area.Center().y}, area.h * 0.4f, PLAIN_PAPER);
}

void WidgetLook::PaintTab(Painter& painter, Area area, const Tab& tab) const {
    PaintPlain(painter, area, tab.text, tab.picture, tab.isOpen);
    if (tab.hasNews) painter.Circle({area.Right() - 8, area.y + 8}, 5, PLAIN_INK);
}

void WidgetLook::PaintSlider(Painter& painter, Area area, const Slider& slider, Vec2 knob) const {
    painter.Fill({area.x, area.Center().y - 4, area.w, 8}, 4, PLAIN_LOW);
    painter.Fill({area.x, area.Center().y - 4, knob.x - area.x, 8}, 4, slider.color);
    painter.Circle(knob, Slider::KNOB_RADIUS, PLAIN_PAPER);
}

// The 10 must match the offset in PaintTextField(), because TextField uses this to find the letter
// under a tap. A look that draws its letters elsewhere has to override both.
WidgetLook::Letters WidgetLook::LettersOf(Area area, const TextField&) const { return {area.x + 10, PLAIN_TEXT}; }

void WidgetLook::PaintTextField(Painter& painter, Area area, const TextField& field, bool isCaretSeen) const {
    painter.Fill(area, 4, PLAIN_PAPER);
    painter.Stroke(area, 4, field.IsFocused() ? PLAIN_INK : PLAIN_LOW, 2);
    painter.Clip(area.Inset(2));
    const bool isHint = field.text.empty() && !field.IsFocused();
    // The selection reaches 2 units past the text on both sides, hence the start at 8 and the
    // extra 4.
    if (field.IsSelected())
        painter.Fill({area.x + 8, area.Center().y - 12, TextWidth(field.text, PLAIN_TEXT) + 4, 24}, 0, PLAIN_LOW);
    painter.Text({area.x + 10, area.Center().y}, isHint ? field.hint : field.text,
                 {.size = PLAIN_TEXT, .color = isHint ? PLAIN_LOW : PLAIN_INK, .align = TextAlign::Left});
    // While all of the text is selected there is no caret, since typing replaces it.
    if (field.IsFocused() && !field.IsSelected() && isCaretSeen)
        painter.Fill({area.x + 10 + TextWidth(field.BeforeCaret(), PLAIN_TEXT), area.Center().y - 12, 2, 24}, 0,
                     PLAIN_INK);
    painter.Unclip();
}

void WidgetLook::PaintThumbstick(Painter& painter, Area area, const Thumbstick& stick, Vec2 knob) const {
    // The ring's radius is TRAVEL plus the knob's own 30, so a fully pushed knob just touches it.
    painter.Ring(area.Center(), Thumbstick::TRAVEL + 30, 3, PLAIN_LOW);
    painter.Circle(knob, 30, PLAIN_PAPER);
    if (!stick.sign.empty()) painter.Picture(Area::Around(knob, 36, 36), stick.sign, 0, PLAIN_INK);
}

}  // namespace engine
