#pragma once
// Components that stand beside an Animator on the same entity and report what it does: the progress of one state, and
// the events of its clips.

#include "engine/Prelude.h"
#include "engine/animation/Animator.h"

/// Follows one state of the animator.
class AnimatorState final : public Component {
public:
    bool running = false;
    /// How much of the clip has been played, from 0 to 1 in each repetition: in the last frame, and now.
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

/// Passes every event of the animator's clips on to a method that the scene names. No scene has one yet: hands and pets
/// listen to their animators in code.
class AnimationEventListener final : public Component {
public:
    SceneEvent<const std::string&> onAnimationEvent;
    FIELDS(onAnimationEvent)

    void OnCreated() override;

private:
    void HearEvent(const std::string& event) { onAnimationEvent(event); }
};
