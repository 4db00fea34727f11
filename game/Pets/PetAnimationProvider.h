#pragma once
// Lets the player's paws and the pet that they carry play matching animations, for petting.

#include "game/Hands/PlayAnimationAbility.h"
#include "game/Pets/PetAI.h"

/// A behaviour in which the pet takes part in the paws' animations.
class IAnimationPairBehaviour {
public:
    virtual ~IAnimationPairBehaviour() = default;
    /// What the paws play.
    virtual PlayAnimationAbility::AnimationInfo GetHandsAnimation() = 0;
    virtual PlayAnimationAbility::PairSettings GetPairSettings() = 0;
    virtual void PlayInteractionAnimation() = 0;
    virtual void StopPlayingInteractionAnumation() = 0;
    virtual void ApplyInteraction() = 0;
    /// Whether the paws let go of the pet's animation after each interaction.
    virtual bool ForceDisconnectAfterInteraction() const = 0;
};

/// Passes every call on to the pet's present behaviour, if that is an `IAnimationPairBehaviour`.
class PetAnimationProvider final : public Interactable, public IAnimationsTransaction {
public:
    bool IsReady() override { return Partner() != nullptr; }
    void GetAnimation(PlayAnimationAbility::AnimationInfo& info) override;
    void ApplyAnimationEvent(const std::string&) override {}
    void Interact() override;
    void Pair(Ref<PlayAnimationAbility> newPlayer, PlayAnimationAbility::PairSettings& settings) override;
    void Disconnect() override;

    void OnCreated() override;

private:
    IAnimationPairBehaviour* Partner() const;
    void EndPairing();
    Ref<PlayAnimationAbility> player;
};
