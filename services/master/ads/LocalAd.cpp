/*
 * Keeps one advert screen for the whole program and steps through its list of games. Show copies
 * the template on the first call and reuses that copy; ShowNext then picks an entry, shows its
 * layout and starts a countdown. OnFrame runs the countdown and swaps the timer for the close
 * button when it ends. Hide switches the screen off and then raises OnHide.
 */
#include "services/master/ads/LocalAd.h"

#include "engine/platform/AppInfo.h"
#include "engine/platform/Outside.h"
#include "engine/render/CameraView.h"
#include "services/common/Network.h"

namespace Corvale::Master {

REGISTER(Corvale::Master::LocalAd)

static Ref<LocalAd> houseAdScreen;

Event<>& LocalAd::OnHide() {
    static Event<> onHide;
    return onHide;
}

std::string LocalAd::Ads::GetGameURL() const {
    const std::string& host = Assets::Settings<ServiceHosts>()->storePages;
    return host.empty() || applicationIdentifier.empty() ? ""
                                                         : host + "/store/apps/details?id=" + applicationIdentifier;
}
void LocalAd::Ads::ActivateAd(bool verticalOrientation) const {
    if (const Ref<Entity> layout = verticalOrientation ? verticalObj : horizontalObj) layout->SetActive(true);
}
void LocalAd::Ads::Deactivate() const {
    for (const Ref<Entity>& layout : {horizontalObj, verticalObj})
        if (layout) layout->SetActive(false);
}

bool LocalAd::IsUpright() { return ScreenSize::Get().x <= ScreenSize::Get().y; }

bool LocalAd::Show() {
    if (!houseAdScreen) {
        const Ref<Entity> screen = Templates::Load("LocalAd");
        const Ref<LocalAd> original = screen ? screen->Get<LocalAd>() : nullptr;
        // Nothing is stored on failure, so a later call tries the template again.
        if (!original || original->ads.empty()) return false;
        houseAdScreen = CloneOf(original);
        houseAdScreen->GetEntity().KeepOnLoad();
    }
    houseAdScreen->ShowNext();
    return true;
}

bool LocalAd::IsShown() { return houseAdScreen && houseAdScreen->GetEntity().Active(); }

void LocalAd::ShowNext() {
    const int count = int(ads.size());
    // Needs a list that is not empty, which Show has checked. The index starts at -1, so the first
    // show takes entry 0; with 3 entries, 2 wraps to 0. If the new index is 1 and entry 1 is the
    // running game, the next line moves on to 2.
    index = (index + 1) % count;
    if (ads[size_t(index)].CompareID(AppInfo::Identifier())) index = (index + 1) % count;
    for (const Ads& ad : ads) ad.Deactivate();
    ads[size_t(index)].ActivateAd(IsUpright());
    blockCloseWindowTimer = blockAdTimeMax;
    timerText->GetEntity().SetActive(true);
    closeAdButton->GetEntity().SetActive(false);
    GetEntity().SetActive(true);
}

void LocalAd::OnFrame() {
    if (blockCloseWindowTimer <= 0) return;
    blockCloseWindowTimer -= Time::RealDelta();  // real time, because the game is paused
    // The cast cuts off the fraction: from 6 seconds the label starts at 5, and it reads 0 during
    // the last second.
    timerText->text = std::to_string(int(blockCloseWindowTimer));
    if (blockCloseWindowTimer > 0) return;
    timerText->GetEntity().SetActive(false);
    closeAdButton->GetEntity().SetActive(true);
}

void LocalAd::Hide() {
    GetEntity().SetActive(false);
    for (const Ads& ad : ads) ad.Deactivate();
    // Must come last: if it were raised earlier, the rest of Hide would switch off what the
    // listener has just shown.
    OnHide().Raise();  // a listener may show the next one
}

void LocalAd::GoToUrl() {
    if (index < 0) return;
    const std::string address = ads[size_t(index)].GetGameURL();
    if (!address.empty()) Browser::Open(address);
}

}  // namespace Corvale::Master
