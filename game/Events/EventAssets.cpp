#include "game/Events/EventAssets.h"

#include <algorithm>

REGISTER(GameEvent)

namespace Quarlo::Core {

void AbstractGameEvent::AddListener(IGameEventListener* listener) {
    if (std::find(m_EventListeners.begin(), m_EventListeners.end(), listener) == m_EventListeners.end()) m_EventListeners.push_back(listener);
}

void AbstractGameEvent::Raise() {
    for (size_t i = m_EventListeners.size(); i-- > 0;)
        if (i < m_EventListeners.size()) m_EventListeners[i]->OnEventRaised();  // it may take itself away
    Reset();
}

}  // namespace Quarlo::Core

void GameEvent::Trigger(Ref<Object> payload) {
    data = payload;
    Raise();
}
