#pragma once
#include <string>

#include "engine/scene/Entity.h"

namespace engine {

class ModelRenderer;

/// Moves a model's hands to targets after its clips have posed it: the arm turns towards the target, and the hand takes
/// the target's position and rotation, each by its own weight. A weight of 0 leaves the clip's pose. What the hands
/// hold moves with them.
class ArmReach final : public Component {
public:
    struct Arm {
        std::string arm, hand;      // nodes of the model
        Ref<Entity> target, elbow;  // the elbow's hint may be absent
        float positionWeight = 0, rotationWeight = 0, elbowWeight = 0;
        bool isReaching = false;  // the hand's place in the pose was set here, not by the clips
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
