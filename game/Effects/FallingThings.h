#pragma once
#include <vector>

#include "engine/Prelude.h"
#include "engine/ui/Element.h"

/// Lets everything right below its element fall: rain that comes back above, paper that sinks out of sight.
/// On the clock that pauses do not stop.
class FallingThings final : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;

    // Set in the template.
    Vec2 bigFall{0, -130}, smallFall{0, -130};  // units a second
    float bigSize = 30;                         // from which width on a thing is a big one
    float delay = 0;                            // seconds until they set out
    float turn = 0;                             // degrees a second
    bool comesBack = false;
    FIELDS(bigFall, smallFall, bigSize, delay, turn, comesBack)

private:
    std::vector<Vec2> starts;  // where they hang each time they are switched on
    double since = 0;
};
