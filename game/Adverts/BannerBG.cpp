#include "game/Adverts/BannerBG.h"

#include "engine/platform/AdService.h"
#include "engine/ui/Interface.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"

using Corvale::Master::Ads;
using Lumenfold::Schedule::ScheduleManager;

REGISTER(BannerBG)

void BannerBG::Check(ContentCheck& check) const {
    check.Needs(bannerBG, "bannerBG");
    check.Needs(buttonClose, "buttonClose");
}

void BannerBG::OnStart() {
    buttonClose->onClick.Add(this, &BannerBG::Tapped);
    Ads::OnBannerState().Add(this, &BannerBG::OnBannerState);
    // Asks whether a banner is shown, not whether one is wanted: offline there is none.
    OnBannerState(AdService::IsBannerShown());
    UIManager::Instance()->OnVewShown.Add(this, &BannerBG::ViewsChanged);
    UIManager::Instance()->OnVewHidden.Add(this, &BannerBG::ViewsChanged);
    RefreshButton();
}

void BannerBG::OnBannerState(bool state) {
    bannerBG->GetEntity().SetActive(state);
    if (!state) return;
    constexpr float margin = 7;
    const float height = AdService::BannerHeight() + margin;
    bannerBG->SetSize({width + 4 * margin, height + heightAdded});
    bannerBG->position = {0, height + Interface::SafeArea().y / Interface::Unit()};
}

void BannerBG::SetEnableButtonClose(bool value) {
    isEnableButtonClose = value;
    RefreshButton();
}

/// Looks only in the next frame, because another window may be about to open.
void BannerBG::ViewsChanged() {
    ScheduleManager::Instance()->ScheduleNextFrame(this, {this, &BannerBG::RefreshButton});
}
void BannerBG::RefreshButton() {
    buttonClose->GetEntity().SetActive(isEnableButtonClose && !UIManager::Instance()->IsShowingSomething());
}
