#pragma once
#include "engine/scene/Entity.h"

namespace engine {

/// The root of a part of the interface. It fills the screen, or stands in the world with the size of its element.
/// Inside another canvas it only decides in which order its elements are painted, see `order`.
class Canvas final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    /// True when no canvas is above it.
    bool IsRoot() const;
    /// The root that an element belongs to; null outside of the interface.
    static Ref<Canvas> RootOf(const Entity& entity);

    // Set in the scene.
    int order = 0;           // canvases with a higher order are painted over the others
    bool isInWorld = false;  // stands in the world at its entity, and its front is the entity's forward
    bool coversView = true;  // false: only signs over things in the world; they do not free a captured mouse
    FIELDS(order, isInWorld, coversView)

    /// All canvases that are switched on, in the order of painting.
    static const std::vector<Canvas*>& All();
};

/// Sets the opacity of everything below it, and whether that can be used and touched.
class Opacity final : public Component {
public:
    float alpha = 1;
    bool isInteractable = true;  // false: buttons below it do not accept taps
    bool isTouchTarget = true;   // false: taps go to what lies behind
    bool ignoresParents = false;
    FIELDS(alpha, isInteractable, isTouchTarget, ignoresParents)
};

/// Hides the parts of its children that are outside of its rectangle.
class Mask final : public Component {
public:
    /// Makes the visible rectangle smaller by so many units at the left, bottom, right and top.
    Vec4 padding{0};
    /// The content fades out over the last units above the lower edge, into `fadeColor`.
    float fade = 0;
    Color fadeColor;
    FIELDS(padding, fade, fadeColor)
};

}  // namespace engine
