#pragma once
#include "engine/animation/Animator.h"
#include "engine/render/ParticleEffect.h"
#include "game/Items/InterfaceApplyItem.h"

/// The guest who comes for the kitten and waits at the door. Acting on the guest opens the window that asks where the
/// kitten shall live.
class GuestTakingKitten final : public InterfaceApplyItem {
public:
    bool CanInteract(Ref<Item>) override { return isInteractable; }
    bool CanApply(Ref<Item>) override { return isInteractable; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    // ---- called by the story ----
    void ShowAnimation();
    /// The guest waves.
    void PlayAnimation();
    void SetKittenMaterials(const std::string& coat);
    void PlayWithKittenAnimation();
    void PlayKittenAnimation();
    /// Seconds for which the guest rocks the kitten.
    float GetPlayingLenght() const;
    void HideAnimation();

    static constexpr const char* guestPlayAnimationStateName = "animation_guest_play";
    static constexpr const char* HAND_MOVE = "HandMove";

    // Set in the scene.
    bool isInteractable = true;
    Ref<ModelRenderer> kittenGuestVisual;  // the guest's body
    Ref<ParticleEffect> particle;
    Ref<Animator> animator;
    Ref<ModelRenderer> kitten;  // the kitten in the guest's arms, hidden at first
    FIELDS(isInteractable, kittenGuestVisual, particle, animator, kitten)
    void Check(ContentCheck& check) const override;
};
