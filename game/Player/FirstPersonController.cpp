#include "game/Player/FirstPersonController.h"

#include <algorithm>
#include <cmath>

#include "engine/input/Input.h"
#include "game/Actions/GameActionsManager.h"

REGISTER(FirstPersonController)

void FirstPersonController::OnStart() {
    pivotHeight = cameraPivot ? cameraPivot->LocalPosition().y : 0;
    if (cameraPivot) rotationX = cameraPivot->LocalEuler().x;  // starts with the tilt that is set in the scene
    characterController = Get<CharacterBody>();
    if (hideCursor) Input::CaptureMouse(true);
}

void FirstPersonController::SetAxis(const std::string& axis, float value) {
    if (axis == horizontalAxisName) horizontalAxis = value;
    if (axis == verticalAxisName) verticalAxis = value;
    if (axis == lookXAxisName) lookX = value;
    if (axis == lookYAxisName) lookY = value;
}

void FirstPersonController::SetState(const std::string& name, bool state) {
    if (name == jumpStateName) jump = state;
    if (name == runStateName) isRunning = state;
}

void FirstPersonController::LetGo(Controllable& body) {
    for (const char* axis : {horizontalAxisName, verticalAxisName, lookXAxisName, lookYAxisName}) body.SetAxis(axis, 0);
    for (const char* state : {jumpStateName, runStateName}) body.SetState(state, false);
}

void FirstPersonController::OnFrame() {
    if (Time::Scale() == 0) return;
    Walk();
    if (!rotation || rotation->IsActionAllowed()) Look();
    ApproachLocks();
}

void FirstPersonController::Walk() {
    const bool mayMove = canMove();
    const float speed = mayMove ? (isRunning ? runningSpeed : walkingSpeed) : 0;
    const float falling = moveDirection.y;
    moveDirection = GetEntity().Forward() * (speed * verticalAxis) + GetEntity().Right() * (speed * horizontalAxis);
    if (!characterController || !characterController->Enabled()) return;
    const bool grounded = characterController->IsGrounded();
    moveDirection.y = jump && mayMove && grounded ? jumpSpeed
                      : grounded                  ? std::max(falling, -1.0f)
                                                  : falling - gravity * Time::Delta();
    characterController->Move(moveDirection * Time::Delta());
}

void FirstPersonController::Look() {
    if (glm::length(Vec2(lookX, lookY)) > STILL) lookedAt.reset(), lookedAlong = nullptr;
    const float share = Clamp01(10 * Time::Delta());
    if (lookedAt) rotationX = Blend(rotationX, *lookedAt, share);
    if (lookedAlong)
        GetEntity().SetRotation(BlendTurn(GetEntity().Rotation(), LookRotation(lookedAlong->Forward()), share));
    rotationX = std::clamp(rotationX - lookY * lookSpeed, -lookXLimit, lookXLimit);
    if (cameraPivot) cameraPivot->SetLocalRotation(FromEuler({rotationX, 0, 0}));
    GetEntity().SetRotation(FromEuler({0, GetEntity().Euler().y + lookX * lookSpeed, 0}));
}

// ---- taken over ----

void FirstPersonController::ApproachLocks() {
    const float share = Clamp01(10 * Time::Delta());
    Entity& body = GetEntity();
    if (lockedPosTr)
        body.SetPosition(Blend(body.Position(), lockedPosTr->Position(), share));
    else if (lockedPos)
        body.SetPosition(Blend(body.Position(), *lockedPos, share));
    if (lockedLook) body.SetRotation(BlendTurn(body.Rotation(), *lockedLook, share));
    if (!cameraPivot) return;
    if (lockedTilt) cameraPivot->SetLocalRotation(BlendTurn(cameraPivot->LocalRotation(), *lockedTilt, share));
    if (lockedHeight) cameraPivot->SetLocalPosition(Blend(cameraPivot->LocalPosition(), *lockedHeight, share));
}

void FirstPersonController::LockPosition(std::optional<Vec3> pos, std::optional<Vec3> look, std::optional<float> height,
                                         std::optional<float> tilt, bool colliderState) {
    if (lockedTilt && !tilt && cameraPivot) {
        // The view is freed after the player has looked down at a pet. The camera now rises to its usual height, and
        // this new tilt keeps the pet in the middle of the picture.
        const float held = cameraPivot->LocalEuler().x, rise = pivotHeight - cameraPivot->LocalPosition().y;
        rotationX = std::clamp(held, -lookXLimit, lookXLimit);
        lookedAt =
            std::clamp(glm::degrees(std::atan(std::tan(glm::radians(held)) + rise / REACH)), -lookXLimit, lookXLimit);
    }
    ++locksMade;
    lookedAlong = nullptr;
    lockedPos = pos;
    lockedLook = look ? std::optional(LookRotation(*look)) : std::nullopt;
    lockedHeight = Vec3(0, height.value_or(pivotHeight), 0);
    lockedTilt = tilt ? std::optional(FromEuler({*tilt, 0, 0})) : std::nullopt;
    if (characterController) characterController->SetEnabled(colliderState);
}

void FirstPersonController::LockPositionTr(Ref<Entity> posTr, std::optional<Vec3> look, std::optional<float> height,
                                           std::optional<float> tilt, bool colliderState) {
    LockPosition(std::nullopt, look, height, tilt, colliderState);
    lockedPosTr = posTr;
}

void FirstPersonController::LookAlong(Ref<Entity> seat, float down) {
    lookedAlong = seat;
    lookedAt = down;
}

static void ForbidPlayer(Ref<Object> who, bool forbid) {
    const Ref<GameActionsManager> actions = GameActionsManager::Instance();
    if (!actions) return;
    for (const Ref<GameAction>& action : {actions->playerMovement, actions->playerRotation}) {
        if (!action) continue;
        if (forbid)
            action->AddForbidder(who);
        else
            action->RemoveForbidder(who);
    }
}

void FirstPersonController::ControllPlayer(float time, Callback<> onDone, std::optional<Vec3> pos,
                                           std::optional<Vec3> look, std::optional<float> height,
                                           std::optional<float> tilt, bool colliderState,
                                           std::function<bool()> stoper) {
    ForbidPlayer(this, true);
    isControlled = true;
    LockPosition(pos, look, height, tilt, colliderState);
    // Shared, because the coroutine's frame must not own a temporary with a destructor of its own.
    const auto kept = std::make_shared<std::function<bool()>>(std::move(stoper));
    StartRoutine(Control(time, std::move(onDone), kept));
}

Routine FirstPersonController::Control(float time, Callback<> onDone, std::shared_ptr<std::function<bool()>> stoper) {
    while (time > 0 && !(*stoper && (*stoper)())) {
        time -= Time::Delta();
        co_await NextFrame();
    }
    StopControlPlayer();
    onDone();
}

void FirstPersonController::StopControlPlayer() {
    isControlled = false;
    ForbidPlayer(this, false);
    LockPosition(std::nullopt, std::nullopt, std::nullopt, std::nullopt, true);
}

void FirstPersonController::OnDisabled() {
    // Disabling also ends the routine that would free the body later.
    if (isControlled) StopControlPlayer();
}
