#include "game/Common/Steering.h"

#include "engine/input/Input.h"
#include "engine/ui/Thumbstick.h"
#include "game/Common/SceneObject.h"

bool IsSteering() {
    for (const char* stick : {"Movement", "Look"}) {
        const Ref<Thumbstick> onScreen = SceneObject::Find<Thumbstick>(stick);
        if (glm::length(onScreen ? onScreen->Direction() : Input::Stick(stick)) > 1e-3f) return true;
    }
    return Input::Axis("Horizontal") != 0 || Input::Axis("Vertical") != 0;
}
