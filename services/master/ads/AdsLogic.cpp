#include "services/master/ads/AdsLogic.h"

#include <algorithm>
#include <bitset>

namespace Corvale::Master {

std::string AdsState::Text() const {
    const std::string bits = std::bitset<32>(unsigned(NoAdsReasons)).to_string();
    return Format("time = {0} | pause time = {1} | inter time = {2} | inter cd = {3} | no ads = {4}", Time,
                  LastPausedTime, LastInterstitialTime, InterstitialCooldown,
                  bits.substr(std::min(bits.find('1'), bits.size() - 1)));
}

AdsState AdsLogic::InitializeState(const AdsSettings& settings, IAdsProvider& provider, ISave& save, float time,
                                   bool isInternetReachable) {
    const bool firstOpen = !save.HasKey(FIRST_OPEN);
    AdsState state;
    state.Time = state.LastInterstitialTime = state.LastPausedTime = time;
    state.InternetReachable = isInternetReachable;
    state.FirstInterFirstSession = firstOpen;
    state.ShowBanner = settings.ShowBannerOnStart;
    state.InterstitialCooldown = float(firstOpen ? settings.FirstInterFirstSessionCooldown : settings.InterCooldown);
    if (firstOpen) save.SetInt(FIRST_OPEN, 1);

    provider.Initialize(settings);
    provider.SetAgeRestriction(save.GetInt(AGE_RESTRICTION, 0) == 1);
    return state;
}

static void PreloadFrom(size_t index, const AdsSettings& settings, AdsState& state, IAdsProvider& provider) {
    if (index >= settings.AppLovin.AutoLoad.size()) return;
    const AdType kind = settings.AppLovin.AutoLoad[index];
    const auto onLoaded = [index, kind, &settings, &state, &provider] {
        AdsLogic::Log(settings, Format("{0} loaded!", EnumName(kind)));
        if (kind == AdType::Banner && state.ShowBanner && !state.NoAdsActive()) provider.ShowBanner();
        PreloadFrom(index + 1, settings, state, provider);
    };
    AdsLogic::Log(settings, Format("{0} loading...", EnumName(kind)));
    provider.LoadAd(kind, Callback<>(nullptr, onLoaded));
}

void AdsLogic::PreloadAds(const AdsSettings& settings, AdsState& state, IAdsProvider& provider) {
    PreloadFrom(0, settings, state, provider);
}

bool AdsLogic::IsAdReady(const AdsState& state, const AdsSettings& settings, const IAdsProvider& provider,
                         AdType adType) {
    switch (adType) {
        case AdType::Rewarded:
            if (!state.AllRewardsFallback) return provider.IsAdReady(AdType::Rewarded);
            return state.SkipModeActive || provider.IsAdReady(AdType::Rewarded) ||
                   provider.IsAdReady(AdType::Interstitial);
        case AdType::Interstitial:
            if (state.Time - state.LastInterstitialTime < state.InterstitialCooldown) return false;
            if (!state.InternetReachable && settings.FakeAdIfNotInterstitial) return true;
            break;
        default: break;
    }
    return state.SkipModeActive || provider.IsAdReady(adType);
}

void AdsLogic::ShowInterstitial(const AdsSettings& settings, AdsState& state, IAdsProvider& provider,
                                Callback<bool> callback, const std::string& placement) {
    Log(settings, Format("Show inter | {0}", state.Text()));
    if (state.InterstitialCooldown <= state.Time - state.LastInterstitialTime)
        ShowInterstitialWithoutCooldown(settings, state, provider, callback, placement);
    else
        callback(false);
}

static void RestartCooldown(AdsState& state, int seconds) {
    state.LastInterstitialTime = state.Time;
    state.FirstInterFirstSession = false;
    state.InterstitialCooldown = float(seconds);
}

void AdsLogic::ShowInterstitialWithoutCooldown(const AdsSettings& settings, AdsState& state, IAdsProvider& provider,
                                               Callback<bool> callback, const std::string& placement) {
    const auto finish = [&settings, &state, callback](bool shown) {
        Log(settings, Format("Interstitial completed with {0} | {1}", shown, state.Text()));
        if (shown) RestartCooldown(state, settings.InterCooldown);
        callback(shown);
    };
    Log(settings, Format("Show inter w/o cooldown | {0}", state.Text()));
    if (state.SkipModeActive || state.NoAdsActive()) return finish(true);

    const std::string place = VerifyPlacementNotEmpty(placement, settings);
    if (provider.IsAdReady(AdType::Interstitial))
        provider.ShowInterstitial(Callback<bool>(nullptr, finish), place);
    else if (!state.InternetReachable && settings.FakeAdIfNotInterstitial)
        provider.ShowLocalAd(Callback<bool>(nullptr, finish), place);
    else
        finish(false);
}

/// Wraps the callback of a rewarded advert: its end delays the next interstitial, even if the player has earned no
/// reward.
static Callback<bool> EndOfReward(const AdsSettings& settings, AdsState& state, Callback<bool> callback) {
    return Callback<bool>(nullptr, [&settings, &state, callback](bool rewarded) {
        AdsLogic::Log(settings, Format("Reward completed with {0} | {1}", rewarded, state.Text()));
        if (settings.DropInterTimerAfterRewarded) RestartCooldown(state, settings.InterCooldownAfterReward);
        callback(rewarded);
    });
}

void AdsLogic::ShowRewarded(const AdsSettings& settings, AdsState& state, IAdsProvider& provider,
                            Callback<bool> callback, const std::string& placement) {
    Log(settings, Format("Show reward | {0}", state.Text()));
    if (state.AllRewardsFallback) return ShowRewardedWithFallback(settings, state, provider, callback, placement);
    if (state.SkipModeActive) return callback(true);
    if (!provider.IsAdReady(AdType::Rewarded)) return callback(false);
    state.PausedByAppOpenOrReward = true;
    provider.ShowRewarded(EndOfReward(settings, state, callback), VerifyPlacementNotEmpty(placement, settings));
}

void AdsLogic::ShowRewardedWithFallback(const AdsSettings& settings, AdsState& state, IAdsProvider& provider,
                                        Callback<bool> callback, const std::string& placement) {
    Log(settings, Format("Show reward with fallback | {0}", state.Text()));
    if (state.SkipModeActive) return callback(true);
    const std::string place = VerifyPlacementNotEmpty(placement, settings);
    const Callback<bool> end = EndOfReward(settings, state, callback);
    if (provider.IsAdReady(AdType::Rewarded)) {
        state.PausedByAppOpenOrReward = true;
        provider.ShowRewarded(end, place);
    } else if (provider.IsAdReady(AdType::Interstitial)) {
        provider.ShowInterstitial(end, place);
    } else {
        end(false);
    }
}

void AdsLogic::ShowAppOpen(const AdsSettings& settings, AdsState& state, IAdsProvider& provider) {
    if (!settings.AppOpenAdsActive || state.SkipModeActive || state.NoAdsActive())
        return Log(settings, "AppOpen not shown. Condition is false");
    if (!provider.IsAdReady(AdType::AppOpen)) return Log(settings, "AppOpen not shown. Is not ready");
    state.PausedByAppOpenOrReward = true;
    const auto logEnd = [&settings, &state] { Log(settings, Format("App open completed | {0}", state.Text())); };
    provider.ShowAppOpen(Callback<>(nullptr, logEnd), settings.AppOpenPlacement);
    Log(settings, "AppOpen shown.");
}

void AdsLogic::ShowBanner(const AdsSettings& settings, AdsState& state, IAdsProvider& provider,
                          const std::string& placement) {
    if (state.SkipModeActive || state.NoAdsActive()) return;
    const std::string place = placement.empty() ? settings.BannerDefaultPlacement : placement;
    state.ShowBanner = true;
    if (provider.IsAdReady(AdType::Banner)) return provider.ShowBanner(place);
    const auto show = [&state, &provider, place] {
        if (state.ShowBanner && !state.NoAdsActive()) provider.ShowBanner(place);
    };
    provider.LoadAd(AdType::Banner, Callback<>(nullptr, show));
}

void AdsLogic::HideBanner(AdsState& state, IAdsProvider& provider) {
    state.ShowBanner = false;
    provider.HideBanner();
}

void AdsLogic::OnPause(const AdsSettings& settings, AdsState& state, IAdsProvider& provider, bool pause, float time) {
    state.Time = time;
    const float elapsed = state.Time - state.LastPausedTime;
    Log(settings,
        Format("On pause:{0} {1} | elapsed:{2} | appopen cd:{3} | {4}", pause,
               state.PausedByAppOpenOrReward ? "by app open" : "", elapsed, settings.AppOpenAdsCooldown, state.Text()));
    if (pause)
        state.LastPausedTime = state.Time;
    else if (state.SkipNextAppOpen)
        state.SkipNextAppOpen = false;
    else if (!state.PausedByAppOpenOrReward && elapsed > float(settings.AppOpenAdsCooldown))
        ShowAppOpen(settings, state, provider);
}

void AdsLogic::OnUpdate(AdsState& state, IAdsProvider& provider, float time, bool internetReachable) {
    state.Time = time;
    state.InternetReachable = internetReachable;
    provider.PumpCallbacks();
}

void AdsLogic::OnAdCompleted(const AdsSettings& settings, AdsState& state, const IAdsProvider&, AdType adType) {
    Log(settings, Format("{0} completed | since pause: {1}", EnumName(adType), state.Time - state.LastPausedTime));
    state.PausedByAppOpenOrReward = false;
}

void AdsLogic::AddNoAdsReasons(AdsState& state, int reasons, IAdsProvider& provider) {
    state.NoAdsReasons |= reasons;
    provider.HideBanner();
}

void AdsLogic::RemoveNoAdsReasons(AdsState& state, int reasons, const AdsSettings& settings, IAdsProvider& provider) {
    state.NoAdsReasons &= ~reasons;
    if (!state.NoAdsActive() && settings.ShowBannerOnStart) provider.ShowBanner();
}

void AdsLogic::SetAgeRestriction(IAdsProvider& provider, ISave& save, bool flag) {
    save.SetInt(AGE_RESTRICTION, flag ? 1 : 0);
    provider.SetAgeRestriction(flag);
}

void AdsLogic::UpdateCurrentInterCooldowns(AdsState& state, float firstInterFirstSession, float other) {
    state.InterstitialCooldown = state.FirstInterFirstSession ? firstInterFirstSession : other;
}

float AdsLogic::GetInterstitialCooldownRemainder(const AdsState& state) {
    return std::max(0.0f, state.InterstitialCooldown - (state.Time - state.LastInterstitialTime));
}

std::string AdsLogic::VerifyPlacementNotEmpty(const std::string& placement, const AdsSettings& settings) {
    return placement.empty() ? settings.AdsDefaultPlacement : placement;
}

void AdsLogic::Log(const AdsSettings& settings, const std::string& message) {
    if (settings.Log) engine::Log::Info("[Ads] " + message);
}

}  // namespace Corvale::Master
