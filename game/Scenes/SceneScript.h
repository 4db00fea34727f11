#pragma once
#include "engine/Prelude.h"

/// What a scene does to the rest of the game when it comes up, and every frame while it is there.
class SceneScript : public Component {
public:
    virtual void Setup() {}
    virtual void Tick() {}

    void OnStart() override { Setup(); }
    void OnFrame() override { Tick(); }
};
