#include "game/Views/CopyScale.h"

#include "game/Common/Utils.h"

REGISTER(CopyScale)

void CopyScale::OnFrame() {
    if (dontCopy) return;
    if (!source || !target) return MyDebug::LogError("CopyScale properties is null", this);
    // Something scaled to nothing keeps its own size: no factor leads out of there.
    const Vec3 now = glm::max(target->Scale(), Vec3(1e-5f));
    target->SetLocalScale(useLossy ? source->Scale() / now * target->LocalScale() : source->LocalScale());
}
