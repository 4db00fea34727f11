#pragma once
#include "engine/Prelude.h"
#include "engine/render/ParticleEffect.h"
#include "engine/tween/Tween.h"

/// Swims from place to place, round and round.
class FishController final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { movementSequence.Stop(); }

    Ref<ParticleEffect> appearParticle;
    std::vector<Ref<Entity>> movePoints;
    float moveDuration = 1, rotateDuration = 0.3f;  // seconds, of a leg and of its turn
    FIELDS(appearParticle, movePoints, moveDuration, rotateDuration)

private:
    void Swim();
    size_t moveIndex = 1;
    Tween movementSequence;
};
