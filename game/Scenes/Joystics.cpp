#include "game/Scenes/Joystics.h"

#include <utility>

#include "engine/input/Input.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Common/Utils.h"
#include "game/Player/AutoTargeting.h"
#include "game/Player/FirstPersonController.h"

REGISTER(Joystics)

void Joystics::SetLock(bool value) {
    for (const Ref<Thumbstick>& stick : {movement, look})
        if (stick) stick->isTouchTarget = !value;
    if (value == isLocked) return;
    isLocked = value;

    // Keys, mouse and pad reach the player past the sticks.
    if (const Ref<GameActionsManager> actions = GameActionsManager::Instance())
        GameAction::Forbid({actions->playerMovement, actions->playerRotation}, this, value);

    // A window wants a pointer.
    if (value) wasMouseCaptured = Input::IsMouseCaptured();
    if (wasMouseCaptured) Input::CaptureMouse(!value);
}

/// Who drags the sticks in the picture needs the mouse for them, and taps past a thing now and then.
void Joystics::NoticeHowThePlayerSteers() {
    using Body = FirstPersonController;
    if ((movement && movement->IsPressed()) || (look && look->IsPressed())) steersWithSticks = true;
    if (Input::IsMouseCaptured() || Input::Axis(Body::horizontalAxisName) != 0 ||
        Input::Axis(Body::verticalAxisName) != 0)
        steersWithSticks = false;
}

/// By now a thing of the world has taken the tap that was meant for it. Whoever cannot walk to it yet, as in the
/// first lesson, only wants to look round.
void Joystics::OnLateFrame() {
    NoticeHowThePlayerSteers();
    if (Input::Pressed("Point")) isViewPressed = !Utils::IsBlockedByUI();
    if (!Input::Released("Point") || !std::exchange(isViewPressed, false)) return;
    const bool hasTapped = AutoTargeting::HasTapped();
    const bool keepsMouse =
        hasTapped || std::exchange(steersWithSticks, false);  // who misses twice wants to look round
    if (keepsMouse && GameActionsManager::Allowed(&GameActionsManager::playerMovement)) return;
    if (GameActionsManager::Allowed(&GameActionsManager::playerRotation)) Input::CaptureMouse(true);
}

void Joystics::SetSoftLock(bool value) {
    SoftLock(movement, value, &Joystics::MovementLifted);
    SoftLock(look, value, &Joystics::LookLifted);
    for (const Ref<Canvas>& one : canvas)
        if (one) one->order = value ? 2 : 1;
}

void Joystics::SoftLock(const Ref<Thumbstick>& stick, bool value, void (Joystics::*onLifted)()) {
    if (!stick) return;
    stick->onPointerUp.RemoveAll(this, onLifted);
    if (value && stick->IsPressed())
        stick->onPointerUp.Add(this, onLifted);
    else
        stick->isTouchTarget = !value;
}

void Joystics::LockLifted(const Ref<Thumbstick>& stick, void (Joystics::*onLifted)()) {
    stick->onPointerUp.RemoveAll(this, onLifted);
    stick->isTouchTarget = false;
}
