#pragma once
// The states of an animator in layers, the transitions between them, and the parameters on which the transitions
// depend.

#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

enum class AnimatorParameterKind { Float, Int, Bool, Trigger };
DESCRIBE_ENUM(AnimatorParameterKind, Float, Int, Bool, Trigger)

enum class AnimatorTest { Is, Not, Above, Below };
DESCRIBE_ENUM(AnimatorTest, Is, Not, Above, Below)

class AnimatorGraph final : public Asset {
public:
    struct Parameter {
        std::string name;
        AnimatorParameterKind kind = AnimatorParameterKind::Float;
        float value = 0;
        FIELDS(name, kind, value)
    };
    struct BlendClip {
        float at = 0;  // value of the blend parameter where this clip plays alone
        Ref<AnimationClip> clip;
        FIELDS(at, clip)
    };
    struct State {
        std::string name;
        Ref<AnimationClip> clip;
        std::string slot;   // the name by which Animator::SetSlot() replaces the clip
        std::string blend;  // the parameter that decides how `clips` are mixed
        std::vector<BlendClip> clips;
        float speed = 1;
        std::string speedParameter;  // multiplies the speed
        FIELDS(name, clip, slot, blend, clips, speed, speedParameter)
    };
    struct Condition {
        std::string parameter;
        AnimatorTest test = AnimatorTest::Is;
        float value = 1;
        FIELDS(parameter, test, value)
    };
    struct Transition {
        std::string from;  // empty: from any other state
        std::string to;
        std::vector<Condition> when;  // all must hold
        float after = -1;             // the state must have run for this share of its clip (1: to the end)
        float fade = 0.18f;           // seconds
        FIELDS(from, to, when, after, fade)
    };
    struct Layer {
        std::string name;
        float weight = 1;
        std::vector<State> states;  // the animator starts with the first one
        std::vector<Transition> transitions;
        FIELDS(name, weight, states, transitions)
    };

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;
    FIELDS(parameters, layers)
    void Check(ContentCheck& check) const override;
};

}  // namespace engine
