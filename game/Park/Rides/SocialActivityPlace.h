#pragma once
#include "game/Effects/EffectsManager.h"
#include "game/Park/Ravidoduz.h"

namespace Hearthlings::SocialActivity {

/// One seat of a ride.
class SocialActivityPlace final : public Component {
public:
    /// Gives the seat to a character, with a puff of smoke. Null: the seat is free again.
    void SettedRavidoduz(Ref<Ravidoduz> who);
    bool IsPlaceTaken() const { return bool(ravidoduz); }
    bool IsEqualTo(const Ref<Ravidoduz>& who) const { return ravidoduz && ravidoduz == who; }

    // Set in the scene.
    Ref<Entity> interactPlace;  // where the character sits, and moves along; when empty: the entity of this component
    EffectsSystem::EffectType appearEffectType = EffectsSystem::EffectType::BoxOpen;
    FIELDS(interactPlace, appearEffectType)

private:
    Ref<Ravidoduz> ravidoduz;
    Ref<ParticleEffect> particleSystem;
};

}  // namespace Hearthlings::SocialActivity
