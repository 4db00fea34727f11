#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/Adverts/Boosters.h"

/// The card in the HUD that offers a booster, with the hearts that it gives.
class AddPointsBoosterContainerVisual final : public BoosterContainerVisual {
public:
    void Initialize(Ref<Booster> booster) override;
    void Show(bool immediately, Callback<> onAction) override;
    void Hide(bool immediately) override;
    void SetBattleInteractableStatus(bool status) override;

    // Set in the scene.
    Ref<Button> activateBoosterButton;
    Ref<Label> addedCountScoreText;
    FIELDS(activateBoosterButton, addedCountScoreText)

private:
    void OnButtonBoosterClick();
    void SwitchOff() { GetEntity().SetActive(false); }

    static constexpr float SECONDS = 0.2f;  // to come and go
    Callback<> onAction;                    // for one tap
};
