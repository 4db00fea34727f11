/*
 * Moves the content within its view by an offset in units, 0 at the upper left and Beyond() at the
 * far ends. Drags, the wheel, Reveal() and ScrollTo() all pass through SetOffset(), which shifts
 * the content and raises the event. Drags also feed `speed`, which OnLateFrame() spends after the
 * drag while it pulls back what lies outside the ends.
 */
#include "engine/ui/ScrollArea.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Clock.h"
#include "engine/ui/Interface.h"
#include "engine/ui/PointerTrigger.h"

namespace engine {

Vec2 ScrollArea::Beyond() const {
    const Ref<Element> view = Get<Element>();
    if (!content || !view) return Vec2(0);
    return glm::max(content->Size() - view->Size(), Vec2(0));
}

// Measured between the upper left corners, so that anchors and pivots of the content do not matter.
Vec2 ScrollArea::Offset() const {
    const Ref<Element> view = Get<Element>();
    if (!content || !view) return Vec2(0);
    const Vec2 corner = Vec2(content->GetEntity().LocalPosition()) + content->LowCorner() + Vec2(0, content->Size().y);
    const Vec2 viewCorner = view->LowCorner() + Vec2(0, view->Size().y);
    return {viewCorner.x - corner.x, corner.y - viewCorner.y};
}

void ScrollArea::SetOffset(Vec2 offset) {
    if (!content) return;
    const Vec2 before = Offset();
    if (!isHorizontal) offset.x = before.x;
    if (!isVertical) offset.y = before.y;
    // A larger x offset shifts the content left, a larger y offset shifts it up, so only x turns
    // its sign.
    const Vec2 move(before.x - offset.x, offset.y - before.y);
    if (std::abs(move.x) + std::abs(move.y) < 1e-4f) return;
    content->position += move;
    // Comes before the event because Scrolled() measures from the entity's local position, not
    // from `position`.
    content->Place();
    onScrolled.Raise(Scrolled());
}

Vec2 ScrollArea::Scrolled() const {
    const Vec2 beyond = Beyond(), offset = Offset();
    return {beyond.x > 0 ? Clamp01(offset.x / beyond.x) : 0, beyond.y > 0 ? Clamp01(offset.y / beyond.y) : 0};
}

void ScrollArea::ScrollTo(Vec2 share) {
    speed = Vec2(0);
    SetOffset(glm::clamp(share, Vec2(0), Vec2(1)) * Beyond());
}

void ScrollArea::Reveal(const Element& element) {
    const Ref<Element> view = Get<Element>();
    if (!content || !view || !element.GetEntity().IsBelow(content->GetEntity())) return;
    const Vec2 size = element.Size(), viewSize = view->Size();
    const Vec3 corner = element.GetEntity().PointToWorld(Vec3(element.LowCorner() + Vec2(0, size.y), 0));
    const Vec2 at = Vec2(GetEntity().PointToLocal(corner)) - view->LowCorner();
    const Vec2 fromUpperLeft(at.x, viewSize.y - at.y);
    Vec2 move(0);
    for (int axis = 0; axis < 2; ++axis) {
        const float tooFar = fromUpperLeft[axis] + size[axis] - viewSize[axis];
        // In a view 300 high, an element 50 high at 280 ends 30 too low and moves by 30. One 400
        // high at 50 would need 150 but moves by 50, so that its upper edge stays visible.
        move[axis] = fromUpperLeft[axis] < 0 ? fromUpperLeft[axis] : std::clamp(tooFar, 0.0f, fromUpperLeft[axis]);
    }
    speed = Vec2(0);
    SetOffset(glm::clamp(Offset() + move, Vec2(0), Beyond()));
}

void ScrollArea::OnPointerDown(PointerEvent&) { speed = Vec2(0); }
void ScrollArea::OnBeginDrag(PointerEvent&) { isDragged = true; }

void ScrollArea::OnDrag(PointerEvent& event) {
    const Ref<Element> view = Get<Element>();
    if (!view) return;
    Vec2 move = view->FromScreen(event.position) - view->FromScreen(event.position - event.delta);
    move.x = -move.x;
    const Vec2 offset = Offset(), beyond = Beyond();
    for (int axis = 0; axis < 2; ++axis) {
        const bool isOutside = offset[axis] < 0 || offset[axis] > beyond[axis];
        // Past an end the content follows the finger at 45 percent, or not at all without
        // springiness.
        if (isOutside) move[axis] *= isSpringy ? 0.45f : 0;
    }
    SetOffset(isSpringy ? offset + move : glm::clamp(offset + move, Vec2(0), beyond));
    // The lower bound keeps a frame of no duration from dividing by zero.
    const float seconds = std::max(Time::RealDelta(), 1e-3f);
    speed = Blend(speed, move / seconds, 0.6f);
}

void ScrollArea::OnEndDrag(PointerEvent&) { isDragged = false; }

void ScrollArea::OnPointerScroll(PointerEvent& event) {
    const float notch = 70;
    // An area that only scrolls sideways also takes the wheel's vertical turn as horizontal
    // movement.
    const Vec2 turned = isVertical ? Vec2(-event.scroll.x, -event.scroll.y) : Vec2(-event.scroll.y - event.scroll.x, 0);
    speed = Vec2(0);
    SetOffset(glm::clamp(Offset() + turned * notch, Vec2(0), Beyond()));
}

void ScrollArea::OnLateFrame() {
    // During a drag the finger alone decides; gliding or springing back would pull against it.
    if (isDragged || !content) return;
    const float seconds = Time::RealDelta();
    const Vec2 offset = Offset(), inside = glm::clamp(offset, Vec2(0), Beyond());
    Vec2 next = offset + speed * seconds;
    // The exponential makes the slowing independent of the frame rate; below 5 units a second the
    // glide ends.
    speed *= std::exp(-4 * seconds);
    if (glm::dot(speed, speed) < 25) speed = Vec2(0);
    for (int axis = 0; axis < 2; ++axis) {
        if (offset[axis] == inside[axis]) continue;
        speed[axis] = 0;
        // At 60 frames a second about 79 percent of the overshoot remains after each frame, until
        // less than 0.3 units snaps to the end.
        next[axis] = inside[axis] + (offset[axis] - inside[axis]) * std::exp(-14 * seconds);
        if (std::abs(next[axis] - inside[axis]) < 0.3f) next[axis] = inside[axis];
    }
    SetOffset(next);
}

REGISTER(ScrollArea)
REGISTER(PointerTrigger)

}  // namespace engine
