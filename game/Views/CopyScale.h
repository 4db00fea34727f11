#pragma once
#include "engine/Prelude.h"

/// Copies the scale of one entity to another in every frame, unless `dontCopy` is set.
class CopyScale final : public Component {
public:
    void OnFrame() override;

    // Set in the scene.
    Ref<Entity> source, target;
    bool dontCopy = true;
    bool useLossy = false;  // the size in the world, whatever their parents' sizes are
    FIELDS(source, target, dontCopy, useLossy)
};
