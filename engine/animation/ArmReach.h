#pragma once
#include <string>

#include "engine/scene/Entity.h"

namespace engine {

class ModelRenderer;

/// Moves a model's hand to a target after the animation clips have posed the model. The arm turns towards the target,
/// and the hand takes the target's position and rotation, each as far as its weight says. With a weight of 0 the clip's
/// pose stays. Then `shift` carries the whole arm on, without turning it. Things in the hand move with it.
class ArmReach final : public Component {
public:
    struct Arm {
        std::string arm, hand;      // nodes of the model
        Ref<Entity> target, elbow;  // `elbow` shows where the elbow should point; it may be null
        float positionWeight = 0, rotationWeight = 0, elbowWeight = 0;
        Vec3 shift{0};            // metres, as this component's entity is turned
        bool isReaching = false;  // this component has set the hand's place in the pose
        FIELDS(arm, hand, target, elbow, positionWeight, rotationWeight, elbowWeight)
    };
    Arm left, right;
    FIELDS(left, right)

    void OnEnabled() override;
    void OnDisabled() override;
    static void ReachAll();

private:
    void Reach();
    void Reach(ModelRenderer& model, Arm& arm) const;
};

}  // namespace engine
