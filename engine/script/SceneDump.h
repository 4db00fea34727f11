#pragma once
#include "engine/core/Node.h"

namespace engine {

/// Everything in the loaded scenes: entities with active flag and place, components with their described fields.
Node DumpScenes();

}  // namespace engine
