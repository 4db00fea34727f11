#include "engine/ui/Label.h"

#include "engine/ui/TextLayout.h"

namespace engine {

namespace {

// All labels share one object, which keeps its memory from text to text.
TextLayout labelLayout;

}  // namespace

void Label::Paint(Painter& painter, Area area) {
    if (text.empty() || color.a <= 0) return;
    labelLayout.hasMarks = hasMarks;
    if (smallestSize > 0)
        labelLayout.SetFitting(text, size, smallestSize, {area.w, area.h}, isOneLine);
    else
        labelLayout.Set(text, size, isOneLine ? 0 : area.w);
    const float x = align == TextAlign::Left ? area.x : align == TextAlign::Center ? area.Center().x : area.Right();
    const Vec2 middle{x, isOnTop ? area.y + labelLayout.Height() / 2 : area.Center().y};
    painter.Text(middle, labelLayout,
                 {.size = size, .color = color, .outline = outline, .outlineColor = outlineColor, .align = align});
    if (isStruckThrough) {
        const float left = align == TextAlign::Left     ? x
                           : align == TextAlign::Center ? x - labelLayout.Width() / 2
                                                        : x - labelLayout.Width();
        painter.Line({left - 4, middle.y}, {left + labelLayout.Width() + 4, middle.y}, strikeColor, 3);
    }
}

Vec2 Label::PreferredSize(float width) const {
    labelLayout.hasMarks = hasMarks;
    labelLayout.Set(text, size, isOneLine ? 0 : width);
    return {labelLayout.Width() + 1, labelLayout.Height()};
}

REGISTER(Label, Graphic)

}  // namespace engine
