#pragma once
#include "engine/Prelude.h"
#include "engine/physics/CharacterBody.h"

/// Puts whoever fell out of the world back to where it last stood, onto the nearest ground from which ways lead on.
/// A body that others lead, its collider switched off, is left alone.
class ReturnToGround final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

    std::string agentName = "Player";  // whose ways
    FIELDS(agentName)

private:
    void StandAgain();

    Ref<CharacterBody> body;
    Vec3 lastStood{0};
    static constexpr float FALLEN = -5, AROUND = 3;  // metres: far below every pool; how far the ways may be
};
