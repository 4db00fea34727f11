#include "game/Events/EventAssets.h"

REGISTER(GameEvent)

namespace Quarlo::Core {

void AbstractGameEvent::AddListener(IGameEventListener* listener) { AddOnce(m_EventListeners, listener); }

void AbstractGameEvent::Raise() {
    for (size_t i = m_EventListeners.size(); i-- > 0;)
        // A listener may remove itself or others during the call.
        if (i < m_EventListeners.size()) m_EventListeners[i]->OnEventRaised();
    Reset();
}

}  // namespace Quarlo::Core

void GameEvent::Trigger(Ref<Object> payload) {
    data = payload;
    Raise();
}
