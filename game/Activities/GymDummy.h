#pragma once
#include "game/Activities/OwnedThing.h"
#include "game/Common/StringConstants.h"
#include "game/Hands/PlayAnimationAbility.h"

/// A training dummy to punch: single punches at first, then a quick combination. It sways and springs back.
class GymDummy final : public OwnedThing, public IAnimationsTransaction {
public:
    bool CanApply(Ref<Item> item) override { return !item; }
    /// Only while it is locked. Afterwards the paws play with it as a partner (PlayAnimationAbility).
    bool CanInteract(Ref<Item> item) override { return !item && !IsUnlocked(); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    bool IsReady() override { return IsUnlocked(); }
    void GetAnimation(PlayAnimationAbility::AnimationInfo& info) override {
        info.animation = GetPunchHandsAnimationSettings();
    }
    void ApplyAnimationEvent(const std::string& animationEventKey) override;
    void Interact() override {}
    void Pair(Ref<PlayAnimationAbility> newPlayer, PlayAnimationAbility::PairSettings& settings) override;
    void Disconnect() override;
    Ref<HandsAnimationSettings> GetPunchHandsAnimationSettings();

    void OnFrame() override;

    // Set in the scene.
    Ref<HandsAnimationSettings> prepare, idle, rightHandPunch, leftHandPunch, comboPunches;
    Ref<Entity> body;         // sways
    float hitForce = 10;      // strength of a punch; 10 makes it sway by about 25 degrees
    float breakDuration = 2;  // seconds without a punch until the player lets off
    int comboActivationPunchCount = 2;
    FIELDS(prepare, idle, rightHandPunch, leftHandPunch, comboPunches, body, hitForce, breakDuration,
           comboActivationPunchCount)

protected:
    Terms GetTerms() const override { return {StringConstants::KEY_DUMMY_ACTIVE, "DummyMenu", "rew_dummy", "dummy"}; }

private:
    void Break();
    Ref<PlayAnimationAbility> player;
    RoutineHandle breaking;
    int punchCounter = 0;    // single punches since the last combination
    Vec2 sway{0}, speed{0};  // degrees about its x and z, and a second
};
