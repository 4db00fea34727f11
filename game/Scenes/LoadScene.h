#pragma once
#include "engine/Prelude.h"

/// Brings up another scene beside its own, without the loading panel.
class LoadScene final : public Component {
public:
    void OnStart() override { Scenes::Load(sceneInd, false); }

    int sceneInd = -1;  // in the build list
    FIELDS(sceneInd)
};
