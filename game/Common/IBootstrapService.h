#pragma once
#include "engine/routine/Routine.h"

namespace Game::Scripts::Bootstrap {

/// A manager that sets itself up when the start-up sequence reaches it, so that it can rely on all
/// those before it.
class IBootstrapService {
public:
    virtual ~IBootstrapService() = default;
    virtual bool IsInitialized() const = 0;
    virtual engine::Routine InitializeAsync() = 0;
};

}  // namespace Game::Scripts::Bootstrap

using Game::Scripts::Bootstrap::IBootstrapService;
