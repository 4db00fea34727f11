// Script commands of the packages, which also work without the game: for adverts and for what the player owns.
#include "engine/script/ScriptWords.h"

#include <algorithm>
#include <utility>

#include "engine/platform/AdService.h"
#include "services/ad-break/AdBreak.h"
#include "services/iap/Api.h"
#include "services/master/ads/Ads.h"

namespace Corvale {

namespace {

std::string serviceAnswer = "none";

using Words = std::vector<std::string>;

SCRIPT_COMMAND("advert KIND PLACEMENT", [](ScriptRun& run, const Words& words) {
    serviceAnswer = "none";
    const Callback<bool> hear(nullptr, [](bool shown) { serviceAnswer = shown ? "shown" : "refused"; });
    const std::optional<Master::AdType> kind = EnumValue<Master::AdType>(words[1]);
    if (kind == Master::AdType::Rewarded)
        Master::Ads::ShowRewarded(hear, words[2]);
    else if (kind == Master::AdType::Interstitial)
        Master::Ads::ShowInterstitialWithoutCooldown(hear, words[2]);
    else
        run.Fail("kinds: Interstitial, Rewarded");
})

/// Seconds until the next advert of these timers; empty while they do not run.
Node SecondsUntilAdvert(AdBreak::Timers& timers) {
    const float countdown = timers.CountdownTimer().TimeLeft();
    if (timers.CountdownTimer().IsRunning()) return Node(countdown);
    return timers.WarningTimer().IsRunning() ? Node(timers.WarningTimer().TimeLeft() + countdown) : Node("none");
}
SCRIPT_READING("adbreak", [](const Words&) { return SecondsUntilAdvert(AdBreak::AdBreak::AdBreakTimers()); })
SCRIPT_READING("inactivity", [](const Words&) { return SecondsUntilAdvert(AdBreak::AdBreak::InactivityTimers()); })

/// The times at which interstitial adverts were shown, in real seconds since the start.
std::vector<double> interruptions;
[[maybe_unused]] const bool isCounting = [] {
    AdService::On(AdFormat::Interstitial).onDisplayed.Add(Callback<const std::string&>(nullptr, [](const std::string&) {
        interruptions.push_back(Time::RealNow());
    }));
    return true;
}();
SCRIPT_READING("interruptions", [](const Words&) { return Node(int(interruptions.size())); })
SCRIPT_READING("undisturbed", [](const Words&) {  // the shortest time without an interstitial advert, in real seconds
    double shortest = Time::RealNow(), last = 0;
    for (const double then : interruptions) shortest = std::min(shortest, then - std::exchange(last, then));
    return Node(shortest);
})

SCRIPT_READING("answered", [](const Words&) { return Node(serviceAnswer); })
SCRIPT_READING("owned PRODUCT", [](const Words& words) {
    return Node(IAP::API::IsInitialized() && IAP::API::IsActive(IAP::API::ConvertNameToShopProduct(words[1])));
})

}  // namespace

}  // namespace Corvale
