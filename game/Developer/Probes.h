#pragma once
// Components that watch a scene or control a part of it, in every frame.

#include "engine/Prelude.h"
#include "engine/animation/Animator.h"
#include "engine/tween/Curve.h"

/// Logs when its entity is enabled and disabled.
class EnableTracker final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    std::string prefix;
    FIELDS(prefix)
};

/// Tells whether pets can walk at its place.
class NavMeshSampler final : public Component {
public:
    void OnFrame() override;

    float maxDist = 0.1f;  // metres
    bool sampled = false;
    Vec3 sampledPoint{0};  // the nearest place to walk on
    FIELDS(maxDist, sampled, sampledPoint)
};

/// Records how a clip moves its target, as curves over the animator's "AnimationTime". For instance, how far a jump
/// goes forward and up.
class PositionRecorder final : public Component {
public:
    /// Logs what was recorded so far.
    void Draw();
    METHODS(Draw)

    void OnStart() override;
    void OnFrame() override;

    Ref<Animator> anim;
    Ref<Entity> target;
    Curve graphXZ, graphY;  // metres from the parent's origin, along the ground and upwards
    FIELDS(anim, target, graphXZ, graphY)

private:
    std::vector<Vec2> keysXZ, keysY;
};

/// Presses a named button of content/input/controls.json again and again.
class SimulateButtonPress final : public Component {
public:
    void OnFrame() override;
    void OnDisabled() override;

    std::string buttonName;
    float interval = 0.5f;  // seconds
    FIELDS(buttonName, interval)

private:
    float timer = 0, upTimer = 0;
};
