/*
 * Creates the entity that passes engine callbacks on, once and at first use, and clears the three
 * listener lists.
 */
#include "services/common/EngineEvents.h"

namespace Corvale {

REGISTER(Corvale::EngineEvents)

void EngineEvents::CheckInstance() {
    if (instance) return;
    const Ref<Entity> hub = Entity::New("ServiceEvents");
    hub->KeepOnLoad();
    instance = hub->Add<EngineEvents>();
}

void EngineEvents::Reset() {
    onUpdate.Clear();
    onPause.Clear();
    onFocus.Clear();
}

}  // namespace Corvale
