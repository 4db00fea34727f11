#pragma once
#include "engine/Prelude.h"
#include "game/Common/IBootstrapService.h"
#include "game/Pets/Pet.h"
#include "game/UniquePets/UniquePetOffer.h"
#include "game/UniquePets/UniquePetPoint.h"

/// Sets up the hidden places each time the house is loaded, and activates them when the player has enough hearts.
class UniquePetPointsManager final : public Component, public IBootstrapService {
public:
    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::vector<Ref<UniquePetPoint>> points;
    std::vector<Ref<UniquePetConfig>> pets;  // the cat for each entry of `points`, in the same order
    std::vector<Ref<UniquePetOfferPoint>> offers;
    std::vector<Ref<RandomPetPoint>> randomPoints;
    int scoreForEnablePoints = 7, scoreForEnableOffers = 114;  // hearts
    bool activeUniqPets = false;
    FIELDS(points, pets, offers, randomPoints, scoreForEnablePoints, scoreForEnableOffers, activeUniqPets)

private:
    void SpawnPets();
    void RefreshEnableState();
    void RandomizeRandomPoints();
    void NewPetSpawnedHandler(Ref<Pet> newPet);
    bool isInitialized = false;
};
