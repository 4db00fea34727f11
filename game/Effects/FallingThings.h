#pragma once
#include <vector>

#include "engine/Prelude.h"
#include "engine/ui/Element.h"

/// Lets the direct children of its element fall: raindrops that start again at the top, or paper that sinks out of
/// sight. They also fall while the game is paused.
class FallingThings final : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;

    // Set in the template.
    Vec2 bigFall{0, -130}, smallFall{0, -130};  // units a second
    float bigSize = 30;                         // from this width on, a thing falls like a big one
    float delay = 0;                            // seconds until they begin to fall
    float turn = 0;                             // degrees a second
    bool comesBack = false;
    FIELDS(bigFall, smallFall, bigSize, delay, turn, comesBack)

private:
    std::vector<Vec2> starts;  // where each thing starts to fall
    double since = 0;
};
