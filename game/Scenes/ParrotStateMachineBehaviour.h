#pragma once
#include "engine/Prelude.h"
#include "engine/animation/Animator.h"

/// Lets an animator choose its next state at random: whenever a state ends, a new random number is written into a
/// parameter that its graph reads.
class ParrotStateMachineBehaviour final : public Component {
public:
    void OnCreated() override {
        if (const Ref<Animator> animator = Get<Animator>())
            animator->onStateExit.Add(this, &ParrotStateMachineBehaviour::Choose);
    }

    std::string parameterName = "AnimationIndex";
    int animationsCount = 3;  // the number is below it
    FIELDS(parameterName, animationsCount)

private:
    void Choose(const AnimatorStateInfo&) { Get<Animator>()->SetInt(parameterName, Random::Range(0, animationsCount)); }
};
