#include "engine/ui/PadPointer.h"

#include <SDL2/SDL.h>

#include <utility>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/input/PointerQueue.h"
#include "engine/platform/Window.h"
#include "engine/render/CameraView.h"
#include "engine/scene/Entity.h"
#include "engine/ui/Interface.h"
#include "engine/ui/WindowMotion.h"

namespace engine {

void PadPointer::Move() {
    const bool isResting = walk == Vec2(0) && look == Vec2(0) && toldWalk == Vec2(0) && toldLook == Vec2(0);
    if (isResting && !isPointing && !isWanted && !Input::Pressed("PadPointer")) return;
    const bool isCovered = Interface::IsViewCovered();
    if (Input::Pressed("PadPointer")) isWanted = !isWanted, Input::CaptureMouse(false);
    if (isCovered || Input::IsMouseCaptured()) isWanted = false;  // when the window closes, the sticks walk again
    const bool points = isCovered || isWanted;
    const bool hasNewWindow = std::exchange(windows, WindowMotion::Arrivals()) != WindowMotion::Arrivals();
    isPointing = isPointing && points && !hasNewWindow;
    const Vec2 nextWalk = points ? Vec2(0) : walk, nextLook = points ? Vec2(0) : look;
    if (std::exchange(toldWalk, nextWalk) != nextWalk) {
        Input::SetAxis("Horizontal", nextWalk.x, InputSource::Pad);
        Input::SetAxis("Vertical", nextWalk.y, InputSource::Pad);
    }
    if (std::exchange(toldLook, nextLook) != nextLook) Input::SetStick("Look", nextLook, InputSource::Pad);

    const Vec2 push = glm::length(walk) > glm::length(look) ? walk : look;
    if (!points || push == Vec2(0)) return;
    constexpr float SPEED = 1100, ROUNDING = 2;  // units a second; pixels
    const Vec2 screen = ScreenSize::Get(), pointer = Input::PointerPosition();
    if (!std::exchange(isPointing, true))
        place = screen / 2.0f;  // the first push starts from the middle, because the pointer may be anywhere
    else if (glm::distance(place, pointer) > ROUNDING)
        place = pointer;
    const Vec2 way = push * glm::length(push) * (SPEED * Interface::Unit() * Time::RealDelta());
    place = glm::clamp(place + way, Vec2(0), screen - 1.0f);
    PointerQueue::Add({PointerHappening::Move, 0, place, {}});

    const Window* window = Window::Current();
    SDL_Window* const seen = SDL_GetKeyboardFocus();
    const Vec2 scale = window ? window->PixelsPerPoint() : Vec2(1);
    if (seen) SDL_WarpMouseInWindow(seen, int(place.x / scale.x), int((screen.y - place.y) / scale.y));
}

static bool IsThereToPress(Vec2 place) {
    for (Ref<Entity> at = Interface::TopAt(place); at; at = at->Parent())
        for (Component* one : at->Components())
            if (As<IPointerClick>(one) || As<IPointerDown>(one) || As<IDrag>(one)) return true;
    return false;
}

bool PadPointer::TakesPress(bool isPressed) {
    if (isPressed ? !isPointing || !IsThereToPress(place) : !isDown) return false;
    isDown = isPressed;
    PointerQueue::Add({isPressed ? PointerHappening::Down : PointerHappening::Up, 0, place, {}});
    isPressed ? Input::Press("Point", InputSource::Pad) : Input::Release("Point", InputSource::Pad);
    return true;
}

}  // namespace engine
