#pragma once
#include <memory>

#include "game/Bootstrap/AbstractSingleton.h"
#include "game/Saving/ISaveService.h"

namespace Game::SaveServiceSystem {

/// Holds the game's one save service for the whole run; the boot scene calls `Init` once.
class SaveHolder final : public Utility::SingletonBehavior<SaveHolder> {
public:
    /// Null until `Init` has run.
    static const std::shared_ptr<ISaveService>& SaveService() { return saveService; }
    static void SetSaveService(std::shared_ptr<ISaveService> service) { saveService = std::move(service); }
    void Init();

private:
    static inline std::shared_ptr<ISaveService> saveService;
};

}  // namespace Game::SaveServiceSystem

using Game::SaveServiceSystem::SaveHolder;
