#pragma once
#include "engine/tween/Tween.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "game/Adverts/InterstitialAds.h"

namespace Game::Scripts::UI {

/// The seconds that are left until a full-screen advert, in the HUD. Serves both kinds of warning.
class InactivityAdsWarning final : public Component, public IBootstrapService {
public:
    void Show(AdsWarningTimer kind);
    void Hide();
    float GetTimeLeft() const;

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    void OnFrame() override;

    // Set in the scene; its element stands where the warning comes to rest.
    float showAnimationTime = 0.2f;
    Ref<Label> counterLabel;
    FIELDS(showAnimationTime, counterLabel)
    void Check(ContentCheck& check) const override { check.Needs(counterLabel, "counterLabel"); }

private:
    void ShowSeconds();

    Ref<Element> rectTransform;
    float targetXPosition = 0;
    bool isTimerRunning = false, isInitialized = false;
    AdsWarningTimer adsWarningTimerType = AdsWarningTimer::AdBreak;
};

}  // namespace Game::Scripts::UI
