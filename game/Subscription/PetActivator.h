#pragma once
#include <map>

#include "engine/render/ParticleEffect.h"
#include "game/Pets/PetsManager.h"

/// Brings pets into the house that are not in `PetsManager`'s saved list: bought pets, that of the club, and the
/// kitten. It remembers them until the game quits and brings them each time the house is loaded. The products must ask
/// for them again at every start.
class PetActivator final : public Component {
public:
    /// Brings the pet at once, or together with the house's other pets if these are not loaded yet. False when that pet
    /// was asked for before.
    bool TryActivate(const std::string& petId, const std::string& skinId);
    /// Removes the pet. It may be asked for again.
    void Deactivate(Ref<Pet> pet);
    void Deactivate(const std::string& petId);

    void OnCreated() override;
    void OnDestroyed() override;

    // Template of an effect around a pet that appears while the player is in the house; may be absent.
    Ref<ParticleEffect> appearance;
    FIELDS(appearance)

private:
    void BringAll();
    /// Returns the pet if it was made just now and is not on holiday, otherwise null.
    static Ref<Pet> Bring(const std::string& petId, const std::string& skinId);

    std::map<std::string, std::string> activatedCats;  // pet id -> skin
};
