#pragma once
// A pet in the player's paws, and on its way back to the ground.

#include "game/Pets/PetAnimationProvider.h"

/// The pet hangs in the player's paws, from the moment at which they close on it. The player may pet it there.
class PetOnHandsBehaviour final : public PetBehaviour, public IAnimationPairBehaviour {
public:
    using PetBehaviour::Init;
    void Init(Ref<PetAI> newAi) override;
    bool IsValid(PetBehaviourCondition&) override { return IsHeld(); }
    void Enter() override;
    void Exit() override;
    Routine Job() override;

    // ---- petting ----
    PlayAnimationAbility::AnimationInfo GetHandsAnimation() override { return {PetHandsAnimation}; }
    PlayAnimationAbility::PairSettings GetPairSettings() override { return {nullptr, CatHoldAnimation}; }
    void PlayInteractionAnimation() override;
    void StopPlayingInteractionAnumation() override;
    /// Pays one heart for the first petting after each start of the game, unless a story is running.
    void ApplyInteraction() override;
    bool ForceDisconnectAfterInteraction() const override { return true; }

    // Set in the template.
    Ref<Animation> PetCatAnimation;
    Ref<HandsAnimationSettings> PetHandsAnimation, CatHoldAnimation;
    Ref<AnimationsContainer> preparePos;  // curled up, about to be thrown
    Ref<Entity> petPos1, petPos2;  // where the pet sits in the right paw while that swings, and right before it lets go
    FIELDS(PetCatAnimation, PetHandsAnimation, CatHoldAnimation, preparePos, petPos1, petPos2)

private:
    bool IsHeld() const { return petItem && petItem->holder; }
    void PawsClipEvent(const std::string& event);
    void HangOn(Ref<Entity> place);
    Tween hanging;
    static inline bool alreadyGivenScoreForPet = false;
    Ref<Item> petItem;
    int petInTheArmsSoundIndex = -1;
};

/// The pet's way from the paws to the ground: if it was set down it glides, if it was thrown it flies and lands.
class PetThrowedBehaviour final : public PetBehaviour {
public:
    static inline float PutVelocity = 2;  // metres a second
    bool IsValid(PetBehaviourCondition& blackboard) override {
        return running || blackboard.throwDirection.has_value();
    }
    void Enter() override;
    void Exit() override;
    Routine Job() override;
    void OnAnimatorMoveCallback() override;

    // Set in the template. `anim` is the flight, `anim2` the landing.
    Ref<AnimationsContainer> anim2, putAnim;
    // Uses `oldAnim` and `oldAnim2`, in which the pet turns in the air and gets up slowly.
    bool isUseOldThrowedAnimation = true;
    Ref<AnimationsContainer> oldAnim, oldAnim2;
    FIELDS(anim2, putAnim, isUseOldThrowedAnimation, oldAnim, oldAnim2)

private:
    static constexpr float PUT_REACH = 0.45f;  // metres in front of the paws, where a pet is set down
    static constexpr float MUST_STAND = 0.1f;  // seconds on the ground before it has landed
    static constexpr float LONGEST = 6;        // seconds; after that the flight ends wherever the pet is
    Ref<Animation> StartAnimation() const { return Of(isUseOldThrowedAnimation ? oldAnim : anim); }
    Ref<Animation> SecondAnimation() const { return Of(isUseOldThrowedAnimation ? oldAnim2 : anim2); }
    Ref<Animation> PutAnimation() const { return Of(putAnim); }
    Ref<Animation> Of(const Ref<AnimationsContainer>& clips) const {
        return clips ? clips->GetAnimation(skeletonType) : nullptr;
    }

    bool fly = false;
    float gravity = 0, vel = 0, timer = 0;
    Vec3 dir{0}, startPosition{0};
    Quat upright = NO_TURN;  // towards which it turns on its way
};
