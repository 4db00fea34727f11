#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Area.h"

namespace engine {

class Painter;

/// Base of everything that is painted on an element.
class Graphic : public Component {
public:
    /// Paints itself; the area starts at 0, 0 and is as large as the element, in units.
    virtual void Paint(Painter& painter, Area area) = 0;
    /// False while it paints nothing. It can be touched all the same.
    virtual bool IsSeen() const { return true; }
    /// True when it fills only the circle in its element: taps in the corners go to what is seen there.
    virtual bool IsRound() const { return false; }

    bool isTouchTarget = true;  // false: taps go to what lies behind
    FIELDS(isTouchTarget)
};

/// A component that tells groups and fitters how much room it wants.
struct IPreferredSize {
    virtual ~IPreferredSize() = default;
    /// `width` is the width that it will get, or 0 when it may choose.
    virtual Vec2 PreferredSize(float width) const = 0;
};

/// For graphics of the game that show a text, so that ShowText() and translations can set it.
struct ICaption {
    virtual ~ICaption() = default;
    virtual std::string& Caption() = 0;
};

}  // namespace engine
