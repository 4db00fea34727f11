// Sends the events of fingers and mouse to the elements under them.
#include <algorithm>
#include <utility>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/input/PointerQueue.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/TellPointer.h"
#include "engine/ui/WindowMotion.h"

namespace engine {

namespace {

struct TrackedPointer {
    PointerEvent event;
    bool isDown = false;
    Ref<Entity> pressTarget, clickTarget, dragTarget;
    std::vector<Ref<Entity>> entered;  // the element under it and all its parents, lowest first
    // The last click: on what, what that said, when and where.
    Ref<Entity> clicked;
    std::string clickedText;
    double clickedAt = 0;
    Vec2 clickedPlace{0};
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

std::vector<Ref<Entity>> underPress;  // the elements under the first pointer when it was last pressed

/// The entity that handles the event: the given one, or the nearest above it that has a Handler.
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
        TellPointer(left, &IPointerExit::OnPointerExit, pointer.event, true);
    }
    const size_t known = entered.size();
    for (Ref<Entity> at = over; at && (known == 0 || at != entered[known - 1]); at = at->Parent())
        entered.push_back(at);
    std::reverse(entered.begin() + long(known), entered.end());
    for (size_t i = known; i < entered.size(); ++i) {
        const Ref<Entity> next = entered[i];
        TellPointer(next, &IPointerEnter::OnPointerEnter, pointer.event);
    }
}

std::string TextOn(const Entity& element) {
    const Ref<Button> button = element.Get<Button>();
    return button ? button->text : "";
}

/// True for the second click of a double click when the first one has changed its button or made it go. The player did
/// not mean what lies behind a closed window, or the price that now stands where something was free.
bool IsEcho(const TrackedPointer& pointer) {
    constexpr float SAME_PLACE = 40;  // units
    return pointer.clicked && Time::RealNow() - pointer.clickedAt < PointerQueue::DOUBLE_CLICK &&
           glm::distance(pointer.event.position, pointer.clickedPlace) < SAME_PLACE * Interface::Unit() &&
           (!pointer.clicked->Active() || TextOn(*pointer.clicked) != pointer.clickedText);
}

void PressPointer(TrackedPointer& pointer) {
    PointerEvent& event = pointer.event;
    const bool isEcho = IsEcho(pointer);
    // An echo counts as a press on what the first click has hit, so that it does not reach the world either.
    if (event.pointer == 0 && !isEcho) underPress = Interface::ElementsAt(event.position);
    pointer.isDown = true;
    event.pressPosition = event.position;
    event.isDragging = false;
    event.pressed = event.over;
    const bool isMeant = !isEcho && !WindowMotion::IsTooNewFor(event.over, event.position);
    const Ref<Entity> aim = isMeant ? event.over : nullptr;
    pointer.pressTarget = ListenerFrom<IPointerDown>(aim);
    pointer.clickTarget = ListenerFrom<IPointerClick>(aim);
    pointer.dragTarget = ListenerFrom<IDrag>(aim);
    // Without a listener for the press, an element that only listens for releases gets the release.
    const Ref<Entity> target = pointer.pressTarget;
    if (!target) pointer.pressTarget = ListenerFrom<IPointerUp>(aim);
    TellPointer(target, &IPointerDown::OnPointerDown, event);
}

void MovePointer(TrackedPointer& pointer) {
    PointerEvent& event = pointer.event;
    if (!pointer.isDown || !pointer.dragTarget) return;
    constexpr float TAP_REACH = 8;  // units that a finger may move during a tap; beyond that it drags
    if (!event.isDragging && glm::distance(event.position, event.pressPosition) > TAP_REACH * Interface::Unit()) {
        event.isDragging = true;
        // When a drag begins, the press ends: a button on a list that is scrolled must not stay pressed.
        if (pointer.pressTarget && pointer.pressTarget != pointer.dragTarget) {
            TellPointer(pointer.pressTarget, &IPointerUp::OnPointerUp, event, true);
            pointer.pressTarget = nullptr;
        }
        pointer.clickTarget = nullptr;
        TellPointer(pointer.dragTarget, &IBeginDrag::OnBeginDrag, event);
    }
    if (event.isDragging) TellPointer(pointer.dragTarget, &IDrag::OnDrag, event);
}

void ReleasePointer(TrackedPointer& pointer) {
    PointerEvent& event = pointer.event;
    if (!pointer.isDown) return;
    pointer.isDown = false;
    const Ref<Entity> pressed = std::exchange(pointer.pressTarget, nullptr);
    const Ref<Entity> clicked = std::exchange(pointer.clickTarget, nullptr);
    const Ref<Entity> dragged = std::exchange(pointer.dragTarget, nullptr);
    TellPointer(pressed, &IPointerUp::OnPointerUp, event, true);
    if (clicked && clicked->Active() && ListenerFrom<IPointerClick>(event.over) == clicked) {
        pointer.clicked = clicked;
        pointer.clickedText = TextOn(*clicked);
        pointer.clickedAt = Time::RealNow();
        pointer.clickedPlace = event.position;
        TellPointer(clicked, &IPointerClick::OnPointerClick, event);
    }
    if (event.isDragging) TellPointer(dragged, &IEndDrag::OnEndDrag, event, true);
    event.isDragging = false;
    event.pressed = nullptr;
}

void DispatchPointers() {
    for (const PointerHappening& happening : PointerQueue::Take()) {
        PointerQueue::Begin(happening);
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
                if (happening.pointer != 0)
                    UpdateHover(pointer, nullptr);  // a lifted finger, other than the mouse, is over no element
                break;
            case PointerHappening::Scroll:
                TellPointer(ListenerFrom<IPointerScroll>(event.over), &IPointerScroll::OnPointerScroll, event);
                break;
        }
    }
}

}  // namespace

const std::vector<Ref<Entity>>& Interface::ElementsPressed() { return underPress; }

STAGE_HOOK(Stage::Pointer, DispatchPointers, 0)

}  // namespace engine
