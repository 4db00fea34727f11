#pragma once
#include <string>

#include "engine/ui/Graphic.h"

namespace engine {

/// How a partly filled image is cut.
enum class FillFrom { None, Left, Right, Bottom, Top, Around };
DESCRIBE_ENUM(FillFrom, None, Left, Right, Bottom, Top, Around)

/// A model's picture or a sign ("sign_paw"); without one a soft rectangle in its colour. With a colour run and a
/// picture the run is seen only until the picture is there.
class Image final : public Graphic {
public:
    void Paint(Painter& painter, Area area) override;

    // Set in the scene; all may change in play.
    std::string picture;
    Color color;                   // tints a picture
    Color colorBelow{0, 0, 0, 0};  // where a rectangle's colour run ends; clear: no run
    float edge = 0;                // white edge of a sticker
    float radius = 0;              // of the corners
    float border = 0;
    Color borderColor;
    FillFrom fillFrom = FillFrom::None;
    float fill = 1;  // 0 to 1
    float ring = 0;  // with `Around`: only a ring of that width
    FIELDS(picture, color, colorBelow, edge, radius, border, borderColor, fillFrom, fill, ring)

    /// A texture that is shown in place of the picture, such as a camera's view. 0 for none.
    unsigned texture = 0;
    Vec2 textureLow{0, 1}, textureHigh{1, 0};  // upper left and lower right corner of what is shown
};

}  // namespace engine
