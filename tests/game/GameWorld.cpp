/*
 * Empties the static state that outlives a single test, then starts the services that a GameWorld
 * offers.
 */
#include "tests/game/GameWorld.h"

#include "engine/platform/Preferences.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "general/ObjectPool.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

// Runs while the argument for the PlayWorld base is worked out, so before the scene is built.
// Listeners that the scene adds are therefore not cleared again.
void GameWorld::FreshSave() {
    Preferences::Open("");
    Preferences::DeleteAll();
    SaveHolder::SetSaveService(std::make_shared<Game::SaveServiceSystem::PrefsSaveService>());
    Events<GameEvents>::Clear();
    Events<WishEvents>::Clear();
}

void GameWorld::StartServices() {
    Corvale::Master::Ads::Initialize({});
    Corvale::Master::Analytics::Initialize({});
    Module::General::SelfInstancingService::CreateSelfInstance<Module::General::ObjectPool>()->Initialize();
}
