#pragma once
// Find edges in front of a pet by casting rays: where the floor ends, and what the pet could climb.

#include "engine/Prelude.h"

/// Looks down in front of a pet and tells where the ground is, if it lies well below the pet's feet. No template has
/// one yet.
class StepDownDetector final : public Component {
public:
    void OnStep() override;
    Event<Vec3> onFound;

    // Set in the template.
    Ref<Entity> raycastPoint, groundPoint;
    float radius = 0.1f;
    std::string layer = "Default";
    FIELDS(raycastPoint, groundPoint, radius, layer)

private:
    static constexpr float DEPTH = 2, LEAST_STEP = 0.5f;
};

/// Looks at what stands before a pet, and tells where its upper edge is when a pet
/// can reach it. No template has one yet.
class StepUpDetector final : public Component {
public:
    void OnStep() override;
    Event<Vec3> onFound;

    // Set in the template.
    Ref<Entity> raycastPoint;
    std::string layer = "Default";
    FIELDS(raycastPoint, layer)

private:
    static constexpr int MOST_PROBES = 10;
    static constexpr float PROBE_HEIGHT = 0.12f;
};
