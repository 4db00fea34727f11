/*
 * Paints an Image as a ring, a texture, a picture or a rounded rectangle, whichever applies first
 * in that order. A partial fill clips the drawing instead of squeezing it.
 */
#include "engine/ui/Image.h"

#include <algorithm>

#include "engine/ui/Painter.h"

namespace engine {

void Image::Paint(Painter& painter, Area area) {
    const float share = Clamp01(fill);
    if (fillFrom == FillFrom::Around && ring > 0) {
        const float radius = std::min(area.w, area.h) / 2 - ring / 2;
        painter.Ring(area.Center(), radius, ring, color, 0, share);
        return;
    }
    // Around without a ring width is painted whole, whatever `fill` says.
    const bool isCut = fillFrom != FillFrom::None && fillFrom != FillFrom::Around && share < 1;
    if (isCut) {
        Area seen = area;
        if (fillFrom == FillFrom::Left || fillFrom == FillFrom::Right) {
            // With a width of 200 and a share of 0.25, Right shows 50 units starting at x = 150.
            seen.w *= share;
            if (fillFrom == FillFrom::Right) seen.x = area.Right() - seen.w;
        } else {
            seen.h *= share;
            if (fillFrom == FillFrom::Bottom) seen.y = area.Bottom() - seen.h;
        }
        painter.Clip(seen);
    }
    if (texture) {
        painter.Texture(area, texture, textureLow, textureHigh, radius, color);
    } else if (!picture.empty() && (colorBelow.a == 0 || painter.HasPicture(picture))) {
        // With a gradient, `color` is the gradient's upper end, so the picture is then painted
        // untinted.
        painter.Picture(area, picture, edge, colorBelow.a > 0 ? Color() : color, radius);
    } else {
        // Under the border's middle, or the colour would shine out round it.
        painter.Fill(area.Inset(border / 2), radius - border / 2, color, colorBelow.a > 0 ? colorBelow : color);
    }
    if (border > 0) painter.Stroke(area, radius, borderColor, border);
    if (isCut) painter.Unclip();
}

REGISTER(Graphic)
REGISTER(Image, Graphic)

}  // namespace engine
