#pragma once
// What watches a scene, or plays a part of it by itself, every frame.

#include "engine/Prelude.h"
#include "engine/animation/Animator.h"
#include "engine/tween/Curve.h"

/// Logs when its entity comes and goes.
class EnableTracker final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    std::string prefix;
    FIELDS(prefix)
};

/// Whether pets could walk where it stands.
class NavMeshSampler final : public Component {
public:
    void OnFrame() override;

    float maxDist = 0.1f;  // metres
    bool sampled = false;
    Vec3 sampledPoint{0};  // the nearest place to walk on
    FIELDS(maxDist, sampled, sampledPoint)
};

/// Turns a clip's movement into curves over the animator's "AnimationTime": such as a jump's way ahead and up.
class PositionRecorder final : public Component {
public:
    /// Writes down what was recorded so far.
    void Draw();
    METHODS(Draw)

    void OnStart() override;
    void OnFrame() override;

    Ref<Animator> anim;
    Ref<Entity> target;
    Curve graphXZ, graphY;  // metres from its parent's origin, level and upwards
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
