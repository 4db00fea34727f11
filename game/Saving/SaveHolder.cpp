#include "game/Saving/SaveHolder.h"

#include "game/Saving/PrefsSaveService.h"

namespace Game::SaveServiceSystem {

REGISTER(Game::SaveServiceSystem::SaveHolder)

void SaveHolder::Init() {
    GetEntity().KeepOnLoad();
    saveService = std::make_shared<PrefsSaveService>();
    saveService->Load();
}

}  // namespace Game::SaveServiceSystem
