#include "game/Interactions/InteractableButton.h"

REGISTER(InteractableButton, InterfaceApplyItem)
