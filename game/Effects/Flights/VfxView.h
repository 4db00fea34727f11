#pragma once
#include "engine/Prelude.h"
#include "engine/render/ParticleEffect.h"

namespace Lumenfold::EffectsSystem {

enum class EffectType {
    None = 0,
    CombineCrash = 1,
    WaterDrop = 2,
    TalcCloud = 3,
    BathSplash = 4,
    Cloud = 5,
    ExplosionMixer = 101,
    SoapExplosion = 200
};
DESCRIBE_ENUM(EffectType, None, CombineCrash, WaterDrop, TalcCloud, BathSplash, Cloud, ExplosionMixer, SoapExplosion)

/// Names one flight, batch or effect; never used twice in a run.
using EffectId = uint64_t;

/// One effect in the world.
class VfxView final : public Component {
public:
    void Stop();

    EffectId Id = 0;
    Event<Ref<VfxView>> OnSelfDestructed;

    void OnCreated() override;
    void OnDestroyed() override;

    // Set in the template.
    std::vector<Ref<ParticleEffect>> particles;
    float LifeTime = 0;  // seconds; 0: until it is destroyed
    FIELDS(particles, LifeTime)
};

}  // namespace Lumenfold::EffectsSystem
