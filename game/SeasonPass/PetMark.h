#pragma once
#include "game/SeasonPass/VavezeviMark.h"

namespace Game::Scripts::Davaroz {

/// A new friend. The line waits here until it was taken.
class PetMark final : public VavezeviMark {
public:
    void Init(int newScore, int newCurrScore, Ref<Reward> newReward) override;
    void UpdateScore(float currentScore, bool isForce) override;
    bool StopProgress() const override;
    /// Not while the window of the new level is still to come: that one gives the pet.
    void Claim() override;
    void OnAccelerated() override;
    /// It is seen elsewhere now.
    void HidePet() { SetPetShown(false); }

    // Set in the template.
    Ref<Label> lblScoreLeft;    // hearts left, shown at the next pet only
    Ref<Entity> animatedText;   // "-30 min" for a moment; may be absent
    Ref<Entity> rewardDisplay;  // the friend that was left for later, growing out of its card; may be absent
    std::string _timeTextKey = "UI/minutes_long", _getTextKey = "UI/get_now";
    FIELDS(hintLocKey, hint, lblScoreLeft, animatedText, rewardDisplay, _timeTextKey, _getTextKey)

protected:
    std::string TitleText() const override;
    void Paid() override;

private:
    /// The level's window was left without taking this pet, which can now be had for an advert.
    void TryPlayRewardAnimation(Ref<Reward> left);
    void SetPetShown(bool isShown);
    std::string ButtonText() const;
    bool IsOnItsWay() const { return delivery && delivery->timeLeftSeconds() > 0.01f; }
    Ref<PetReward> Pet() const { return dynamic_cast<PetReward*>(reward.Get()); }
};

}  // namespace Game::Scripts::Davaroz

using Game::Scripts::Davaroz::PetMark;
