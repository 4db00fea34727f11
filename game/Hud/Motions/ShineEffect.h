#pragma once
#include "engine/Prelude.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Element.h"

/// A gleam that runs over a button from time to time.
class ShineEffect final : public Component {
public:
    void StartAnimation();
    void StopAnimation() { _animationSequence.Stop(); }
    void OnEnabled() override { StartAnimation(); }
    void OnDisabled() override { StopAnimation(); }

    Ref<Element> movingObject;
    Vec3 targetPosition{125, 125, 0};               // where it runs to, from its parent
    float moveDuration = 1.5f, repeatInterval = 8;  // seconds
    FIELDS(movingObject, targetPosition, moveDuration, repeatInterval)

private:
    Tween _animationSequence;
    std::optional<Vec3> start;  // where it was drawn
};

/// Arrows that wander along a bar and begin anew at its end.
class SlidingArrows final : public Component {
public:
    void OnFrame() override;

    float length = 755, speed = 0;  // units, and units a second of the real clock
    Vec3 pos{0};                    // where they begin, from their parent
    FIELDS(length, speed, pos)
};
