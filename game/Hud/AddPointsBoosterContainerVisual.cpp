#include "game/Hud/AddPointsBoosterContainerVisual.h"

#include "engine/tween/Tween.h"
#include "game/Hud/AdNotReadyChecker.h"

REGISTER(AddPointsBoosterContainerVisual, BoosterContainerVisual)

void AddPointsBoosterContainerVisual::Initialize(Ref<Booster> booster) {
    if (const auto* hearts = dynamic_cast<PlusScoreBooster*>(booster.Get()))
        addedCountScoreText->text = "+" + std::to_string(hearts->AddingScore());
    activateBoosterButton->onClick.Add(this, &AddPointsBoosterContainerVisual::OnButtonBoosterClick);
}

void AddPointsBoosterContainerVisual::Show(bool immediately, Callback<> newAction) {
    onAction = std::move(newAction);
    Tween::StopAllOf(&GetEntity());
    GetEntity().SetLocalScale(Vec3(immediately ? 1 : 0));
    GetEntity().SetActive(true);
    if (!immediately) Tween::Scale(EntityRef(), Vec3(1), SECONDS).With(Ease::OutBack).OnRealTime();
}

void AddPointsBoosterContainerVisual::Hide(bool immediately) {
    onAction = {};
    if (!GetEntity().ActiveSelf()) return;
    Tween::StopAllOf(&GetEntity());
    if (immediately) return SwitchOff();
    Tween::Scale(EntityRef(), Vec3(0), SECONDS).OnRealTime().Then({this, &AddPointsBoosterContainerVisual::SwitchOff});
}

void AddPointsBoosterContainerVisual::SetBattleInteractableStatus(bool status) {
    activateBoosterButton->interactable = status;
}

void AddPointsBoosterContainerVisual::OnButtonBoosterClick() {
    // While no advert is ready, the AdNotReadyChecker answers the tap.
    if (const Ref<AdNotReadyChecker> advert = Get<AdNotReadyChecker>(); !advert || advert->IsReady())
        std::exchange(onAction, {})();
}
