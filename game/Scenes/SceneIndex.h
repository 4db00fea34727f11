#pragma once

/// Places in the build list (content/scenes/build.json).
struct SceneIndex {
    static constexpr int BOOT = 0, CORE = 1, HOUSE = 2, PARK = 3;
};
