#include "engine/ui/Slider.h"

#include <algorithm>

#include "engine/ui/Element.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Parts.h"

namespace engine {

namespace {

constexpr float SLIDER_KNOB = 18;  // units; the knob's middle stays that far inside

}  // namespace

void Slider::Set(float newValue, bool isSilent) {
    newValue = std::clamp(newValue, std::min(least, most), std::max(least, most));
    if (newValue == value) return;
    value = newValue;
    if (!isSilent) onChanged.Raise(value);
}

void Slider::Follow(const PointerEvent& event) {
    const Ref<Element> element = Get<Element>();
    if (!element || !interactable || !Interface::IsInteractable(GetEntity())) return;
    const float x = element->FromScreen(event.position).x, run = element->Size().x - 2 * SLIDER_KNOB;
    Set(least + (most - least) * Clamp01((x - SLIDER_KNOB) / std::max(run, 1.0f)));
}

void Slider::Paint(Painter& painter, Area area) {
    const Theme& theme = Theme::Get();
    const float share = most == least ? 0 : (value - least) / (most - least);
    const Vec2 knob{area.x + SLIDER_KNOB + (area.w - 2 * SLIDER_KNOB) * share, area.Center().y};
    parts::Bar(painter, {area.x, area.Center().y - 8, area.w, 16}, (knob.x - area.x) / area.w, color);
    painter.Circle(knob + Vec2(0, 2.5f), SLIDER_KNOB, theme.panelLip);
    painter.Circle(knob, SLIDER_KNOB, theme.white);
}

REGISTER(Slider, Graphic)

}  // namespace engine
