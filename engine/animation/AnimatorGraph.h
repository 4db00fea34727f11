#pragma once
// What an animator can do: layers of states, what leads from one to the other, and the parameters
// that decide.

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
        std::string slot;   // its clip can be replaced at run time under this name
        std::string blend;  // parameter that mixes `clips`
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
        float after = -1;             // not before this part of the state has run (1 = its end)
        float fade = 0.18f;           // seconds
        FIELDS(from, to, when, after, fade)
    };
    struct Layer {
        std::string name;
        float weight = 1;
        std::vector<State> states;  // the first is where it begins
        std::vector<Transition> transitions;
        FIELDS(name, weight, states, transitions)
    };

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;
    FIELDS(parameters, layers)
    void Check(ContentCheck& check) const override;
};

}  // namespace engine
