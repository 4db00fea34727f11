#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Element.h"

namespace engine {

/// Animates an element when it is switched on, and can then let it float up and down. Cards come from a little below,
/// rewards grow out of nothing, bubbles float. It runs in real time, also while the game is paused.
class Arrival final : public Component {
public:
    void Play();
    void OnEnabled() override { Play(); }
    void OnLateFrame() override;

    // Set in the scene.
    float seconds = 0.18f;
    float after = 0;  // seconds until it begins, for parts that come one after another
    Vec2 from{0, -12};
    float fromScale = 1;
    float overshoot = 0;      // how far it goes beyond its goal before it settles: 0.12 is 12 % of the way
    bool isOneByOne = false;  // animates not the element itself but its children, each 0.02 s after the one before
    float breath = 0;         // units by which it then floats up and down, every 1.6 s
    FIELDS(seconds, after, from, fromScale, overshoot, isOneByOne, breath)

private:
    void Move(Element& element, float passed) const;
    double since = 0;
    bool hasArrived = false;
};

}  // namespace engine
