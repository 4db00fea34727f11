#pragma once
#include <optional>

#include "engine/core/Math.h"

namespace Quarlo::Interactions {

/// Where in the picture the player points with a free mouse. On its way to a button the pointer crosses things that the
/// player does not mean, so this is the last place in the view at which it has rested or was pressed.
class PointedPlace {
public:
    /// To be called in every physics step.
    void Update();
    /// Pixels; nothing while the player looks straight ahead.
    const std::optional<Vec2>& Get() const { return place; }
    /// When the player began to point there, or ceased to point.
    double Since() const { return since; }

private:
    std::optional<Vec2> place;
    double since = 0;
    Vec2 last{0};  // of the pointer, and when it came there
    double arrivedIn = 0;
};

}  // namespace Quarlo::Interactions
