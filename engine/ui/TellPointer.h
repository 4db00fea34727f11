#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Entity.h"

namespace engine {

/// Calls the handler on every component of the entity that has it; false when none does. A component that receives a
/// pointer event can use this to pass it on:
///
///   void Card::OnDrag(PointerEvent& event) { TellPointer(list, &IDrag::OnDrag, event); }
///
/// Components that are switched off are left out, unless the last argument is true.
template <class Handler>
bool TellPointer(const Ref<Entity>& entity, void (Handler::*method)(PointerEvent&), PointerEvent& event,
                 bool isOffToo = false) {
    if (!entity) return false;
    bool isHeard = false;
    const Ref<Entity> kept = entity;  // a handler may destroy it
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

}  // namespace engine
