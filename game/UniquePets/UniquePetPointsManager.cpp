#include "game/UniquePets/UniquePetPointsManager.h"

#include "game/Common/Utils.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Scenes/GameController.h"
#include "game/UniquePets/IapUniquePet.h"

REGISTER(UniquePetPointsManager)

Routine UniquePetPointsManager::InitializeAsync() {
    if (activeUniqPets) {
        for (const Ref<UniquePetPoint>& point : points) point->Initialize();
        SpawnPets();
        for (const Ref<UniquePetOfferPoint>& offer : offers) offer->Initialize();
        for (const Ref<RandomPetPoint>& group : randomPoints) group->Initialize();
        RefreshEnableState();
        RandomizeRandomPoints();

        const std::shared_ptr<Progression> progression = GameController::Instance()->Progression();
        progression->OnScoreAdded.Add(this, &UniquePetPointsManager::RefreshEnableState);
        progression->OnNextLevelReached.Add(this, &UniquePetPointsManager::RandomizeRandomPoints);
        Events<GameEvents>::AddListener(GameEvents::OnPetSpawned, this, &UniquePetPointsManager::NewPetSpawnedHandler);
    }
    isInitialized = true;
    co_return;
}

void UniquePetPointsManager::OnDestroyed() {
    if (!activeUniqPets || Application::Quitting()) return;
    Events<GameEvents>::RemoveListener(GameEvents::OnPetSpawned, this, &UniquePetPointsManager::NewPetSpawnedHandler);
    const Ref<GameController> game = GameController::Instance();
    const std::shared_ptr<Progression> progression = game ? game->Progression() : nullptr;
    if (!progression) return;
    progression->OnScoreAdded.RemoveAll(this, &UniquePetPointsManager::RefreshEnableState);
    progression->OnNextLevelReached.RemoveAll(this, &UniquePetPointsManager::RandomizeRandomPoints);
}

void UniquePetPointsManager::SpawnPets() {
    for (size_t i = 0; i < std::min(points.size(), pets.size()); ++i) {
        if (!pets[i]) {
            MyDebug::LogError("Pet config is null. Skip", this);
            continue;
        }
        const Ref<IapUniquePet> product = IapUniquePet::Find(pets[i]->iapName);
        if (product && !product->IsClaimed()) points[i]->Spawn(pets[i]);
    }
}

void UniquePetPointsManager::RefreshEnableState() {
    const int score = GameController::Instance()->Progression()->Score();
    for (const Ref<RandomPetPoint>& group : randomPoints) group->SetEnabled(score >= scoreForEnablePoints);
    for (const Ref<UniquePetOfferPoint>& offer : offers) offer->SetEnabled(score >= scoreForEnableOffers);
}

void UniquePetPointsManager::RandomizeRandomPoints() {
    for (const Ref<RandomPetPoint>& group : randomPoints) group->Randomize();
}

void UniquePetPointsManager::NewPetSpawnedHandler(Ref<Pet> newPet) {
    if (!newPet) return;
    for (const Ref<UniquePetPoint>& point : points) {
        if (point->GetCurrentSkinId() != newPet->SkinID()) continue;
        // The new pet appears exactly where the model sat, so that the player sees it get up.
        if (const Entity& place = point->GetEntity(); place.Active())
            newPet->GetEntity().SetPlace(place.Position(), place.Rotation());
        point->BoughtHandler();
    }
    const bool allHaveMovedIn = std::all_of(points.begin(), points.end(), [](const Ref<UniquePetPoint>& point) {
        return point->GetCurrentSkinId().empty();
    });
    if (allHaveMovedIn)
        for (const Ref<UniquePetOfferPoint>& offer : offers) offer->BoughtHandler();
    RefreshEnableState();
}
