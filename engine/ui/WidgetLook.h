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

/// How the widgets are painted. This class paints them plainly; a game derives its own look and registers it with
/// WIDGET_LOOK. All sizes are in units.
class WidgetLook {
public:
    static const WidgetLook& Get();
    /// Uses this look from now on; null means the plain one. Returns the previous look.
    static const WidgetLook* Use(const WidgetLook* look);

    virtual ~WidgetLook() = default;

    /// Whether this look defines that value of Button::kind. The plain look accepts all and paints them alike.
    virtual bool KnowsKind(std::string_view /*kind*/) const { return true; }
    /// `pressed` is 0 for up to 1 for down, and slightly below 0 while the button springs back. Not called for
    /// ButtonShape::Clear.
    virtual void PaintButton(Painter& painter, Area area, const Button& button, float pressed) const;
    /// The width that a wide button of that height wants.
    virtual float ButtonWidth(float height, const Button& button) const;
    /// `on` runs from 0 to 1.
    virtual void PaintToggle(Painter& painter, Area area, const Toggle& toggle, float on) const;
    virtual void PaintTab(Painter& painter, Area area, const Tab& tab) const;
    /// `knob` is the middle of the knob.
    virtual void PaintSlider(Painter& painter, Area area, const Slider& slider, Vec2 knob) const;
    /// Where the letters of a text field begin, and their size.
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
