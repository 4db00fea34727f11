/*
 * Turns the target about UP as the player drags sideways: at 0.5 degrees per unit, 100 units give
 * 50 degrees.
 */
#include "engine/ui/TurnByDrag.h"

#include "engine/ui/Interface.h"

namespace engine {

void TurnByDrag::OnDrag(PointerEvent& event) {
    if (!target) return;
    const float degrees = event.delta.x / Interface::Unit() * degreesPerUnit;
    target->SetLocalRotation(target->LocalRotation() * FromAxis(UP, -degrees));
}

REGISTER(TurnByDrag)

}  // namespace engine
