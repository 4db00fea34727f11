#pragma once
#include "game/Actions/GameAction.h"

namespace Quarlo::Core {

/// Lets a scene react when an action happens, is forbidden or allowed again. The events pass the action.
class GameActionListener final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<GameAction> action;
    SceneEvent<Ref<GameAction>> onAction, onForbid, onAllow;
    FIELDS(action, onAction, onForbid, onAllow)
    void Check(ContentCheck& check) const override { check.Needs(action, "action"); }

private:
    void Happened() { onAction.Raise(action); }
    void Forbidden() { onForbid.Raise(action); }
    void Allowed() { onAllow.Raise(action); }
};

}  // namespace Quarlo::Core
