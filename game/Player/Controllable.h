#pragma once
#include "engine/Prelude.h"

/// A body that is steered by named axes and states: by sticks, by keys, or by a creature's own mind.
class Controllable : public Component {
public:
    virtual void SetAxis(const std::string& axis, float value) = 0;
    virtual void SetState(const std::string& name, bool state) = 0;
};
