#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/SceneEvent.h"
#include "engine/ui/Element.h"

namespace engine {

/// Scrolls `content` by finger, mouse or wheel. After a quick drag it goes on for a while, and it springs back from its
/// ends. Add a Mask to hide what is outside of the area.
class ScrollArea final : public Component,
                         public IPointerDown,
                         public IBeginDrag,
                         public IDrag,
                         public IEndDrag,
                         public IPointerScroll {
public:
    /// How far it is scrolled, each from 0 to 1: x from the left, y from the top.
    Vec2 Scrolled() const;
    void ScrollTo(Vec2 share);
    /// Scrolls at once, just far enough that the whole element is visible.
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
    /// By how many units the content is larger than the view on each axis; 0 when it fits.
    Vec2 Beyond() const;
    /// How far the content has been moved from where it starts: left for x, up for y.
    Vec2 Offset() const;
    void SetOffset(Vec2 offset);

    Vec2 speed{0};  // units a second
    bool isDragged = false;
};

}  // namespace engine
