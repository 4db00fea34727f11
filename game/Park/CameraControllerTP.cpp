#include "game/Park/CameraControllerTP.h"

#include <algorithm>
#include <cmath>

#include "engine/input/Input.h"
#include "game/Common/SceneObject.h"
#include "game/Interactions/InteractableFinder.h"

REGISTER(CameraControllerTP)
REGISTER(CameraControllerTPInput)

void CameraControllerTP::SetAxis(const std::string& axis, float value) {
    if (axis == lookXAxisName)
        lookX = value;
    else if (axis == lookYAxisName)
        lookY = value;
}

void CameraControllerTP::SetState(const std::string& name, bool state) {
    if (name != "Touched") return;
    if (touched && !state && autoReturnLook) touchTimer = RETURN_AFTER;
    touched = state;
}

void CameraControllerTP::OnStart() {
    Reset();
    // Things nearer to the camera than the player are behind the player's back, so the finder must ignore them. What
    // stands beside the player is in sight and still counts.
    constexpr float BESIDE = 1.5f;  // metres
    if (const Ref<InteractableFinder> finder = Get<InteractableFinder>(); finder && target)
        finder->distanceBetweenCameraAndPlayer = glm::distance(GetEntity().Position(), target->Position()) - BESIDE;
}

// ---- where it should be ----

void CameraControllerTP::CalcBasePosition(float aside) {
    const Vec3 away = FromAxis(UP, aside) * Normalized(target->DirectionToWorld(shift));
    const Vec3 level = Normalized(AlongGround(away));
    rotationX0 = glm::degrees(std::asin(std::clamp(away.y, -1.0f, 1.0f)));
    rotationY0 = glm::degrees(std::acos(std::clamp(level.x, -1.0f, 1.0f))) * (level.z > 0 ? 1.0f : -1.0f);
}

void CameraControllerTP::SetDefaultRotation() {
    rotationX = rotationX0;
    rotationY = rotationY0;
}

void CameraControllerTP::CalcTargetPos() {
    const float x = glm::radians(rotationX), y = glm::radians(rotationY);
    const Quat frame = rotationSpace ? rotationSpace->Rotation() : NO_TURN;
    const Vec3 away = frame * Vec3(std::cos(x) * std::cos(y), std::sin(x), std::cos(x) * std::sin(y));
    targetPos = lookTarget()->Position() + away * (glm::length(shift) * timesFarther);
}

Vec3 CameraControllerTP::GetCameraUp() const {
    const Vec3 away = Normalized(GetEntity().Position() - lookTarget()->Position());
    const float level = glm::length(AlongGround(away));
    const Vec3 side = level > 1e-5f ? AlongGround(away) / level : Vec3(0);
    return UP * level - side * away.y;
}

void CameraControllerTP::Reset(float aside, float farther) {
    if (!target) return;
    timesFarther = farther;
    CalcBasePosition(aside);
    SetDefaultRotation();
    CalcTargetPos();
    GetEntity().SetPosition(targetPos);
    GetEntity().LookAt(lookTarget()->Position(), GetCameraUp());
}

// ---- every frame ----

void CameraControllerTP::Turn() {
    if (verticalAxis) rotationX -= lookY * rotationSpeed;
    rotationX = std::clamp(rotationX, lookXLimits.x, lookXLimits.y);
    if (horizontalAxis) rotationY -= lookX * rotationSpeed;
    while (rotationY > 180) rotationY -= 360;
    while (rotationY < -180) rotationY += 360;
}

void CameraControllerTP::OnLateFrame() {
    if (!target) return;
    if (!rotation || rotation->IsActionAllowed()) {
        CalcTargetPos();
        const Vec3 before = targetPos;
        Turn();
        CalcTargetPos();
        if (Input::IsMouseCaptured())
            // The mouse moves the camera at once, without the softening below.
            GetEntity().SetPosition(GetEntity().Position() + targetPos - before);
    }
    if (!touched && touchTimer > 0) {
        touchTimer -= Time::Delta();
        if (touchTimer <= 0) SetDefaultRotation();
    }
    CalcTargetPos();
    GetEntity().SetPosition(Blend(GetEntity().Position(), targetPos, 10 * Time::Delta()));
    GetEntity().LookAt(lookTarget()->Position(), GetCameraUp());
}

// ---- the stick ----

void CameraControllerTPInput::Tell(bool isTouched) {
    const float turn = lookSens * Thumbstick::Pace();
    cameraController->SetAxis(lookXAxisName, turn * lookX);
    cameraController->SetAxis(lookYAxisName, turn * lookY);
    cameraController->SetState(touchedStateName, isTouched);
}

void CameraControllerTPInput::OnFrame() {
    if (!lookJoystic) lookJoystic = SceneObject::Find<Thumbstick>("Look");
    const Vec2 look = lookJoystic ? lookJoystic->Direction() : Input::Stick("Look");
    const float share = Thumbstick::FollowedShare();
    lookX = Blend(lookX, look.x, share);
    lookY = Blend(lookY, look.y, share);
    // A mouse or gamepad moves the stick without pressing it.
    const bool isPushed = (lookJoystic && lookJoystic->IsPressed()) || look != Vec2(0);
    Tell(isPushed || Input::IsMouseCaptured());
}

void CameraControllerTPInput::OnDisabled() {
    lookX = lookY = 0;
    if (cameraController) Tell(false);
}
