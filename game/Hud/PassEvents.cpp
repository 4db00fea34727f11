#include "game/Hud/PassEvents.h"

#include "engine/ui/TellPointer.h"

REGISTER(PassEvents)

template <class Handler> void PassEvents::Pass(void (Handler::*method)(PointerEvent&), PointerEvent& event) const {
    for (const Ref<Entity>& listener : std::vector(passEventsTo)) TellPointer(listener, method, event, true);
}

void PassEvents::OnPointerDown(PointerEvent& event) {
    downPos = event.position;
    downTime = Time::Now();
    Pass(&IPointerDown::OnPointerDown, event);
}

void PassEvents::OnPointerUp(PointerEvent& event) {
    Pass(&IPointerUp::OnPointerUp, event);
    if (Time::Now() - downTime < CLICK_SECONDS && glm::distance(event.position, downPos) < CLICK_PIXELS)
        onClick.Raise();
}

void PassEvents::OnBeginDrag(PointerEvent& event) { Pass(&IBeginDrag::OnBeginDrag, event); }
void PassEvents::OnDrag(PointerEvent& event) { Pass(&IDrag::OnDrag, event); }
void PassEvents::OnEndDrag(PointerEvent& event) { Pass(&IEndDrag::OnEndDrag, event); }
