#pragma once
#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {

class Entity;

/// What an element of the interface learns about a finger or the mouse. Positions are in pixels of the screen from its
/// lower left corner, y upwards, like the positions of elements on the screen.
struct PointerEvent {
    int pointer = 0;  // 0: mouse or first finger
    Vec2 position{0};
    Vec2 pressPosition{0};
    Vec2 delta{0};            // since the last event
    Vec2 scroll{0};           // of the wheel, in notches
    Ref<Entity> pressed;      // the topmost element under it when it went down
    Ref<Entity> over;         // the topmost element under it now
    bool isDragging = false;  // it has moved farther than is allowed for a tap
};

// A component implements these to receive pointer events on its element. An event goes to the topmost element under the
// pointer or, if that has no such component, to the nearest parent that has one. A release always goes to the element
// that received the press.
struct IPointerDown {
    virtual ~IPointerDown() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct IPointerUp {
    virtual ~IPointerUp() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};
/// Pressed and released over the same element, without a drag.
struct IPointerClick {
    virtual ~IPointerClick() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};
struct IPointerEnter {
    virtual ~IPointerEnter() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExit {
    virtual ~IPointerExit() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};
struct IBeginDrag {
    virtual ~IBeginDrag() = default;
    virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct IDrag {
    virtual ~IDrag() = default;
    virtual void OnDrag(PointerEvent& event) = 0;
};
struct IEndDrag {
    virtual ~IEndDrag() = default;
    virtual void OnEndDrag(PointerEvent& event) = 0;
};
struct IPointerScroll {
    virtual ~IPointerScroll() = default;
    virtual void OnPointerScroll(PointerEvent& event) = 0;
};

}  // namespace engine
