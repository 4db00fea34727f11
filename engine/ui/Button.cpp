/*
 * Notes the real time of presses, releases and refused clicks, and works out the button's look
 * from these moments when it paints, without stepping an animation. Click either raises onClick or
 * notes a refusal, which Paint shows as shaking. Toggle builds on this, but moves its `shown`
 * value a little with each painting.
 */
#include "engine/ui/Button.h"

#include <cmath>

#include "engine/content/Content.h"
#include "engine/core/Clock.h"
#include "engine/ui/Element.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Motion.h"
#include "engine/ui/WidgetLook.h"

namespace engine {

namespace {

constexpr float DOWN_SECONDS = 0.06f, UP_SECONDS = 0.18f, SHAKE_SECONDS = 0.30f;

// The moments start at -1e9, so a button never touched counts as long at rest.
float SecondsSince(double moment) { return float(std::min(Time::RealNow() - moment, 1e6)); }

}  // namespace

bool Button::Accepts() const { return interactable && ActiveAndEnabled() && Interface::IsInteractable(GetEntity()); }

void Button::OnPointerDown(PointerEvent&) {
    if (!Accepts()) return;
    isPressed = true;
    pressedAt = Time::RealNow();
}

void Button::OnPointerUp(PointerEvent&) {
    // Does not ask Accepts(), so a press also ends when the button was made uninteractable
    // meanwhile.
    if (!isPressed) return;
    isPressed = false;
    releasedAt = Time::RealNow();
}

void Button::OnPointerClick(PointerEvent&) { Click(); }

void Button::Click() {
    if (!Accepts()) {
        refusedAt = Time::RealNow();
        return;
    }
    onClick.Raise();
}

float Button::PressedNow() const {
    if (isPressed) return Clamp01(SecondsSince(pressedAt) / DOWN_SECONDS);
    const float up = SecondsSince(releasedAt) / UP_SECONDS;
    return up >= 1 ? 0 : 1 - Overshoot(up, 0.08f);
}

// A refused tap: three swings sideways.
void Button::Shake(Vec2& move) const {
    const float t = SecondsSince(refusedAt) / SHAKE_SECONDS;
    if (t < 1) move.x += 6 * std::sin(t * 3 * 6.2831853f) * (1 - t);
}

void Button::Check(ContentCheck& check) const {
    check.That(WidgetLook::Get().KnowsKind(kind), "no kind of button '" + kind + "'");
}

void Button::Paint(Painter& painter, Area area) {
    Vec2 move(0);
    Shake(move);
    area = area.Moved(move.x, move.y);
    if (shape != ButtonShape::Clear) WidgetLook::Get().PaintButton(painter, area, *this, PressedNow());
}

Vec2 Button::PreferredSize(float) const {
    const Vec2 size = Get<Element>() ? Get<Element>()->Size() : Vec2(0);
    if (shape != ButtonShape::Wide) return size;
    return {WidgetLook::Get().ButtonWidth(size.y, *this), size.y};
}

void Toggle::OnPointerClick(PointerEvent& event) {
    // The state changes first, so listeners of onClick already see the new one.
    if (Accepts()) Set(!isOn);
    Button::OnPointerClick(event);
}

void Toggle::Set(bool on, bool isSilent) {
    if (isOn == on) return;
    isOn = on;
    if (!isSilent) onChanged.Raise(on);
}

void Toggle::Paint(Painter& painter, Area area) {
    const float target = isOn ? 1.0f : 0.0f;
    // Below 0 means never painted: the first painting shows the state at once, and later changes
    // slide over 0.12 s.
    shown = shown < 0 ? target : MoveTowards(shown, target, Time::RealDelta() / 0.12f);
    WidgetLook::Get().PaintToggle(painter, area, *this, shown);
}

REGISTER(Button, Graphic)
REGISTER(Toggle, Button)

}  // namespace engine
