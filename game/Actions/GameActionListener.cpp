#include "game/Actions/GameActionListener.h"

namespace Quarlo::Core {

REGISTER(Quarlo::Core::GameActionListener)

void GameActionListener::OnEnabled() {
    if (!action) return;
    action->action.Add(this, &GameActionListener::Happened);
    action->onForbid.Add(this, &GameActionListener::Forbidden);
    action->onAllow.Add(this, &GameActionListener::Allowed);
}

void GameActionListener::OnDisabled() {
    if (!action) return;
    action->action.RemoveAll(this, &GameActionListener::Happened);
    action->onForbid.RemoveAll(this, &GameActionListener::Forbidden);
    action->onAllow.RemoveAll(this, &GameActionListener::Allowed);
}

}  // namespace Quarlo::Core
