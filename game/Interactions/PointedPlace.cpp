#include "game/Interactions/PointedPlace.h"

#include "engine/core/Clock.h"
#include "engine/ui/Interface.h"

namespace Quarlo::Interactions {

static bool IsNear(Vec2 one, Vec2 other) {
    constexpr float SLACK = 0.02f;  // of the picture's height; who follows a pet slowly also rests on it
    return glm::distance(one, other) < SLACK * ScreenSize::Get().y;
}

void PointedPlace::Update(const CameraView& camera) {
    constexpr double REST = 0.1;            // seconds
    constexpr float STEP = 0.2f, TURN = 3;  // metres, degrees
    const Entity& eye = camera.GetEntity();
    if (!Input::IsPointerMeant()) return Set({}, eye);
    const Vec2 pointer = Input::PointerPosition();
    if (!IsNear(pointer, last)) last = pointer, arrivedIn = Time::Now();
    const bool isViewNew =
        glm::distance(eye.Position(), eyePlace) > STEP || DegreesBetween(eye.Rotation(), eyeTurn) > TURN;
    isCovered = Interface::IsCovered(pointer, pointer);
    if (isCovered) {
        if (isViewNew) Set({}, eye);
    } else if (isViewNew || Input::PointerHeld() || Time::Now() >= arrivedIn + REST) {
        Set(pointer, eye);
    }
}

void PointedPlace::Set(const std::optional<Vec2>& newPlace, const Entity& eye) {
    if (place ? !newPlace || !IsNear(*place, *newPlace) : newPlace.has_value()) since = Time::Now();
    place = newPlace;
    eyePlace = eye.Position();
    eyeTurn = eye.Rotation();
}

}  // namespace Quarlo::Interactions
