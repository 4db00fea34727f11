#pragma once
#include "engine/Prelude.h"

namespace Purrwick {

/// A smooth way round through markers of the scene, for whoever follows it.
class Path final : public Component {
public:
    void CreatePath();
    METHODS(CreatePath)

    std::vector<Ref<Entity>> points;  // the markers in their order
    FIELDS(points)

    /// Made by CreatePath; runs once more over its first stretch.
    std::vector<Vec3> path;
};

}  // namespace Purrwick
