#include "game/Saving/SaveHolder.h"

#include "game/Saving/PrefsSaveService.h"

namespace Game::SaveServiceSystem {

REGISTER(Game::SaveServiceSystem::SaveHolder)

void SaveHolder::Init() {
    GetEntity().KeepOnLoad();
    saveService = std::make_shared<PrefsSaveService>();
    saveService->Load();
}

void SaveHolder::OnFrame() {
    constexpr double SECONDS_BETWEEN_SAVES = 2;
    if (Time::RealNow() - savedAt < SECONDS_BETWEEN_SAVES) return;
    savedAt = Time::RealNow();
    if (saveService) saveService->Save();
}

}  // namespace Game::SaveServiceSystem
