#pragma once
#include <string>

#include "engine/ui/Graphic.h"

namespace engine {

/// How a partly filled image is cut.
enum class FillFrom { None, Left, Right, Bottom, Top, Around };
DESCRIBE_ENUM(FillFrom, None, Left, Right, Bottom, Top, Around)

/// Shows a model's picture or a sign ("sign_paw"), or without either a rounded rectangle in `color`. With a picture and
/// a colour gradient, the gradient is shown only until the picture is ready.
class Image final : public Graphic {
public:
    void Paint(Painter& painter, Area area) override;

    // Set in the scene; all may change in play.
    std::string picture;
    Color color;                   // tints a picture
    Color colorBelow{0, 0, 0, 0};  // lower end of a rectangle's colour gradient; see-through: no gradient
    float edge = 0;                // width of a white edge, as on a sticker
    float radius = 0;              // of the corners
    float border = 0;
    Color borderColor;
    FillFrom fillFrom = FillFrom::None;
    float fill = 1;  // 0 to 1
    float ring = 0;  // with FillFrom::Around: shows only a ring of this width
    FIELDS(picture, color, colorBelow, edge, radius, border, borderColor, fillFrom, fill, ring)

    /// An OpenGL texture that is shown in place of the picture, such as a camera's view; 0: none.
    unsigned texture = 0;
    Vec2 textureLow{0, 1}, textureHigh{1, 0};  // upper left and lower right corner of what is shown
};

}  // namespace engine
