#pragma once
#include <string_view>

#include "engine/core/Reflect.h"
#include "engine/ui/Area.h"

namespace engine {

class Button;
class Painter;
class Slider;
class Tab;
class TextField;
class Thumbstick;
class Toggle;

/// How the widgets are painted. What is here is plain; a game paints them in a way of its own and says so with
/// WIDGET_LOOK. All measures in units.
class WidgetLook {
public:
    static const WidgetLook& Get();
    /// From now on; null for the plain look. Gives back the one before.
    static const WidgetLook* Use(const WidgetLook* look);

    virtual ~WidgetLook() = default;

    /// The values of Button::kind that it tells apart; the plain look takes any and shows no difference.
    virtual bool KnowsKind(std::string_view /*kind*/) const { return true; }
    /// `pressed` runs from 0 up to 1 down, a little less than 0 while it springs back. Not asked for clear ones.
    virtual void PaintButton(Painter& painter, Area area, const Button& button, float pressed) const;
    /// The width that a wide button of that height wants.
    virtual float ButtonWidth(float height, const Button& button) const;
    /// `on` runs from 0 to 1.
    virtual void PaintToggle(Painter& painter, Area area, const Toggle& toggle, float on) const;
    virtual void PaintTab(Painter& painter, Area area, const Tab& tab) const;
    /// `knob` is the middle of what is drawn along.
    virtual void PaintSlider(Painter& painter, Area area, const Slider& slider, Vec2 knob) const;
    /// Where a text field's letters begin, and how large they are.
    struct Letters {
        float x, size;
    };
    virtual Letters LettersOf(Area area, const TextField& field) const;
    virtual void PaintTextField(Painter& painter, Area area, const TextField& field, bool isCaretSeen) const;
    virtual void PaintThumbstick(Painter& painter, Area area, const Thumbstick& stick, Vec2 knob) const;
};
#define WIDGET_LOOK(type)                                                            \
    [[maybe_unused]] static const bool REGISTER_JOIN(widgetLook, __COUNTER__) = [] { \
        static const type look;                                                      \
        return ::engine::WidgetLook::Use(&look), true;                               \
    }();

}  // namespace engine
