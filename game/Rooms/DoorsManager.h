#pragma once
#include "game/Doors/LockableObject.h"

/// Tells a player who tries a locked door why it stays shut.
class DoorsManager final : public Component {
public:
    void OnStart() override;
    void OnDisabled() override;

private:
    void OnDisabledDoorTry(Ref<LockableObject> door);
};
