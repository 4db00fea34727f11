#pragma once
#include <map>

#include "engine/render/ParticleEffect.h"
#include "game/Pets/PetsManager.h"

/// Brings pets that are not on the player's own list: bought ones, the club's, a kitten. The list of whom to bring
/// lasts for the run, and they come anew whenever the house has its pets; whoever owns them asks again at every start.
class PetActivator final : public Component {
public:
    /// At once, or with the others as soon as the house has them. False when that pet was asked for before.
    bool TryActivate(const std::string& petId, const std::string& skinId);
    /// It leaves, and may be asked for again.
    void Deactivate(Ref<Pet> pet);
    void Deactivate(const std::string& petId);

    void OnCreated() override;
    void OnDestroyed() override;

    Ref<ParticleEffect> appearance;  // template; round whoever comes while the player is there. May be absent
    FIELDS(appearance)

private:
    void BringAll();
    /// The pet when it has come just now, and is not on holiday.
    static Ref<Pet> Bring(const std::string& petId, const std::string& skinId);

    std::map<std::string, std::string> activatedCats;  // pet id -> skin
};
