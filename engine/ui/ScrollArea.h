#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/SceneEvent.h"
#include "engine/ui/Element.h"

namespace engine {

/// Moves `content` behind its own rectangle by finger, mouse or wheel. It goes on after a swing and springs
/// back from its ends. Cut the view with a Mask.
class ScrollArea final : public Component,
                         public IPointerDown,
                         public IBeginDrag,
                         public IDrag,
                         public IEndDrag,
                         public IPointerScroll {
public:
    /// How far it is scrolled, 0 to 1: from the left, and from the top.
    Vec2 Scrolled() const;
    void ScrollTo(Vec2 share);
    /// Just far enough that all of the element is seen, and at once.
    void Reveal(const Element& element);
    void Stop() { speed = Vec2(0); }

    /// Raised after every move, with Scrolled().
    SceneEvent<Vec2> onScrolled;

    void OnPointerDown(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnPointerScroll(PointerEvent& event) override;
    void OnLateFrame() override;

    // Set in the scene.
    Ref<Element> content;
    bool isHorizontal = false, isVertical = true;
    bool isSpringy = true;
    FIELDS(content, isHorizontal, isVertical, isSpringy, onScrolled)

private:
    /// What of the content lies beyond the view, per axis: 0 when it fits.
    Vec2 Beyond() const;
    /// How far the content has been moved from where it starts: left for x, up for y.
    Vec2 Offset() const;
    void SetOffset(Vec2 offset);

    Vec2 speed{0};  // units a second
    bool isDragged = false;
};

}  // namespace engine
