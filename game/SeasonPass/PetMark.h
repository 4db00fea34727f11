#pragma once
#include "game/SeasonPass/VavezeviMark.h"

namespace Game::Scripts::Davaroz {

/// A new pet. The line stops here until the player has taken it.
class PetMark final : public VavezeviMark {
public:
    void Init(int newScore, int newCurrScore, Ref<Reward> newReward) override;
    void UpdateScore(float currentScore, bool isForce) override;
    bool StopProgress() const override;
    /// Does nothing while the window for the new level is about to open, because that gives the pet.
    void Claim() override;
    void OnAccelerated() override;
    /// To be called when the pet is shown elsewhere.
    void HidePet() { SetPetShown(false); }

    // Set in the template.
    Ref<Label> lblScoreLeft;    // how many hearts are missing; shown only at the next pet
    Ref<Entity> animatedText;   // shows "-30 min" for a moment; may be absent
    Ref<Entity> rewardDisplay;  // a pet that was skipped, shown growing out of its card; may be absent
    std::string _timeTextKey = "UI/minutes_long", _getTextKey = "UI/get_now";
    FIELDS(hintLocKey, hint, lblScoreLeft, animatedText, rewardDisplay, _timeTextKey, _getTextKey)

protected:
    std::string TitleText() const override;
    void Paid() override;

private:
    /// Shows that this pet, which the player has skipped, can now be had for an advert.
    void TryPlayRewardAnimation(Ref<Reward> left);
    void SetPetShown(bool isShown);
    std::string ButtonText() const;
    bool IsOnItsWay() const { return delivery && delivery->timeLeftSeconds() > 0.01f; }
    Ref<PetReward> Pet() const { return dynamic_cast<PetReward*>(reward.Get()); }
};

}  // namespace Game::Scripts::Davaroz

using Game::Scripts::Davaroz::PetMark;
