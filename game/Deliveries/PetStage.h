#pragma once
#include "engine/animation/Animator.h"
#include "engine/render/ModelRenderer.h"
#include "game/Rewards/Reward.h"

/// A place far below the world where a model of the new pet hops for joy and then sits. A camera there films it, and
/// windows show the picture.
class PetStage final : public Component {
public:
    /// Gives the model the looks of that pet. `withBox`: shows the box in which it comes behind it.
    void Show(const PetReward& reward, bool withBox);
    void OnEnabled() override;
    void OnFrame() override;

    // Set in the template.
    Ref<ModelRenderer> pet;
    Ref<AnimationClip> joy, rest;
    Ref<Entity> box, superBox;  // the box for ordinary pets, and that for pets that the player buys
    FIELDS(pet, joy, rest, box, superBox)
    void Check(ContentCheck& check) const override { check.Needs(pet, "pet"); }

private:
    bool isResting = false;
};
