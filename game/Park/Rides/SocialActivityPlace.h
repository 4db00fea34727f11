#pragma once
#include "game/Effects/EffectsManager.h"
#include "game/Park/Ravidoduz.h"

namespace Hearthlings::SocialActivity {

/// One seat of a ride.
class SocialActivityPlace final : public Component {
public:
    /// Somebody takes the seat, with a puff; none: it is free again.
    void SettedRavidoduz(Ref<Ravidoduz> who);
    bool IsPlaceTaken() const { return bool(ravidoduz); }
    bool IsEqualTo(const Ref<Ravidoduz>& who) const { return ravidoduz && ravidoduz == who; }

    // Set in the scene.
    Ref<Entity> interactPlace;  // whoever sits there moves with it; itself when empty
    EffectsSystem::EffectType appearEffectType = EffectsSystem::EffectType::BoxOpen;
    FIELDS(interactPlace, appearEffectType)

private:
    Ref<Ravidoduz> ravidoduz;
    Ref<ParticleEffect> particleSystem;
};

}  // namespace Hearthlings::SocialActivity
