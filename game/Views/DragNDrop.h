#pragma once
// Things that can be dragged, dropped, tapped and held.

#include "engine/Prelude.h"
#include "engine/input/PointerEvent.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Element.h"

/// Lets the player drag a thing of the world, the nearest one under the pointer. It keeps its distance from the camera.
/// No scene has one yet: only cards are dragged.
class DragNDrop : public Component {
public:
    void HandlePress();
    void HandleDrag();
    void HandleRelease();
    bool IsDragging() const { return dragging; }

    Event<> onBreakDragAction;     // pressed, but it may not be dragged
    Event<> onCompleteDragAction;  // let go after a drag

    void OnFrame() override;

    // Set in the scene.
    bool canBeDragged = true;
    bool createCopy = false;          // a copy is dragged, and stays where it is dropped
    bool invokeEventsOnCopy = false;  // the copy raises the events too
    bool dragStartsOnTap = false;
    bool dragStartOnHold = false;  // only a finger that holds it still for a moment may drag it
    SceneEvent<> onBeginDrag, onDrop, onClick, onHold;
    FIELDS(canBeDragged, createCopy, invokeEventsOnCopy, dragStartsOnTap, dragStartOnHold, onBeginDrag, onDrop, onClick,
           onHold)

protected:
    virtual float holdThreshold() const { return 0.5f; }  // seconds
    /// Remembers where it was taken.
    virtual void Grab();
    /// How far the pointer went since then, in units of the interface.
    virtual float DragDelta() const;
    virtual void ApplyPosition(Entity& moved, Vec2 shift);
    virtual void OnBeginDrag() { onBeginDrag.Raise(); }
    virtual void OnDrop() { onDrop.Raise(); }
    void HoldOn(float seconds);

    bool pointerDown = false;

private:
    static constexpr float DRAG_UNITS = 0.1f, CLICK_UNITS = 10, HOLD_JUMP = 10;
    void StartDrag();
    void Follow();
    DragNDrop& Speaker() { return createCopy && invokeEventsOnCopy && copyDND ? *copyDND : *this; }

    Ref<DragNDrop> copyDND;
    Vec2 jump{0};
    Vec2 grabbedAt{0};  // pixels
    Vec3 startPos{0};
    bool dragging = false;
    bool wasHeld = false;  // held too long for a tap; it may still be dragged
    float dragDelta = 0, holdTimer = 0;
};

/// For an element of the interface. While it is dragged, pointers see what lies below it.
class DragNDropUI final : public DragNDrop, public IPointerDown, public IPointerUp, public IPointerClick, public IDrag {
public:
    Event<> onDrag;  // after each step

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent&) override {}  // the release has told of it already
    void OnDrag(PointerEvent& event) override;
    void OnFrame() override { HoldOn(Time::RealDelta()); }
    void OnLateFrame() override;

protected:
    float holdThreshold() const override { return 0.25f; }
    void Grab() override;
    float DragDelta() const override;
    void ApplyPosition(Entity& moved, Vec2 shift) override;
    void OnBeginDrag() override;
    void OnDrop() override;

private:
    void SetTouchTarget(bool isOn) const;
    Vec2 touchPos{0}, currPos{0};  // pixels
    Vec2 startPosition{0};         // of the element
    bool dropped = false;
};

/// Where things can be dropped: tells of each that is let go over it.
class DropArea final : public Component, public IPointerEnter, public IPointerExit {
public:
    Event<Ref<DragNDrop>> onDrop;

    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

private:
    void Released();
    std::vector<Ref<DragNDrop>> entered;
};

/// Lifts an element above everything else while it is dragged, also out of the list that would cut it.
class ChangeLayerWhileDragUI final : public Component {
public:
    void OnStart() override;

    float scale = 1.14f;  // factor on its size while it is dragged
    FIELDS(scale)

private:
    void OnBeginDrag();
    void OnEndDrag();
};
