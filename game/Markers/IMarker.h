#pragma once
#include "game/Markers/WorldToCanvas.h"

namespace Game::Scripts::Driftmoor {

/// A sign on the screen that follows a thing in the world.
class IMarker {
public:
    virtual ~IMarker() = default;
    /// The component that moves the marker along with its thing.
    virtual Ref<WorldToCanvas> GetWorldToCanvas() = 0;
};

}  // namespace Game::Scripts::Driftmoor

using Game::Scripts::Driftmoor::IMarker;
