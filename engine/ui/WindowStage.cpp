#include "engine/ui/WindowStage.h"

namespace engine {

REGISTER(WindowStage)

}  // namespace engine
