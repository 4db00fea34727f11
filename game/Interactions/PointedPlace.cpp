#include "game/Interactions/PointedPlace.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/render/CameraView.h"
#include "engine/ui/Interface.h"

namespace Quarlo::Interactions {

void PointedPlace::Update() {
    constexpr double REST = 0.1;    // seconds
    constexpr float SLACK = 0.02f;  // of the picture's height; who follows a pet slowly also rests on it
    const double now = Time::Now();
    if (!Input::IsPointerMeant()) {
        if (place) since = now;
        return place.reset();
    }
    const Vec2 pointer = Input::PointerPosition();
    const auto isNear = [&](Vec2 other) { return glm::distance(pointer, other) < SLACK * ScreenSize::Get().y; };
    if (!isNear(last)) last = pointer, arrivedIn = now;
    const bool isResting = Input::PointerHeld() || now >= arrivedIn + REST;
    if (!isResting || Interface::IsCovered(pointer, pointer)) return;
    if (!place || !isNear(*place)) since = now;
    place = pointer;
}

}  // namespace Quarlo::Interactions
