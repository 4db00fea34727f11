#pragma once
#include "engine/scene/Entity.h"

namespace engine {

/// The root of a part of the interface. Spans the screen, measured in units, or stands in the world as large as
/// its element. Inside another canvas it only gives its elements an order of their own.
class Canvas final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    /// True when no canvas is above it.
    bool IsRoot() const;
    /// The root that an element belongs to; null outside of the interface.
    static Ref<Canvas> RootOf(const Entity& entity);

    // Set in the scene.
    int order = 0;           // higher ones lie above
    bool isInWorld = false;  // stands where its entity stands and looks along its forward
    bool coversView = true;  // false: signs over things in the world, which a captured mouse ignores
    FIELDS(order, isInWorld, coversView)

    /// Every one that is on, lowest first.
    static const std::vector<Canvas*>& All();
};

/// Fades and switches everything below it.
class Opacity final : public Component {
public:
    float alpha = 1;
    bool isInteractable = true;  // false: buttons below it refuse
    bool isTouchTarget = true;   // false: taps go through
    bool ignoresParents = false;
    FIELDS(alpha, isInteractable, isTouchTarget, ignoresParents)
};

/// Cuts off what stands out of its rectangle.
class Mask final : public Component {
public:
    /// Further in by that much: left, bottom, right, top.
    Vec4 padding{0};
    /// The content fades out over the last units above the lower edge, into `fadeColor`.
    float fade = 0;
    Color fadeColor;
    FIELDS(padding, fade, fadeColor)
};

}  // namespace engine
