#pragma once
#include <optional>

#include "engine/Prelude.h"
#include "engine/input/Input.h"
#include "engine/render/CameraView.h"

namespace Quarlo::Interactions {

/// Where in the picture the player points with a free mouse. On its way to a button the pointer crosses things that the
/// player does not mean. So while the view stands still, this is where the pointer has rested last.
class PointedPlace {
public:
    /// To be called in every physics step.
    void Update(const CameraView& camera);
    /// Pixels; nothing while the player looks straight ahead.
    const std::optional<Vec2>& Get() const { return place; }
    /// Whether the player may also mean what is ahead, if there is nothing of use at that place.
    bool IsVague() const { return isCovered || Input::IsPointerIdle(); }
    /// When the player began to point there, or ceased to point.
    double Since() const { return since; }

private:
    void Set(const std::optional<Vec2>& newPlace, const Entity& eye);

    std::optional<Vec2> place;
    double since = 0;
    bool isCovered = false;  // the pointer is on a button or window
    // The eye when the place was set.
    Vec3 eyePlace{0};
    Quat eyeTurn = NO_TURN;
    // The pointer, and when it came there.
    Vec2 last{0};
    double arrivedIn = 0;
};

}  // namespace Quarlo::Interactions
