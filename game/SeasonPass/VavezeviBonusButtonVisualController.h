#pragma once
#include "game/Adverts/AdButton.h"
#include "game/Tables/TableValues.h"

class GameController;

/// Shows the button that gives hearts for an advert. After each use it is hidden for a while.
class VavezeviBonusButtonVisualController final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<GameController> _gameController;
    Ref<Entity> _bonusButton;
    int _minimalNeededLevel = 1;
    Ref<StringIntData> bonusReward;
    std::string placement = "rew_petpass_hearts";
    SceneEvent<> onPaid;
    FIELDS(_gameController, _bonusButton, _minimalNeededLevel, bonusReward, placement, onPaid)
    void Check(ContentCheck& check) const override {
        check.Needs(_gameController, "_gameController");
        check.Needs(_bonusButton, "_bonusButton");
        check.Needs(bonusReward, "bonusReward");
    }

private:
    bool HasLevel() const;
    void OnStateChanged(bool available);
    void Paid() { onPaid.Raise(); }
    Ref<AdButton> adButton;
};
