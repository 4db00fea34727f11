#pragma once
#include <string>

#include "engine/scene/Entity.h"

namespace engine {

class ModelRenderer;

/// Ties its entity to a part of the model above it, such as a lid, a paw or a seat.
class ModelNode final : public Component {
public:
    enum class Mode {
        Follow,  // the entity goes where the animated part goes: grips, mouth, seat
        Wear,    // the same, and the entity grows with the part: hats and collars fit every body
        Drive,   // the part goes where the entity goes, takes its scale and is hidden with it: food, lids, levers
    };

    /// The nearest model above this entity, or null.
    ModelRenderer* Model() const;

    // Set in the scene.
    std::string node;
    Mode mode = Mode::Follow;
    /// Above 0: the entity follows its part only while it is in view and nearer to the camera than this (metres). That
    /// saves posing the model.
    float nearEyes = 0;
    FIELDS(node, mode, nearEyes)

    void Check(ContentCheck& check) const override;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    /// Called by the model: moves a driving entity to where its part rests, unless the entity was placed already.
    void Attach(ModelRenderer& model);
    /// Writes the entity's place into the model's pose. True when that changed something.
    bool Drive(ModelRenderer& model);
    /// Moves the entity to its part.
    void Follow();

private:
    bool IsOutOfReach() const;

    int index = -1;
    bool isAttached = false;
    uint32_t drivenVersion = 0;
    uint32_t followedPose = 0, followedPlace = 0;  // the model's pose and this entity's place after the last Follow()
    bool drivenActive = true;
};
DESCRIBE_ENUM(ModelNode::Mode, Follow, Wear, Drive)

}  // namespace engine
