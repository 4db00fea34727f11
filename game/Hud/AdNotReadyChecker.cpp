#include "game/Hud/AdNotReadyChecker.h"

#include <cmath>

#include "engine/ui/Canvas.h"
#include "services/master/ads/Ads.h"

REGISTER(AdNotReadyChecker)

void AdNotReadyChecker::OnStart() { button = Get<Button>(); }

void AdNotReadyChecker::OnFrame() {
    if (!prevState && circle)
        circle->SetLocalRotation(FromAxis(FORWARD, float(-360 * std::fmod(Time::RealNow(), 1.0))));
    if (timer > 0) {
        timer -= Time::RealDelta();
        return;
    }
    timer = POLL_SECONDS;
    using namespace Corvale::Master;
    const bool isReady = Ads::IsAdReady(AdType::Rewarded);
    if (isReady != prevState) ApplyState(isReady);
}

void AdNotReadyChecker::ApplyState(bool isReady) {
    prevState = isReady;
    if (button) {
        button->onClick.RemoveAll(this, &AdNotReadyChecker::ShowNoAds);
        if (!isReady) button->onClick.Add(this, &AdNotReadyChecker::ShowNoAds);
    }
    SwitchAuthoredCalls(isReady);
    if (tv) tv->SetActive(isReady);
    if (circle) circle->SetActive(!isReady);
    if (isReady) HideMessage();
}

void AdNotReadyChecker::SwitchAuthoredCalls(bool isOn) const {
    if (!button) return;
    for (SceneCall& call : button->onClick.authored) call.enabled = isOn;
}

void AdNotReadyChecker::ShowNoAds() {
    if (message && GetInParents<Canvas>()) message->SetActive(true);
}
void AdNotReadyChecker::HideMessage() {
    if (message) message->SetActive(false);
}
