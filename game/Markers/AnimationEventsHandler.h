#pragma once
#include "engine/Prelude.h"

namespace Game::Scripts {

/// Lets code react to a certain moment of an animation. Clips and tweens call `OnAnimationEvent`, which raises an
/// event.
class AnimationEventsHandler final : public Component {
public:
    void OnAnimationEvent() { OnAnimationEventHandeled.Raise(); }
    METHODS(OnAnimationEvent)

    Event<> OnAnimationEventHandeled;
};

}  // namespace Game::Scripts

using Game::Scripts::AnimationEventsHandler;
