#pragma once
#include <string>

#include "engine/scene/Entity.h"

namespace engine {

class ModelRenderer;

/// Brings a model's hands to targets, right after its clips, so that what they hold goes along: the arm turns and
/// follows, the hand takes the target's place and, by its own weight, its rotation. Weights of 0 leave the clip's pose.
class ArmReach final : public Component {
public:
    struct Arm {
        std::string arm, hand;      // nodes of the model
        Ref<Entity> target, elbow;  // the elbow's hint may be absent
        float positionWeight = 0, rotationWeight = 0, elbowWeight = 0;
        bool isReaching = false;  // its place in the pose is ours, not the clips'
        FIELDS(arm, hand, target, elbow, positionWeight, rotationWeight, elbowWeight)
    };
    Arm left, right;
    FIELDS(left, right)

    void OnEnabled() override;
    void OnDisabled() override;
    static void ReachAll();

private:
    void Reach();
    static void Reach(ModelRenderer& model, Arm& arm);
};

}  // namespace engine
