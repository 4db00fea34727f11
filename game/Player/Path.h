#pragma once
#include "engine/Prelude.h"

namespace Purrwick {

/// A smooth closed path through markers of the scene, for others to follow.
class Path final : public Component {
public:
    void CreatePath();
    METHODS(CreatePath)

    std::vector<Ref<Entity>> points;  // the markers in their order
    FIELDS(points)

    /// Filled by CreatePath(). It ends at the second marker, so that its first stretch is there twice.
    std::vector<Vec3> path;
};

}  // namespace Purrwick
