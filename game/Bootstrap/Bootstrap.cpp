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
        timeManager, subscribeReminder, gameStateManager, gameController, currencyManager, walletsManager,
        pushTimeSaver, wishTutorialController, wishesManager, firstWishesPreparer, deliveryManager, petsManager,
        soundManager, uniquePetsAudio, affectionManager, petHitDetector, giveAwayCatController, localizationService,
        boostersManager, wardrobeManager, petsArchive, effectsManager, cameraManager, dailyRewardsManager,
        notificationsManager, deeplinksManager, vavezeviEndlessSubscriber, noAdsAdRewardSystem,
        // These need the timers between adverts to be ready.
        noAdsWindowsManager, rateController, interstitialAds, inactivityAdsWarning};
    try {
        for (const Ref<Component>& service : inOrder) AWAIT(Initialize(service));
    } catch (...) {
        QuitWithoutGround();
        throw;
    }
}

/// Quits the game if one of these is missing, because the house cannot work without them. All other services are
/// optional.
void BootstrapManagers::QuitWithoutGround() const {
    for (const Ref<Component>& service :
         {gameStateManager, gameController, currencyManager, wishesManager, deliveryManager, petsManager}) {
        const IBootstrapService* ground = As<IBootstrapService>(service.Get());
        if (!ground || ground->IsInitialized()) continue;
        Log::Error(this, "The game cannot begin without its " + service->Class()->shortName +
                             ": something in content/ is damaged, see above");
        return Application::Quit(1);
    }
}

Routine BootstrapHouse::InitializeAllServices() {
    AWAIT(Initialize(houseScene));
    while (!PetsManager::Instance()->IsAllPetsLoaded()) AWAIT(NextFrame());
    if (uniquePetPoints) AWAIT(Initialize(uniquePetPoints));
    if (birthOfPetStateMachine && birthOfPetStateMachine->GetEntity().ActiveSelf())
        AWAIT(Initialize(birthOfPetStateMachine));
}

}  // namespace Game::Scripts::Bootstrap
