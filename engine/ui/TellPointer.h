#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Entity.h"

namespace engine {

/// Calls every component of the entity that listens; false when none does.
/// So whoever hears of a pointer may hand it on:
///
///   void Card::OnDrag(PointerEvent& event) { TellPointer(list, &IDrag::OnDrag, event); }
///
/// Components that are off hear nothing, unless told otherwise.
template <class Handler>
bool TellPointer(const Ref<Entity>& entity, void (Handler::*method)(PointerEvent&), PointerEvent& event,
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

}  // namespace engine
