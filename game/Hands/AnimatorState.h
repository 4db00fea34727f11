#pragma once
// What an animator beside them does, for others to follow: one of its states, and the events of its clips.

#include "engine/Prelude.h"
#include "engine/animation/Animator.h"

/// Follows one state of the animator.
class AnimatorState final : public Component {
public:
    bool running = false;
    /// Share of the clip that has been played, from 0 to 1 in each round; in the last frame and now.
    float prevNormalizedPosition = 0, normalizedPosition = 0;
    AnimatorStateInfo stateInfo;

    Event<Ref<AnimatorState>> onEnter, onExit;

    void OnCreated() override;

    std::string state;  // its name in the animator's graph
    FIELDS(state)

private:
    void Enter(const AnimatorStateInfo& info);
    void Run(const AnimatorStateInfo& info);
    void Leave(const AnimatorStateInfo& info);
};

/// Passes every event of the animator's clips on to what the scene names. No scene has one: hands and pets
/// listen themselves.
class AnimationEventListener final : public Component {
public:
    SceneEvent<const std::string&> onAnimationEvent;
    FIELDS(onAnimationEvent)

    void OnCreated() override;

private:
    void HearEvent(const std::string& event) { onAnimationEvent(event); }
};
