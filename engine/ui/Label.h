#pragma once
#include <string>

#include "engine/ui/Graphic.h"
#include "engine/ui/Painter.h"

namespace engine {

DESCRIBE_ENUM(TextAlign, Left, Center, Right)

/// A text on its element, in balanced lines.
class Label final : public Graphic, public IPreferredSize {
public:
    Label() { isTouchTarget = false; }
    void Paint(Painter& painter, Area area) override;
    Vec2 PreferredSize(float width) const override;

    // Set in the scene; all may change in play.
    std::string text;
    bool hasMarks = false;  // <color=#RRGGBB>...</color>; names and replies in it go through WithoutMarks()
    float size = 22;
    Color color{0.353f, 0.231f, 0.341f, 1};
    float outline = 0;
    Color outlineColor{0.231f, 0.153f, 0.259f, 1};
    TextAlign align = TextAlign::Center;
    bool isOnTop = false;  // starts at the upper edge; else in the middle
    bool isOneLine = false;
    float smallestSize = 0;  // shrinks to fit down to this size; 0: never
    bool isStruckThrough = false;
    Color strikeColor{0.949f, 0.314f, 0.431f, 1};
    FIELDS(text, hasMarks, size, color, outline, outlineColor, align, isOnTop, isOneLine, smallestSize, isStruckThrough,
           strikeColor)
};

}  // namespace engine
