#include "game/Developer/Probes.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/navigation/Navigation.h"
#include "game/Common/Utils.h"

REGISTER(EnableTracker)
REGISTER(NavMeshSampler)
REGISTER(PositionRecorder)
REGISTER(SimulateButtonPress)

void EnableTracker::OnEnabled() { MyDebug::Log(prefix + " enabled", this); }
void EnableTracker::OnDisabled() { MyDebug::Log(prefix + " disabled", this); }

void NavMeshSampler::OnFrame() { sampled = Navigation::NearestPoint(GetEntity().Position(), maxDist, sampledPoint); }

// ---- recording ----

void PositionRecorder::OnStart() { graphXZ = graphY = Curve(std::vector<Vec2>()); }

void PositionRecorder::OnFrame() {
    if (!anim || !target) return;
    const float time = anim->GetFloat("AnimationTime");
    const auto place = std::ranges::lower_bound(keysXZ, time, {}, &Vec2::x);
    if (place != keysXZ.end() && place->x == time) return;
    const Vec3 position = target->LocalPosition();
    keysY.insert(keysY.begin() + (place - keysXZ.begin()), {time, position.y});
    keysXZ.insert(place, {time, glm::length(AlongGround(position))});
}

void PositionRecorder::Draw() {
    graphXZ = Curve(keysXZ);
    graphY = Curve(keysY);
}

// ---- pressing ----

void SimulateButtonPress::OnFrame() {
    constexpr float HELD = 0.2f;  // seconds
    if (timer <= 0) {
        Input::Press(buttonName);
        timer += interval;
        upTimer = HELD;
    } else {
        timer -= Time::Delta();
    }
    if (upTimer <= 0) return;
    upTimer -= Time::Delta();
    if (upTimer < 0) Input::Release(buttonName);
}

void SimulateButtonPress::OnDisabled() { Input::Release(buttonName); }
