// Brings what fingers and the mouse do to the elements under them.
#include <algorithm>
#include <utility>
#include <vector>

#include "engine/core/Log.h"
#include "engine/input/PointerEvent.h"
#include "engine/input/PointerQueue.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Interface.h"

namespace engine {

namespace {

struct TrackedPointer {
    PointerEvent event;
    bool isDown = false;
    Ref<Entity> pressTarget, clickTarget, dragTarget;
    std::vector<Ref<Entity>> entered;  // the element under it and all its parents, lowest first
};

std::vector<TrackedPointer>& TrackedPointers() {
    static std::vector<TrackedPointer> pointers;
    return pointers;
}

TrackedPointer& PointerNumbered(int number) {
    for (TrackedPointer& pointer : TrackedPointers())
        if (pointer.event.pointer == number) return pointer;
    TrackedPointers().emplace_back().event.pointer = number;
    return TrackedPointers().back();
}

/// Calls every component of the entity that listens. Components that are off hear nothing, except a release.
template <class Handler> bool Tell(const Ref<Entity>& entity, void (Handler::*method)(PointerEvent&), PointerEvent& event,
                                   bool isOffToo = false) {
    if (!entity) return false;
    bool isHeard = false;
    const Ref<Entity> kept = entity;  // it may be destroyed meanwhile
    for (size_t i = 0; kept && i < kept->Components().size(); ++i) {
        Component* component = kept->Components()[i];
        Handler* handler = As<Handler>(component);
        if (!handler || (!isOffToo && !component->ActiveAndEnabled())) continue;
        isHeard = true;
        try {
            (handler->*method)(event);
        } catch (...) {
            LogCurrentException(component, "pointer event");
        }
    }
    return isHeard;
}

/// The entity itself or the first above it that listens.
template <class Handler> Ref<Entity> ListenerFrom(Ref<Entity> entity) {
    for (; entity; entity = entity->Parent())
        for (Component* component : entity->Components())
            if (As<Handler>(component) && component->ActiveAndEnabled()) return entity;
    return nullptr;
}

void UpdateHover(TrackedPointer& pointer, const Ref<Entity>& over) {
    pointer.event.over = over;
    std::vector<Ref<Entity>>& entered = pointer.entered;
    const auto isStillUnder = [&](const Ref<Entity>& entity) {
        return entity && over && (over == entity || over->IsBelow(*entity));
    };
    while (!entered.empty() && !isStillUnder(entered.back())) {
        const Ref<Entity> left = entered.back();
        entered.pop_back();
        Tell(left, &IPointerExit::OnPointerExit, pointer.event, true);
    }
    const size_t known = entered.size();
    for (Ref<Entity> at = over; at && (known == 0 || at != entered[known - 1]); at = at->Parent()) entered.push_back(at);
    std::reverse(entered.begin() + long(known), entered.end());
    for (size_t i = known; i < entered.size(); ++i) {
        const Ref<Entity> next = entered[i];
        Tell(next, &IPointerEnter::OnPointerEnter, pointer.event);
    }
}

void PressPointer(TrackedPointer& pointer) {
    PointerEvent& event = pointer.event;
    pointer.isDown = true;
    event.pressPosition = event.position;
    event.isDragging = false;
    event.pressed = event.over;
    pointer.pressTarget = ListenerFrom<IPointerDown>(event.over);
    pointer.clickTarget = ListenerFrom<IPointerClick>(event.over);
    pointer.dragTarget = ListenerFrom<IDrag>(event.over);
    // Who hears only of releases hears of this one.
    const Ref<Entity> target = pointer.pressTarget;
    if (!target) pointer.pressTarget = ListenerFrom<IPointerUp>(event.over);
    Tell(target, &IPointerDown::OnPointerDown, event);
}

void MovePointer(TrackedPointer& pointer) {
    PointerEvent& event = pointer.event;
    if (!pointer.isDown || !pointer.dragTarget) return;
    constexpr float TAP_REACH = 8;  // units that a finger may stray in a tap
    if (!event.isDragging && glm::distance(event.position, event.pressPosition) > TAP_REACH * Interface::Unit()) {
        event.isDragging = true;
        // What is being dragged is no longer pressed; buttons on a list that moves let go.
        if (pointer.pressTarget && pointer.pressTarget != pointer.dragTarget) {
            Tell(pointer.pressTarget, &IPointerUp::OnPointerUp, event, true);
            pointer.pressTarget = nullptr;
        }
        pointer.clickTarget = nullptr;
        Tell(pointer.dragTarget, &IBeginDrag::OnBeginDrag, event);
    }
    if (event.isDragging) Tell(pointer.dragTarget, &IDrag::OnDrag, event);
}

void ReleasePointer(TrackedPointer& pointer) {
    PointerEvent& event = pointer.event;
    if (!pointer.isDown) return;
    pointer.isDown = false;
    const Ref<Entity> pressed = std::exchange(pointer.pressTarget, nullptr);
    const Ref<Entity> clicked = std::exchange(pointer.clickTarget, nullptr);
    const Ref<Entity> dragged = std::exchange(pointer.dragTarget, nullptr);
    Tell(pressed, &IPointerUp::OnPointerUp, event, true);
    if (clicked && clicked->Active() && ListenerFrom<IPointerClick>(event.over) == clicked)
        Tell(clicked, &IPointerClick::OnPointerClick, event);
    if (event.isDragging) Tell(dragged, &IEndDrag::OnEndDrag, event, true);
    event.isDragging = false;
    event.pressed = nullptr;
}

void DispatchPointers() {
    for (const PointerHappening& happening : PointerQueue::Take()) {
        TrackedPointer& pointer = PointerNumbered(happening.pointer);
        PointerEvent& event = pointer.event;
        event.delta = happening.position - event.position;
        event.position = happening.position;
        event.scroll = happening.scroll;
        UpdateHover(pointer, Interface::TopAt(event.position));
        switch (happening.kind) {
            case PointerHappening::Down: PressPointer(pointer); break;
            case PointerHappening::Move: MovePointer(pointer); break;
            case PointerHappening::Up:
                MovePointer(pointer);
                ReleasePointer(pointer);
                if (happening.pointer != 0) UpdateHover(pointer, nullptr);  // a lifted finger is nowhere
                break;
            case PointerHappening::Scroll:
                Tell(ListenerFrom<IPointerScroll>(event.over), &IPointerScroll::OnPointerScroll, event);
                break;
        }
    }
}

}  // namespace

STAGE_HOOK(Stage::Pointer, DispatchPointers, 0)

}  // namespace engine
