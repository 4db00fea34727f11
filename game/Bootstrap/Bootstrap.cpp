#include "game/Bootstrap/Bootstrap.h"

#include "game/Pets/PetsManager.h"

REGISTER(Game::Scripts::Bootstrap::BootstrapManagers)
REGISTER(Game::Scripts::Bootstrap::BootstrapHouse)

namespace Game::Scripts::Bootstrap {

Routine Bootstrap::Initialize(Ref<Component> component) {
    if (!component) {
        Log::Error(this, "Bootstrap component is null. Skip");
        co_return;
    }
    IBootstrapService* service = As<IBootstrapService>(component.Get());
    if (!service) {
        Log::Error(component.Get(), component->Name() + " has not IBootstrapService. Skip");
        co_return;
    }
    AWAIT(service->InitializeAsync());
}

Routine BootstrapManagers::InitializeAllServices() {
    const Ref<Component> inOrder[] = {
        timeManager, subscribeReminder, gameStateManager, gameController, currencyManager, walletsManager, pushTimeSaver,
        wishTutorialController, wishesManager, firstWishesPreparer, deliveryManager, petsManager, soundManager, uniquePetsAudio, affectionManager,
        petHitDetector, giveAwayCatController, localizationService, boostersManager, wardrobeManager, petsArchive, effectsManager,
        cameraManager, dailyRewardsManager, notificationsManager, deeplinksManager, vavezeviEndlessSubscriber, noAdsAdRewardSystem,
        // These wait for the timers of the advert breaks.
        noAdsWindowsManager, rateController, interstitialAds, inactivityAdsWarning};
    for (const Ref<Component>& service : inOrder) AWAIT(Initialize(service));
}

Routine BootstrapHouse::InitializeAllServices() {
    AWAIT(Initialize(houseScene));
    while (!PetsManager::Instance()->IsAllPetsLoaded()) AWAIT(NextFrame());
    if (uniquePetPoints) AWAIT(Initialize(uniquePetPoints));
    if (birthOfPetStateMachine && birthOfPetStateMachine->GetEntity().ActiveSelf()) AWAIT(Initialize(birthOfPetStateMachine));
}

}  // namespace Game::Scripts::Bootstrap
