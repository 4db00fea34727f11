#include "game/Views/CopyScale.h"

#include "game/Common/Utils.h"

REGISTER(CopyScale)

void CopyScale::OnFrame() {
    if (dontCopy) return;
    if (!source || !target) return MyDebug::LogError("CopyScale properties is null", this);
    // Avoids a division by zero. A target whose scale is zero stays so, because its new scale is a multiple of the old
    // one.
    const Vec3 now = glm::max(target->Scale(), Vec3(1e-5f));
    target->SetLocalScale(useLossy ? source->Scale() / now * target->LocalScale() : source->LocalScale());
}
