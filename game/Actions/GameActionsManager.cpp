#include "game/Actions/GameActionsManager.h"

REGISTER(GameActionsManager)
