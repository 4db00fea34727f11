#include "game/Hud/MouseHint.h"

#include "engine/input/Input.h"
#include "game/Saving/Saved.h"
#include "game/Views/UIManager.h"

REGISTER(MouseHint)

bool MouseHint::IsWanted() {
    static const Saved<int> isRead("MouseHintRead");
    if (secondsLeft < 0) secondsLeft = isRead.Get() == 1 ? 0 : seconds;
    if (secondsLeft == 0 || !buttons || !buttons->Active() || UIManager::CoversWorld()) return false;
    const bool wasShown = secondsLeft < seconds;
    if (Input::IsMouseCaptured())
        secondsLeft = std::max(secondsLeft - Time::RealDelta(), 0.0f);
    else if (wasShown)
        secondsLeft = 0;  // the player has released the mouse and needs the hint no more
    if (secondsLeft == 0) isRead.Set(1);
    return secondsLeft > 0 && secondsLeft < seconds;
}
