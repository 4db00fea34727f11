#pragma once
#include <optional>

#include "engine/Prelude.h"
#include "engine/input/Input.h"

namespace Quarlo::Interactions {

/// Where in the picture the player points with a free mouse. On its way to a button the pointer crosses things that the
/// player does not mean, so this is where it has rested last, or where it is while the player walks or turns.
class PointedPlace {
public:
    /// To be called in every physics step.
    void Update();
    /// Pixels; nothing while the player looks straight ahead.
    const std::optional<Vec2>& Get() const { return place; }
    /// Whether the pointer has left the place, for a button or on its way. What was there may move on, but is meant.
    bool IsLeft() const { return place && isAway; }
    /// Whether the player may also mean what is ahead, if there is nothing of use at that place.
    bool IsVague() const { return isCovered || Input::IsPointerIdle(); }
    /// When the player began to point there, or ceased to point.
    double Since() const { return since; }

private:
    void Set(const std::optional<Vec2>& newPlace);

    std::optional<Vec2> place;
    double since = 0;
    bool isCovered = false, isAway = false;  // the pointer is on a button or window; it is not at the place
    // The pointer, and when it came there.
    Vec2 last{0};
    double arrivedIn = 0;
};

}  // namespace Quarlo::Interactions
