#include "game/Adverts/InactivityAdsWarning.h"

#include <cmath>

#include "services/ad-break/AdBreak.h"

namespace Game::Scripts::UI {

using Corvale::AdBreak::AdBreak;

REGISTER(Game::Scripts::UI::InactivityAdsWarning)

Routine InactivityAdsWarning::InitializeAsync() {
    rectTransform = Get<Element>();
    targetXPosition = rectTransform->position.x;
    AdBreak::AdBreakTimers().CountdownTimer().OnEnd.Add(this, &InactivityAdsWarning::Hide);
    AdBreak::InactivityTimers().CountdownTimer().OnEnd.Add(this, &InactivityAdsWarning::Hide);
    InterstitialAds::Instance()->OnStartTimerAds.Add(this, &InactivityAdsWarning::Show);
    InterstitialAds::Instance()->OnCancelTimerAds.Add(this, &InactivityAdsWarning::Hide);
    Hide();
    isInitialized = true;
    co_return;
}

void InactivityAdsWarning::Show(AdsWarningTimer kind) {
    if (isTimerRunning) return;
    isTimerRunning = true;
    adsWarningTimerType = kind;
    ShowSeconds();
    GetEntity().SetActive(true);
    rectTransform->position.x = 0;
    Tween::To(rectTransform, &Element::position, Vec2(targetXPosition, rectTransform->position.y), showAnimationTime)
        .OnRealTime();
}

void InactivityAdsWarning::Hide() {
    isTimerRunning = false;
    GetEntity().SetActive(false);
}

float InactivityAdsWarning::GetTimeLeft() const {
    const bool isAdBreak = adsWarningTimerType == AdsWarningTimer::AdBreak;
    return (isAdBreak ? AdBreak::AdBreakTimers() : AdBreak::InactivityTimers()).CountdownTimer().TimeLeft();
}

void InactivityAdsWarning::ShowSeconds() { counterLabel->text = std::to_string(int(std::ceil(GetTimeLeft()))); }

void InactivityAdsWarning::OnFrame() {
    if (!isTimerRunning) return;
    ShowSeconds();
    if (GetTimeLeft() <= 0) Hide();
}

}  // namespace Game::Scripts::UI
