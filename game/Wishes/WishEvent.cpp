#include "game/Wishes/WishEvent.h"

#include "game/Wishes/WishBehaviour.h"

REGISTER(WishEvent)

void WishEvent::Trigger(Ref<WishBehaviour> payload) {
    wish = payload;
    Raise();
}

void WishEvent::Reset() { wish = nullptr; }
