#include "game/Items/InterfaceApplyItem.h"

#include "game/Hands/HandsAnimationSettings.h"

REGISTER(InterfaceApplyItem, Interactable)

Ref<HandsAnimationSettings> InterfaceApplyItem::ApplyAnimation() { return nullptr; }
