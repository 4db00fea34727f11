#pragma once
#include "engine/animation/Animator.h"
#include "engine/render/ModelRenderer.h"
#include "game/Rewards/Reward.h"

/// The place far below the world where a new friend shows itself to a window, alive: it hops for joy once, then sits.
class PetStage final : public Component {
public:
    /// Looks like that pet. It may stand before what it came in.
    void Show(const PetReward& reward, bool withBox);
    void OnEnabled() override;
    void OnFrame() override;

    // Set in the template.
    Ref<ModelRenderer> pet;
    Ref<AnimationClip> joy, rest;
    Ref<Entity> box, superBox;  // of ordinary pets, and of those that are sold
    FIELDS(pet, joy, rest, box, superBox)
    void Check(ContentCheck& check) const override { check.Needs(pet, "pet"); }

private:
    bool isResting = false;
};
