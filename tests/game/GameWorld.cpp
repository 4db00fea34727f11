#include "tests/game/GameWorld.h"

#include "engine/platform/Preferences.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"

void GameWorld::FreshSave() {
    Preferences::Open("");
    Preferences::DeleteAll();
    SaveHolder::SetSaveService(std::make_shared<Game::SaveServiceSystem::PrefsSaveService>());
    Events<GameEvents>::Clear();
    Events<WishEvents>::Clear();
}
