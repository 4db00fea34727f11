#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// How a surface reflects light. content/look/palette.json explains each value.
struct SurfaceMaterial {
    std::string name;
    float wrap = 0, gloss = 0, shine = 20, sheen = 0, rim = 0, glow = 0, alpha = 1;
    bool isEye = false;
    bool hasEdge = true;  // false: parts of this material get no outline
};

/// Sun, sky and fog of a place. Colours are linear and already multiplied by their power.
struct LightSetup {
    std::string name;
    Vec3 background{0}, sun{0}, toSun = UP, sky{0}, ground{0}, fill{0}, rim{0}, fog{0};
    float fillPower = 0, fogStart = 50, fogEnd = 90, fogMost = 0;
    float sunBlur = 0.05f, skyBlur = 0.2f;  // metres
    float skyOcclusion = 0, exposure = 1;
};

/// A coat: the colours behind the `$names` of a recipe.
struct ColorSet {
    std::string name;
    std::string pattern;  // empty: plain
    std::string kind;     // the section of the palette in which it is written
    std::vector<std::pair<std::string, std::string>> colors;
};

/// The colours, materials and lights of content/look/palette.json, read once at first use.
class Palette {
public:
    static const Palette& Get();

    /// Colour of a recipe: a palette name, "#RRGGBB", or "$name" that `set` (may be null) or the defaults resolve.
    Color Find(std::string_view name, const ColorSet* set = nullptr) const;
    /// Null when there is no such coat.
    const ColorSet* FindSet(std::string_view name) const;
    std::vector<std::string> SetNames() const;
    /// An unknown name gives the first one.
    int MaterialIndex(std::string_view name) const;
    const std::vector<SurfaceMaterial>& Materials() const { return materials; }
    /// An unknown name gives the first one, the usual light.
    const LightSetup& Light(std::string_view name = {}) const;

    float outlineWidth = 0.0045f;  // of the thing in focus; metres per metre of distance

private:
    Palette();

    std::vector<std::pair<std::string, Color>> colors;
    std::vector<std::pair<std::string, std::string>> defaults;
    std::vector<ColorSet> sets;
    std::vector<SurfaceMaterial> materials;
    std::vector<LightSetup> lights;
};

Vec3 ToLinear(Color color);

}  // namespace engine
