#pragma once
#include "game/Actions/GameActionsManager.h"

/// Always allows. Add it to an action whose default is "forbidden": the default no longer counts, so the action is
/// allowed unless others forbid it.
class Allower final : public Component, public IForbidder {
public:
    bool IsAllowed(Ref<Object>) override { return true; }

    static void Join(const Ref<GameAction>& action) {
        Entity& home = GameActionsManager::Instance()->GetEntity();
        Ref<Allower> allower = home.Get<Allower>();
        if (!allower) allower = home.Add<Allower>();
        if (action) action->AddForbidder(Ref<Object>(allower));
    }
    static void Leave(const Ref<GameAction>& action) {
        const Ref<Allower> allower = GameActionsManager::Instance()->Get<Allower>();
        if (action && allower) action->RemoveForbidder(Ref<Object>(allower));
    }
};
