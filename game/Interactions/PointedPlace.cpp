#include "game/Interactions/PointedPlace.h"

#include "engine/render/CameraView.h"
#include "engine/ui/Interface.h"
#include "game/Common/Steering.h"

namespace Quarlo::Interactions {

static bool IsNear(Vec2 one, Vec2 other) {
    constexpr float SLACK = 0.02f;  // of the picture's height; who follows a pet slowly also rests on it
    return glm::distance(one, other) < SLACK * ScreenSize::Get().y;
}

void PointedPlace::Update() {
    constexpr double REST = 0.1;  // seconds
    if (!Input::IsPointerMeant()) return Set({});
    const Vec2 pointer = Input::PointerPosition();
    isCovered = Interface::IsCovered(pointer, pointer);
    const bool isSteering = IsSteering();
    if (!IsNear(pointer, last)) last = pointer, arrivedIn = Time::Now();
    isAway = isCovered || !(isSteering || Input::PointerHeld() || Time::Now() >= arrivedIn + REST);
    if (!isAway)
        Set(pointer);
    else if (isSteering)
        Set({});
}

void PointedPlace::Set(const std::optional<Vec2>& newPlace) {
    if (place ? !newPlace || !IsNear(*place, *newPlace) : newPlace.has_value()) since = Time::Now();
    place = newPlace;
}

}  // namespace Quarlo::Interactions
