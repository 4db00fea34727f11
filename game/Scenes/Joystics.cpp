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

    // Keys, mouse and game pad do not need the sticks, so they must be locked by the game's actions.
    if (const Ref<GameActionsManager> actions = GameActionsManager::Instance())
        GameAction::Forbid({actions->playerMovement, actions->playerRotation}, this, value);

    // A window needs a free pointer, so the mouse is released and captured again afterwards.
    if (value) wasMouseCaptured = Input::IsMouseCaptured();
    if (wasMouseCaptured) Input::CaptureMouse(!value);
}

/// Notices whether the player walks by dragging the stick on the screen with the mouse. Such a player needs the free
/// pointer, so a click that misses a thing must not capture it. The stick for looking does not tell: who walks with
/// keys drags it, too, while the mouse is free.
void Joystics::NoticeHowThePlayerWalks() {
    using Body = FirstPersonController;
    if (movement && movement->IsPressed()) walksWithStick = true;
    if (Input::IsMouseCaptured() || Input::Axis(Body::horizontalAxisName) != 0 ||
        Input::Axis(Body::verticalAxisName) != 0)
        walksWithStick = false;
}

/// Captures the mouse after a click into the view that has hit nothing. Done late in the frame, when AutoTargeting has
/// handled clicks on things. While the player cannot walk, as in the first lesson, every click captures the mouse,
/// because looking round is all that can be done.
void Joystics::OnLateFrame() {
    NoticeHowThePlayerWalks();
    if (Input::Pressed("Point")) isViewPressed = !Utils::IsBlockedByUI();
    if (!Input::Released("Point") || !std::exchange(isViewPressed, false)) return;
    const bool needsPointer = walksWithStick && GameActionsManager::Allowed(&GameActionsManager::playerMovement);
    if (AutoTargeting::HasTapped() || needsPointer) return;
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
