/*
 * Connects the game's advert requests to the external service through one unit per kind of advert.
 * Initialize builds the units, starts the service and sets a five-second limit; whichever comes
 * first, the service's answer or the limit, raises OnInitialized. After that LoadAd starts a load
 * and polls until the advert is ready, and the Show methods ask ReadyUnit for a unit and pass it
 * the game's callbacks. Two flags keep the phases apart: isInitialized lets the game go on, while
 * serviceIsThere guards use of the units. Placements get the version on the way to the service and
 * lose it on the way back.
 */
#include "services/master/ads/AppLovinAds.h"

#include <algorithm>
#include <stdexcept>

#include "engine/audio/Audio.h"
#include "engine/platform/AppInfo.h"
#include "services/common/EngineEvents.h"
#include "services/master/ads/AdUnits.h"
#include "services/master/ads/LocalAd.h"

namespace Corvale::Master {

AppLovinAds::~AppLovinAds() {
    // The routines use this object's members after each wait, so they must not outlive it.
    for (RoutineHandle& wait : waits) wait.Stop();
}

void AppLovinAds::Initialize(const AdsSettings& given) {
    settings = given;
    const AppLovinSettings& ids = Settings();
    adUnits.emplace_back(AdType::Interstitial, std::make_unique<Interstitial>(ids.InterstitialId));
    adUnits.emplace_back(AdType::Rewarded, std::make_unique<Rewarded>(ids.RewardedId));
    adUnits.emplace_back(AdType::Banner, std::make_unique<Banner>(ids.BannerId, ids));
    adUnits.emplace_back(AdType::AppOpen, std::make_unique<AppOpen>(ids.AppOpenId));
    for (const auto& [type, unit] : adUnits) {
        unit->OnRevenuePaid.Add(
            Callback<const AdRevenueData&>(unit.get(), [this, type = type](const AdRevenueData& paid) {
                // The record arrives const, so a copy carries the placement as the game knows it,
                // without the version.
                AdRevenueData record = paid;
                record.Placement = GetPlacementForCallback(paid.Placement);
                OnAdRevenue.Raise(type, record);
            }));
        unit->OnError.Add(Callback<AdType, const std::string&, const std::string&>(
            unit.get(), [this](AdType kind, const std::string& placement, const std::string& message) {
                OnAdError.Raise(kind, GetPlacementForCallback(placement), message);
            }));
    }

    // The callback is owned by the first unit, so the units must be created before this line.
    // Listening begins before the service is started, so that an early answer is not missed.
    AdService::OnInitialized().Add(Callback<>(adUnits[0].second.get(), [this] { OnServiceInitialized(); }));
    AdService::Initialize(Settings().SdkKey);
    waits.push_back(RoutineRunner::Run(GoOnWithoutService()));
}

/// The game waits for this provider before it starts. If the service does not answer within five seconds, the game
/// starts without it, and adverts come later or not at all.
Routine AppLovinAds::GoOnWithoutService() {
    AWAIT(RealSeconds(5));
    if (isInitialized) co_return;
    Log::Warning("[Ads] the advertising service does not answer: going on without adverts");
    // Only this flag is set, not serviceIsThere: ReadyUnit keeps returning null, and requests to
    // show an advert are answered as failed until the service arrives.
    isInitialized = true;
    OnInitialized.Raise();
}

// May run after the time limit. If the service answers after 8 seconds, OnInitialized was already
// raised at 5; a LoadAd made at 6 left loadWanted set, so its unit is loaded here, and its polling
// routine then notices the advert.
void AppLovinAds::OnServiceInitialized() {
    if (serviceIsThere) return;
    serviceIsThere = true;
    // Passes on the choice that SetConsent could only store until now, before any unit starts to
    // load here.
    AdService::SetConsent(hasConsent, false);
    for (const auto& [type, unit] : adUnits) {
        if (!unit->IsIdValid()) continue;
        unit->InitializeInternal();
        if (unit->loadWanted) unit->Load();
    }
    if (isInitialized) return;
    isInitialized = true;
    OnInitialized.Raise();
}

AppLovinAds::AdUnit* AppLovinAds::ReadyUnit(AdType wanted) const {
    for (const auto& [type, unit] : adUnits)
        if (type == wanted && serviceIsThere && unit->IsReady()) return unit.get();
    return nullptr;
}

bool AppLovinAds::IsAdReady(AdType type) const { return ReadyUnit(type) != nullptr; }

// When nothing is initialized or the id is empty, the request ends here and onComplete is not
// called.
void AppLovinAds::LoadAd(AdType wanted, Callback<> onComplete) {
    if (!isInitialized) return;
    for (const auto& [type, unit] : adUnits) {
        if (type != wanted) continue;
        if (!unit->IsIdValid()) {
            Log::Warning(Format("ID of ad  {0} is not valid", EnumName(type)));
            return;
        }
        unit->loadWanted = true;
        unit->Load();
        // Drops the handles of finished routines, so that the list does not grow with every load.
        std::erase_if(waits, [](const RoutineHandle& wait) { return !wait.Running(); });
        waits.push_back(RoutineRunner::Run(WaitUntilLoaded(type, onComplete)));
    }
}

/// Waits in real time, because the game may be paused by a window in which the player waits for an advert.
Routine AppLovinAds::WaitUntilLoaded(AdType type, Callback<> onComplete) {
    // The first check comes after one second even if the advert is ready at once, and there is no
    // time limit. An advert that is ready after 2.4 seconds is noticed at the third check.
    do AWAIT(RealSeconds(1));
    while (!IsAdReady(type));
    AWAIT(NextFrame());
    OnAdLoaded.Raise(type);
    onComplete();
}

Vec4 AppLovinAds::GetBannerRect(float scaleFactor, float marginTop, float marginSides, float marginBottom) const {
    if (scaleFactor == 0) throw std::invalid_argument("Divide by zero: scaleFactor");
    if (Settings().BannerPosition != BannerPosition::BottomCenter) return Vec4(0);
    const float height = AdService::BannerHeight() * AdService::PixelsPerPoint();
    const float width = AdService::PixelsPerPoint() * float(Settings().BannerWidth);
    const float top = marginTop + height;
    // With 2 pixels per point, a banner of 320 by 50 points, margins of 10, 20 and 10, no safe
    // area and a scale of 2: height is 100, top 110, width 640, and the result is (0, 55, 330,
    // 60).
    return Vec4(0, top, width + marginSides, AdService::SafeAreaBottom() + marginBottom + top) / scaleFactor;
}

void AppLovinAds::SetConsent(bool isGiven) {
    hasConsent = isGiven;
    if (serviceIsThere) AdService::SetConsent(hasConsent, false);
}

void AppLovinAds::ShowBanner(const std::string& placement) {
    if (!isInitialized) return;
    if (AdUnit* banner = ReadyUnit(AdType::Banner))
        banner->Show([this] { OnBannerState.Raise(true); }, nullptr, GetPlacementForAd(placement));
    else
        OnAdRequestFailed.Raise(AdType::Banner, placement);
}

void AppLovinAds::HideBanner() {
    for (const auto& [type, unit] : adUnits) {
        if (type != AdType::Banner) continue;
        if (serviceIsThere) static_cast<Banner&>(*unit).Hide();
        // Queued instead of raised at once, so listeners hear of it from PumpCallbacks, behind
        // reports already waiting for the banner. This happens without the service too.
        unit->CallbacksQueue.push_back([this] { OnBannerState.Raise(false); });
    }
}

void AppLovinAds::ShowAppOpen(Callback<> callback, const std::string& placement) {
    if (!isInitialized) return callback();
    AdUnit* unit = ReadyUnit(AdType::AppOpen);
    if (!unit) {
        OnAdRequestFailed.Raise(AdType::AppOpen, placement);
        return callback();
    }
    OnAdStarted.Raise(AdType::AppOpen, placement);
    // Serves as both the shown and the failed function, because the caller gets no result and only
    // needs to know that it may go on.
    const auto ended = [this, callback, placement] {
        OnAdCompleted.Raise(AdType::AppOpen, placement);
        callback();
    };
    unit->Show(ended, ended, GetPlacementForAd(placement));
}

void AppLovinAds::ShowInterstitial(Callback<bool> callback, const std::string& placement) {
    if (!isInitialized) return callback(false);
    AdUnit* unit = ReadyUnit(AdType::Interstitial);
    if (!unit) {
        OnAdRequestFailed.Raise(AdType::Interstitial, placement);
        return callback(false);
    }
    OnAdStarted.Raise(AdType::Interstitial, placement);
    const auto shown = [this, callback, placement] {
        callback(true);
        OnAdCompleted.Raise(AdType::Interstitial, placement);
    };
    const auto failed = [callback] { callback(false); };
    unit->Show(shown, failed, GetPlacementForAd(placement));
}

void AppLovinAds::ShowRewarded(Callback<bool> callback, const std::string& placement) {
    if (!isInitialized) return callback(false);
    // The cast relies on Initialize storing a Rewarded under this type; a null pointer stays null.
    auto* unit = static_cast<Rewarded*>(ReadyUnit(AdType::Rewarded));
    if (!unit) {
        OnAdRequestFailed.Raise(AdType::Rewarded, placement);
        return callback(false);
    }
    OnAdStarted.Raise(AdType::Rewarded, placement);
    const auto ended = [this, callback, placement](bool rewarded) {
        callback(rewarded);
        if (rewarded) OnAdCompleted.Raise(AdType::Rewarded, placement);
    };
    // Must be set before Show. Being shown does not earn the reward, so Show gets no function for
    // that case, and success is reported through this callback alone.
    unit->rewardReceivedCallback = ended;
    const auto failed = [ended] { ended(false); };
    unit->Show(nullptr, failed, GetPlacementForAd(placement));
}

/// Mutes and pauses the game while the advert for our own games is shown. If there is a second request during that
/// time, the state from before the first one must be restored at the end, so it is not saved again.
void AppLovinAds::ShowLocalAd(Callback<bool> callback, const std::string& placement) {
    // Must be read before LocalAd::Show, which would make the first request look like a second
    // one.
    const bool isJoining = LocalAd::IsShown();
    if (!isJoining && !LocalAd::Show()) return callback(false);
    localAdRequests.push_back([this, callback, placement] {
        OnLocalAdCompleted.Raise(placement);
        callback(true);
    });
    if (isJoining) return;

    const float volume = Audio::GlobalVolume(), timeScale = Time::Scale();
    const bool wasPaused = Audio::IsPaused();
    Audio::SetGlobalVolume(0);
    Audio::SetPaused(true);
    Time::SetScale(0);
    const Object* owner = adUnits.empty() ? nullptr : adUnits[0].second.get();
    localAdHidden = Callback<>(owner, [this, volume, timeScale, wasPaused] {
        // Removed first, or the next local advert would also run this handler with the old values.
        LocalAd::OnHide().Remove(localAdHidden);
        Audio::SetGlobalVolume(volume);
        Audio::SetPaused(wasPaused);
        Time::SetScale(timeScale);
        // The list is emptied before the answers run, so a request made inside an answer goes into
        // a fresh list. Sound and time are already restored by then.
        for (const auto& answer : std::exchange(localAdRequests, {})) answer();
    });
    LocalAd::OnHide().Add(localAdHidden);
}

void AppLovinAds::SetAgeRestriction(bool restricted) {
    // Id() reads this flag at each call, so existing units switch to the other id without being
    // rebuilt.
    for (const auto& [type, unit] : adUnits) unit->IsAgeRestriction = restricted;
}

void AppLovinAds::PumpCallbacks() {
    for (const auto& [type, unit] : adUnits) unit->PumpCallbacks();
}

std::string AppLovinAds::GetPlacementForAd(const std::string& placement) const {
    if (placement.empty() || !Settings().AddVersionToPlacement) return placement;
    return placement + "_" + AppInfo::Version();
}

/// Length of a version such as "_1.2.3.4" at that place in the text; 0 when there is none.
static size_t VersionAt(const std::string& text, size_t start) {
    if (text[start] != '_') return 0;
    size_t at = start + 1;
    for (int group = 0; group < 4; ++group) {
        // Each group after the first needs a dot before it; the size is tested first, so the text
        // is not read past its end.
        if (group > 0 && (at >= text.size() || text[at++] != '.')) return 0;
        const size_t first = at;
        while (at < text.size() && text[at] >= '0' && text[at] <= '9') ++at;
        if (at == first) return 0;
    }
    return at - start;
}

std::string AppLovinAds::GetPlacementForCallback(const std::string& placement) const {
    if (placement.empty() || !Settings().AddVersionToPlacement) return placement;
    std::string plain;
    for (size_t at = 0; at < placement.size();) {
        const size_t version = VersionAt(placement, at);
        if (version == 0) plain += placement[at];
        at += std::max<size_t>(version, 1);
    }
    return plain;
}

}  // namespace Corvale::Master
