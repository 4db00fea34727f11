#pragma once
#include "engine/routine/Routine.h"

namespace Game::Scripts::Bootstrap {

/// A manager that is started by `Bootstrap`. All managers before it in the list are ready by then.
class IBootstrapService {
public:
    virtual ~IBootstrapService() = default;
    virtual bool IsInitialized() const = 0;
    virtual engine::Routine InitializeAsync() = 0;
};

}  // namespace Game::Scripts::Bootstrap

using Game::Scripts::Bootstrap::IBootstrapService;
