/*
 * Registers the trigger component; its behaviour is inline in the header.
 */
#include "game/Player/PlayerTrigger.h"

REGISTER(PlayerTrigger)
