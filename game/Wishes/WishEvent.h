#pragma once
#include "game/Events/EventAssets.h"

class WishBehaviour;

/// An event about a pet's wish that designers could wire up. No asset of this type exists yet: the game itself uses
/// `Events<WishEvents>`.
class WishEvent final : public Quarlo::Core::AbstractGameEvent {
public:
    void Trigger(Ref<WishBehaviour> payload);

    Ref<WishBehaviour> wish;
    std::string eventName;  // for designers
    FIELDS(eventName)

protected:
    void Reset() override;
};
