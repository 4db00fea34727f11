#include "game/SeasonPass/VavezeviBonusButtonVisualController.h"

#include "engine/platform/Translations.h"
#include "engine/ui/TranslatedText.h"
#include "game/Scenes/GameController.h"

REGISTER(VavezeviBonusButtonVisualController)

bool VavezeviBonusButtonVisualController::HasLevel() const {
    const std::shared_ptr<Progression> progression = _gameController->Progression();
    return progression && progression->Level() >= _minimalNeededLevel;
}

void VavezeviBonusButtonVisualController::OnEnabled() {
    if (!adButton) {
        adButton = AdButton::On(*this, _bonusButton->name, placement);
        if (!adButton) return;
        adButton->OnClick().Add(this, &VavezeviBonusButtonVisualController::Paid);
    }
    adButton->OnStateChanged.Add(this, &VavezeviBonusButtonVisualController::OnStateChanged);
    ShowText(*_bonusButton, Translations::ForCount("Road/bonus", bonusReward->val));
    _bonusButton->SetActive(HasLevel());
}

void VavezeviBonusButtonVisualController::OnDisabled() {
    if (adButton) adButton->OnStateChanged.RemoveAll(this, &VavezeviBonusButtonVisualController::OnStateChanged);
}

void VavezeviBonusButtonVisualController::OnStateChanged(bool available) {
    if (HasLevel()) _bonusButton->SetActive(available);
}
