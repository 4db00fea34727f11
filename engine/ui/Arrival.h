#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Element.h"

namespace engine {

/// How an element comes when it is switched on, and how it breathes from then on. On the clock that pauses do not
/// stop. Cards come from a little below, rewards grow out of nothing, bubbles go up and down.
class Arrival final : public Component {
public:
    void Play();
    void OnEnabled() override { Play(); }
    void OnLateFrame() override;

    // Set in the scene.
    float seconds = 0.18f;
    float after = 0;  // seconds that it keeps others waiting: for parts that come one after another
    Vec2 from{0, -12};
    float fromScale = 1;
    float overshoot = 0;      // 0.12: twelve hundredths of the way too far
    bool isOneByOne = false;  // not the element itself: those below it, 0.02 s apart
    float breath = 0;         // units up and down, every 1.6 s
    FIELDS(seconds, after, from, fromScale, overshoot, isOneByOne, breath)

private:
    void Move(Element& element, float passed) const;
    double since = 0;
    bool hasArrived = false;
};

}  // namespace engine
