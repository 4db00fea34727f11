#pragma once
#include <optional>
#include <string>

#include "engine/Prelude.h"

/// How a scene's sky and air look: what is absent stays as its light says.
struct RenderSettingsData {
    /// Changes the light of the present scene.
    void Apply() const;
    /// Fills in all values from the present light.
    void Read();

    std::string skybox;                          // a light of content/look/palette.json: sun, sky and shade
    std::optional<Color> lighting;               // the same shade from everywhere
    std::optional<Color> skyColor, groundLight;  // from above and from below
    std::optional<bool> fog;
    std::optional<Color> fogColor;
    std::optional<float> fogDensity;                        // what it takes of the farthest things, 0 to 1
    std::optional<float> fogStartDistance, fogEndDistance;  // metres
    FIELDS(skybox, lighting, skyColor, groundLight, fog, fogColor, fogDensity, fogStartDistance, fogEndDistance)
};
