#include "game/Economy/RealtimeService.h"

REGISTER(Corvale::Realtime::RealtimeService, Module::General::SelfInstancingService)
