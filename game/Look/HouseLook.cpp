// How the interface's widgets look in this game.
#include "engine/ui/Slider.h"
#include "engine/ui/Tab.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Thumbstick.h"
#include "engine/ui/WidgetLook.h"
#include "game/Look/Parts.h"

namespace {

class HouseLook final : public WidgetLook {
public:
    bool KnowsKind(std::string_view kind) const override { return EnumValue<ButtonKind>(kind).has_value(); }

    void PaintButton(Painter& painter, Area area, const Button& button, float pressed) const override {
        const ButtonKind kind = EnumValue<ButtonKind>(button.kind).value_or(ButtonKind::Plain);
        const ButtonKind seen = button.interactable || kind == ButtonKind::Plain ? kind : ButtonKind::Off;
        if (button.shape == ButtonShape::Wide)
            parts::Button(painter, area, {seen, button.text, button.picture, pressed});
        else
            parts::RoundButton(painter, area.Center(), std::min(area.w, area.h) / 2, seen, button.picture, pressed,
                               button.badge);
    }
    float ButtonWidth(float height, const Button& button) const override {
        return parts::ButtonWidth(height, button.text, !button.picture.empty());
    }

    void PaintToggle(Painter& painter, Area area, const Toggle&, float on) const override {
        parts::Switch(painter, area, on);
    }

    void PaintTab(Painter& painter, Area area, const Tab& tab) const override {
        parts::Tab(painter, area, {tab.picture, tab.text, tab.isOpen, tab.hasNews});
    }

    void PaintSlider(Painter& painter, Area area, const Slider& slider, Vec2 knob) const override {
        parts::Bar(painter, {area.x, area.Center().y - 8, area.w, 16}, (knob.x - area.x) / area.w, slider.color);
        painter.Circle(knob + Vec2(0, 2.5f), Slider::KNOB_RADIUS, Theme::Get().panelLip);
        painter.Circle(knob, Slider::KNOB_RADIUS, Theme::Get().white);
    }

    Letters LettersOf(Area area, const TextField& field) const override {
        return {parts::StartOfText(area, field.text), parts::WRITTEN_SIZE};
    }
    void PaintTextField(Painter& painter, Area area, const TextField& field, bool isCaretSeen) const override {
        const parts::WrittenText written{field.text, field.hint, field.BeforeCaret(), field.IsFocused(),
                                         field.IsSelected()};
        parts::TextField(painter, area, written, isCaretSeen);
    }

    void PaintThumbstick(Painter& painter, Area area, const Thumbstick& stick, Vec2 knob) const override {
        if (stick.IsSeen()) parts::Stick(painter, area.Center(), knob, stick.IsPressed(), stick.sign);
    }
};

WIDGET_LOOK(HouseLook)

}  // namespace
