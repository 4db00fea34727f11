#include "game/Scenes/ParrotStateMachineBehaviour.h"

#include "game/Scenes/TriggerEventsReceiver.h"

REGISTER(ParrotStateMachineBehaviour)
REGISTER(TriggerEventsReceiver)
