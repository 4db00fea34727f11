#pragma once
// A pet that is steered by a stick or along a path, so that a developer can see how it walks and turns.

#include "engine/animation/Animator.h"
#include "engine/physics/CharacterBody.h"
#include "engine/tween/Curve.h"
#include "engine/ui/Thumbstick.h"
#include "game/Player/Controllable.h"
#include "game/Player/Path.h"
#include "general/CircularBuffer.h"

/// Walks by the axes "Horizontal" (turn) and "Vertical" (speed), each from -1 to 1.
class PetControllerTest final : public Controllable {
public:
    void SetAxis(const std::string& axis, float value) override;
    void SetState(const std::string&, bool) override {}
    void Jump();
    METHODS(Jump)

    void OnCreated() override { points = Module::General::CircularBuffer<Vec3>(std::max(numPoints, 1)); }
    void OnFrame() override;

    // Set in the scene.
    Ref<CharacterBody> characterController;  // when empty: the one on the same entity
    Ref<Animator> animator;                  // gets "Speed", "Turn" and the trigger "JumpUp"; may be absent
    float moveSpeed = 1, turnSpeed = 1;
    int numPoints = 2000;  // how many points of its way it remembers
    FIELDS(characterController, animator, moveSpeed, turnSpeed, numPoints)

    Module::General::CircularBuffer<Vec3> points{1};  // where it was, oldest first

private:
    float speed = 0, turn = 0, fall = 0;
};

/// Steers by the thumbstick.
class MobileInput final : public Component {
public:
    void OnFrame() override;

    // Set in the scene.
    Ref<Controllable> controllable;
    Ref<Thumbstick> joystick;  // when empty: the player's stick for walking
    Curve xAxisCurve{{{-1, -1}, {1, 1}}}, yAxisCurve{{{-1, -1}, {1, 1}}};
    std::string xAxisName = "Horizontal", yAxisName = "Vertical";
    FIELDS(controllable, joystick, xAxisCurve, yAxisCurve, xAxisName, yAxisName)

private:
    float speed = 0, turn = 0;
};

/// Steers along a path, round and round.
class PathTraceInput final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

    // Set in the scene.
    Ref<Controllable> controllable;
    Ref<Purrwick::Path> path;
    float maxSpeed = 0.4f, turnSens = 1;
    FIELDS(controllable, path, maxSpeed, turnSens)

private:
    Vec3 NextTarget(Vec3 here);
    size_t next = 0;
    float speed = 0, turn = 0;
};
