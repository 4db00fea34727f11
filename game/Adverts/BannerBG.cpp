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
    OnBannerState(AdService::IsBannerShown());  // not whether one is wanted: offline there is none to frame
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

/// A frame later: another window may be taking its place.
void BannerBG::ViewsChanged() {
    ScheduleManager::Instance()->ScheduleNextFrame(this, {this, &BannerBG::RefreshButton});
}
void BannerBG::RefreshButton() {
    buttonClose->GetEntity().SetActive(isEnableButtonClose && !UIManager::Instance()->IsShowingSomething());
}
