#pragma once
#include "engine/Prelude.h"

namespace Game::Scripts {

/// Tells code of a moment in a movement: clips and tweens call `OnAnimationEvent`.
class AnimationEventsHandler final : public Component {
public:
    void OnAnimationEvent() { OnAnimationEventHandeled.Raise(); }
    METHODS(OnAnimationEvent)

    Event<> OnAnimationEventHandeled;
};

}  // namespace Game::Scripts

using Game::Scripts::AnimationEventsHandler;
