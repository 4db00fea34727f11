#pragma once
#include "engine/animation/Animator.h"
#include "engine/render/ParticleEffect.h"
#include "game/Items/InterfaceApplyItem.h"

/// The guest who comes for the kitten and waits at the door. A press asks where it shall live.
class GuestTakingKitten final : public InterfaceApplyItem {
public:
    bool CanInteract(Ref<Item>) override { return isInteractable; }
    bool CanApply(Ref<Item>) override { return isInteractable; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    // ---- what the story lets it do ----
    void ShowAnimation();
    /// Waves.
    void PlayAnimation();
    void SetKittenMaterials(const std::string& coat);
    void PlayWithKittenAnimation();
    void PlayKittenAnimation();
    /// Seconds for which it rocks the kitten.
    float GetPlayingLenght() const;
    void HideAnimation();

    static constexpr const char* guestPlayAnimationStateName = "animation_guest_play";
    static constexpr const char* HAND_MOVE = "HandMove";

    // Set in the scene.
    bool isInteractable = true;
    Ref<ModelRenderer> kittenGuestVisual;  // its body
    Ref<ParticleEffect> particle;
    Ref<Animator> animator;
    Ref<ModelRenderer> kitten;  // in its arms, switched off at first
    FIELDS(isInteractable, kittenGuestVisual, particle, animator, kitten)
    void Check(ContentCheck& check) const override;
};
