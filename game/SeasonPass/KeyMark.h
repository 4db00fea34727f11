#pragma once
#include "game/SeasonPass/VavezeviMark.h"

namespace Game::Scripts::Davaroz {

/// The key to a room. The room opens as soon as the line reaches this mark.
class KeyMark final : public VavezeviMark {
public:
    void Init(int newScore, int newCurrScore, Ref<Reward> newReward) override;
    void UpdateScore(float currentScore, bool isForce) override;
    void ApplyState(MarkState newState, bool init) override;
    void Claim() override;

    // Set in the template.
    Ref<Label> lblHint;  // text about the room in the bubble
    FIELDS(hintLocKey, hint, lblHint)

protected:
    void OnTranslate() override;
    std::string TitleText() const override;

private:
    void Reached();
    const KeyReward* Key() const { return dynamic_cast<const KeyReward*>(reward.Get()); }
    bool isOpen = false, wasUpdated = false;
};

/// The end of the road.
class FinishMark final : public VavezeviMark {
public:
    void UpdateScore(float currentScore, bool isForce) override;
    void ApplyState(MarkState newState, bool init) override;
    bool StopProgress() const override { return true; }

protected:
    std::string TitleText() const override;
};

}  // namespace Game::Scripts::Davaroz

using Game::Scripts::Davaroz::FinishMark;
using Game::Scripts::Davaroz::KeyMark;
