#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Area.h"

namespace engine {

class Painter;

/// Anything that is seen on an element.
class Graphic : public Component {
public:
    /// Paints itself; the area starts at 0, 0 and is as large as the element, in units.
    virtual void Paint(Painter& painter, Area area) = 0;

    bool isTouchTarget = true;  // false: taps go through it
    FIELDS(isTouchTarget)
};

/// A graphic that knows how much room it wants, for groups and fitters.
struct IPreferredSize {
    virtual ~IPreferredSize() = default;
    /// `width` is what it would get, 0 when that is open.
    virtual Vec2 PreferredSize(float width) const = 0;
};

/// A graphic of the game's own that shows a text: ShowText() and translations write it.
struct ICaption {
    virtual ~ICaption() = default;
    virtual std::string& Caption() = 0;
};

}  // namespace engine
