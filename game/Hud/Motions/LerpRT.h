#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Element.h"

/// Puts elements on the way from one mark to another: a truck on its road.
class LerpRT final : public Component {
public:
    float lerp = 0;              // 0 at the start, 1 at the target; may go beyond
    SceneEvent<float> onUpdate;  // it has changed

    void OnEnabled() override { Blend(); }
    void OnFrame() override { Blend(); }

    // Set in the scene.
    Ref<Element> rt;
    std::vector<Ref<Element>> rts;  // more that go with it
    Ref<Element> startPos, targetPos;
    bool dontLerp = false;
    FIELDS(lerp, rt, rts, startPos, targetPos, dontLerp, onUpdate)

private:
    void Blend();
    float prevLerp = 0;
};
