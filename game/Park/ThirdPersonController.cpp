/*
 * Turns the last received axis and button values into movement of the player's body. SetAxis and
 * SetState only store values; OnFrame uses them, first in Walk and then in Turn, which in
 * Mode::Second needs the direction that Walk has just computed. The vertical part of moveDirection
 * is carried from frame to frame, while the rest is computed anew.
 */
#include "game/Park/ThirdPersonController.h"

#include "engine/input/Input.h"
#include "game/Sound/SoundManager.h"

REGISTER(ThirdPersonController)

void ThirdPersonController::OnStart() {
    characterController = Get<CharacterBody>();
    if (hideCursor) Input::CaptureMouse(true);
}

// A value holds until the next call for the same axis, so a released stick must be reported as 0.
// Unknown names are ignored.
void ThirdPersonController::SetAxis(const std::string& axis, float value) {
    if (axis == horizontalAxisName)
        horizontalAxis = value;
    else if (axis == verticalAxisName)
        verticalAxis = value;
    else if (axis == lookXAxisName)
        lookX = value;
    else if (axis == lookYAxisName)
        lookY = value;
}

void ThirdPersonController::SetState(const std::string& name, bool state) {
    if (name == jumpStateName)
        jump = state;
    else if (name == runStateName)
        isRunning = state;
}

void ThirdPersonController::OnFrame() {
    if (Time::Scale() == 0) return;
    Walk();
    if (!rotation || rotation->IsActionAllowed()) Turn();
}

// Normalized after flattening, so that a camera that looks down does not slow the walk.
static Vec3 OverGround(Vec3 direction) { return Normalized(AlongGround(direction)); }

void ThirdPersonController::Walk() {
    const Vec3 forward = OverGround(space ? space->Forward() : FORWARD),
               right = OverGround(space ? space->Right() : RIGHT);
    const float speed = !canMove() ? 0 : isRunning ? runningSpeed : walkingSpeed;
    // Kept aside because the next line overwrites all of moveDirection, and both directions are
    // flat.
    const float falling = moveDirection.y;
    // In Mode::First the horizontal axis turns the body in Turn, so it must not move it sideways
    // as well.
    moveDirection = forward * (speed * verticalAxis) + right * (mode == Mode::First ? 0 : speed * horizontalAxis);
    moveDirection.y = falling;  // also after a landing, because this speed presses the body to the ground
    if (!characterController || !characterController->Enabled()) return;
    // Clearing `jump` makes one press give one jump. A press in the air stays set and takes effect
    // on landing, unless SetState clears it before. With a speed of 8 and gravity of 20 the body
    // rises for 0.4 seconds, to about 1.6 metres.
    if (jump && canMove() && IsGrounded()) {
        jump = false;
        moveDirection.y = jumpSpeed;
        OnJump();
        if (jumpSound) SoundManager::Instance()->PlaySound(jumpSound);
    } else if (!IsGrounded()) {
        moveDirection.y -= gravity * Time::Delta();
    }
    characterController->Move(moveDirection * Time::Delta());
}

void ThirdPersonController::Turn() {
    Entity& body = GetEntity();
    if (mode == Mode::Second) {
        const Vec3 way(moveDirection.x, 0, moveDirection.z);
        // A body that stands still keeps its last direction, since a vector of no length gives
        // none to look in.
        if (glm::length(way) > 0.01f)
            body.SetRotation(BlendTurnSpherical(body.Rotation(), LookRotation(way), 10 * Time::Delta()));
    } else {
        body.SetRotation(body.Rotation() * FromAxis(UP, (mode == Mode::First ? horizontalAxis : lookX) * lookSpeed));
    }
}
