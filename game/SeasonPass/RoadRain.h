#pragma once
#include "engine/ui/Element.h"

/// Drops below its element that fall on and on; what leaves below comes back above. On the clock that pauses do not stop.
class RoadRain final : public Component {
public:
    void OnFrame() override;

    Vec2 bigFall{-120, -900}, smallFall{-120, -600};  // units a second
    float bigSize = 30;                               // from which width on a drop is a big one
    FIELDS(bigFall, smallFall, bigSize)
};
