#pragma once
#include "engine/Prelude.h"

/// Keeps one thing as large as another, every frame while it is wanted.
class CopyScale final : public Component {
public:
    void OnFrame() override;

    // Set in the scene.
    Ref<Entity> source, target;
    bool dontCopy = true;
    bool useLossy = false;  // the size in the world, whatever their parents' sizes are
    FIELDS(source, target, dontCopy, useLossy)
};
