#include "game/Actions/GameActionsManager.h"

#include "game/Actions/Allower.h"

REGISTER(GameActionsManager)
REGISTER(Allower)
