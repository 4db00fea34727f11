/*
 * Turns a pointer's place on the bar into a value and the value back into the knob's place.
 * Follow() and Paint() both leave KNOB_RADIUS free at either end, so they must change together.
 */
#include "engine/ui/Slider.h"

#include <algorithm>

#include "engine/ui/Element.h"
#include "engine/ui/Interface.h"
#include "engine/ui/WidgetLook.h"

namespace engine {

void Slider::Set(float newValue, bool isSilent) {
    // `least` may exceed `most` for a reversed bar, but std::clamp needs ordered bounds.
    newValue = std::clamp(newValue, std::min(least, most), std::max(least, most));
    if (newValue == value) return;
    value = newValue;
    if (!isSilent) onChanged.Raise(value);
}

void Slider::Follow(const PointerEvent& event) {
    const Ref<Element> element = Get<Element>();
    if (!element || !interactable || !Interface::IsInteractable(GetEntity())) return;
    const float x = element->FromScreen(event.position).x, run = element->Size().x - 2 * KNOB_RADIUS;
    // On a bar 236 wide the run is 200, so x = 68 gives a share of 0.25.
    Set(least + (most - least) * Clamp01((x - KNOB_RADIUS) / std::max(run, 1.0f)));
}

void Slider::Paint(Painter& painter, Area area) {
    // An empty range would divide by zero; the knob then rests at the left.
    const float share = most == least ? 0 : (value - least) / (most - least);
    const Vec2 knob{area.x + KNOB_RADIUS + (area.w - 2 * KNOB_RADIUS) * share, area.Center().y};
    WidgetLook::Get().PaintSlider(painter, area, *this, knob);
}

REGISTER(Slider, Graphic)

}  // namespace engine
