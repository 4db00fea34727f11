#pragma once
#include "engine/Prelude.h"
#include "engine/physics/CharacterBody.h"

/// Brings a body that fell out of the world back to the walkable ground nearest to where it last stood. While the
/// body's collider is off, another component moves the body, and this one does nothing.
class ReturnToGround final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

    std::string agentName = "Player";  // the navigation agent for which the ground must be walkable
    FIELDS(agentName)

private:
    void StandAgain();

    Ref<CharacterBody> body;
    Vec3 lastStood{0};
    // Metres: a height below every pool; how far away the ground may be.
    static constexpr float FALLEN = -5, AROUND = 3;
};
