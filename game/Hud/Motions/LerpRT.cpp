#include "game/Hud/Motions/LerpRT.h"

REGISTER(LerpRT)

void LerpRT::Blend() {
    if (dontLerp) return;
    if (lerp != prevLerp) {
        prevLerp = lerp;
        onUpdate.Raise(lerp);
    }
    if (!rt || !startPos || !targetPos) return Log::Error(this, "LerpRT property is null");
    const Vec3 place =
        engine::Blend(startPos->GetEntity().Position(), targetPos->GetEntity().Position(), Clamp01(lerp));
    const auto put = [&](const Ref<Element>& element) {
        if (element && element->GetEntity().Position() != place) element->GetEntity().SetPosition(place);
    };
    put(rt);
    for (const Ref<Element>& element : rts) put(element);
}
