#include "game/Developer/SteeredPet.h"

#include <cmath>

#include "engine/input/Input.h"

REGISTER(PetControllerTest, Controllable)
REGISTER(MobileInput)
REGISTER(PathTraceInput)

static const std::string HORIZONTAL = "Horizontal", VERTICAL = "Vertical";

// ---- the body ----

void PetControllerTest::SetAxis(const std::string& axis, float value) {
    float& steered = axis == HORIZONTAL ? turn : speed;
    if ((axis != HORIZONTAL && axis != VERTICAL) || steered == value) return;
    steered = value;
    if (animator) animator->SetFloat(axis == HORIZONTAL ? "Turn" : "Speed", value);
}

void PetControllerTest::Jump() {
    if (animator) animator->SetTrigger("JumpUp");
}

void PetControllerTest::OnFrame() {
    if (!characterController) characterController = Get<CharacterBody>();
    if (!characterController) return;
    points.PushBack(GetEntity().Position());

    const float seconds = Time::Delta();
    // Metres a second, matching the movement of its legs.
    const float pace = moveSpeed * 2.64f * std::pow(std::abs(speed), 1.4f);
    fall = characterController->IsGrounded() ? 0 : fall - 9.81f * 0.5f * seconds * seconds;
    characterController->Move(GetEntity().Forward() * (seconds * speed * pace) + UP * fall);
    const float degrees = seconds * speed * turnSpeed * turn * std::max(pace, std::abs(turn));
    GetEntity().SetRotation(FromAxis(UP, degrees) * GetEntity().Rotation());
}

// ---- by the stick ----

void MobileInput::OnFrame() {
    if (!controllable) return;
    const Vec2 stick = joystick ? joystick->Direction() : Input::Stick("Movement");
    const float magnitude = glm::length(stick);
    const float targetTurn = magnitude > 0 ? xAxisCurve.At(stick.x / magnitude) : 0;
    const float targetSpeed = magnitude > 0 ? yAxisCurve.At(stick.y < 0 ? -magnitude : magnitude) : 0;
    speed = Blend(speed, targetSpeed, Clamp01(Time::Delta() * (speed < targetSpeed ? 5.0f : 10.0f)));
    turn = Blend(turn, targetTurn, Clamp01(Time::Delta() * 10));
    controllable->SetAxis(yAxisName, speed);
    controllable->SetAxis(xAxisName, turn);
}

// ---- along a path ----

void PathTraceInput::OnStart() {
    if (path) path->CreatePath();
}

/// The nearest of the next ten points, from the first one that it has not reached.
Vec3 PathTraceInput::NextTarget(Vec3 here) {
    constexpr float reached = 0.6f;
    constexpr size_t looksAhead = 10;
    const std::vector<Vec3>& points = path->path;
    const auto distance = [&](size_t i) { return glm::distance(points[i % points.size()], here); };
    for (size_t passed = 0; passed < points.size() && distance(next) <= reached; ++passed)
        next = (next + 1) % points.size();
    size_t nearest = next;
    for (size_t i = next; i < next + looksAhead; ++i)
        if (distance(i) < distance(nearest)) nearest = i;
    return points[nearest % points.size()];
}

void PathTraceInput::OnFrame() {
    if (!controllable) return;
    const Entity& body = controllable->GetEntity();
    float targetSpeed = 0, targetTurn = 0;
    if (path && !path->path.empty()) {
        const Vec3 way = NextTarget(body.Position()) - body.Position(), dir = Normalized(AlongGround(way));
        targetSpeed = std::clamp(0.8f * glm::dot(dir, body.Forward()), -1.0f, maxSpeed);
        targetTurn = glm::dot(dir, body.Right());
        if (targetSpeed < 0) {  // the target lies behind the pet
            targetSpeed = 0;
            targetTurn = targetTurn < 0 ? -1.0f : 1.0f;
        }
        speed = Blend(speed, targetSpeed, Clamp01(Time::Delta() * 5));
        turn = Blend(turn, targetTurn, Clamp01(Time::Delta() * 10));
    } else {
        speed = turn = 0;
    }
    controllable->SetAxis(VERTICAL, speed);
    controllable->SetAxis(HORIZONTAL, std::clamp(turnSens * turn, -1.0f, 1.0f));
}
