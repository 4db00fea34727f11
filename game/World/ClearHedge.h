#pragma once
#include "engine/Prelude.h"

/// Beside a model of a hedge: makes it see-through while it stands between the camera and whom that follows.
class ClearHedge final : public Component {
public:
    void OnLateFrame() override;

private:
    float clearness = 0;
};
