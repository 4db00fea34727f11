/*
 * Gives a direction from the finger that holds the stick, or else from Input::Stick. The first
 * pointer to press is remembered, and drags and lifts of others are ignored until Release() clears
 * the press.
 */
#include "engine/ui/Thumbstick.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Element.h"
#include "engine/ui/WidgetLook.h"

namespace engine {

Vec2 Thumbstick::Direction() const { return isPressed ? finger : Input::Stick(stick); }

bool Thumbstick::IsSeen() const { return isPressed || !Input::IsMouseCaptured(); }

// At 60 frames a second the share is about 0.17; from 0.1 seconds per frame it is 1.
float Thumbstick::FollowedShare() { return Input::IsMouseCaptured() ? 1 : Clamp01(10 * Time::Delta()); }

float Thumbstick::Pace() { return Input::IsMouseCaptured() ? 1 : 60 * Time::Delta(); }

void Thumbstick::Follow(const PointerEvent& event) {
    if (!isPressed || event.pointer != pointer) return;
    const Ref<Element> element = Get<Element>();
    if (!element) return;
    // With TRAVEL at 58, a finger 29 units right of the middle gives 0.5.
    finger = (element->FromScreen(event.position) - element->Size() / 2.0f) / TRAVEL;
    const float length = glm::length(finger);
    if (length > 1) finger /= length;
    if (length < 0.06f) finger = Vec2(0);  // ignore the trembling of a resting thumb
}

void Thumbstick::OnPointerDown(PointerEvent& event) {
    if (isPressed) return;  // ignore a second finger
    isPressed = true;
    pointer = event.pointer;
    Follow(event);
}

void Thumbstick::OnPointerUp(PointerEvent& event) {
    if (isPressed && event.pointer == pointer) Release();
}

void Thumbstick::Release() {
    if (!isPressed) return;
    // The state is cleared before the event, so handlers already see the stick at rest.
    isPressed = false;
    finger = Vec2(0);
    onPointerUp.Raise();
}

void Thumbstick::Paint(Painter& painter, Area area) {
    // Keeps the knob within TRAVEL: a push of (1, 1) is shown as about (0.71, 0.71).
    Vec2 direction = glm::clamp(Direction(), Vec2(-1), Vec2(1));
    const float length = glm::length(direction);
    if (length > 1) direction /= length;
    WidgetLook::Get().PaintThumbstick(painter, area, *this, area.Center() + TRAVEL * Vec2(direction.x, -direction.y));
}

REGISTER(Thumbstick, Graphic)

}  // namespace engine
