/*
 * Measures play time and idle time with two `Timers` pairs, each a warning followed by a
 * countdown. Once the advert provider is ready, the settings are loaded and `AdBreak::Initialize`
 * builds the timers and hooks up the engine events. From then on the frame event ticks both pairs,
 * and pause and focus events halt or resume them. A completed advert restarts both. The listeners
 * and `AdBreak` share one `AdBreakState`.
 */
#include "services/ad-break/AdBreak.h"

#include <memory>

#include "engine/input/Input.h"
#include "services/common/EngineEvents.h"
#include "services/master/ads/Ads.h"

namespace Corvale::AdBreak {

REGISTER(Corvale::AdBreak::AdBreakSettings)

using Master::Ads;
using Master::AdTypes;

void Timers::Initialize() {
    // The listener holds `this`, so a `Timers` object must stay at its address after this call.
    // `AdBreakState` ensures that by keeping it behind a pointer.
    warningTimer.OnEnd.Add(Callback<>(nullptr, [this] { countdownTimer.Start(); }));
}

void Timers::UseConfig(const TimersConfig& newConfig) {
    config = newConfig;
    hasConfig = true;
    warningTimer.SetDuration(config.WarningTime);
    countdownTimer.SetDuration(config.CountdownTime);
    Reset();
}

void Timers::Start() {
    if (hasConfig) warningTimer.Start();
}

void Timers::StartCountdown() {
    if (!hasConfig) return;
    // A warning left running would end later and start the countdown a second time.
    warningTimer.Stop();
    countdownTimer.Start();
}

// Begins a whole new period: the countdown must stand still until the warning has run out again.
// With times of 50 and 10, the countdown ends 60 seconds later.
void Timers::Restart() {
    if (!hasConfig) return;
    warningTimer.Restart();
    countdownTimer.Reset();
    countdownTimer.Stop();
}

namespace {

struct AdBreakState {
    Ref<const AdBreakSettings> settings;  // null after the game that read them has ended
    std::unique_ptr<Timers> adBreakTimers = std::make_unique<Timers>();
    std::unique_ptr<Timers> inactivityTimers = std::make_unique<Timers>();
    // Separate, because the window may have the focus while the game is paused.
    bool isPaused = false, isUnfocused = false;
    bool skipFrame = false;  // the first frame after a pause is as long as the pause and must not count
    bool isInitialized = false;
    Event<> onInitialized;

    static AdBreakState& Get() {
        static AdBreakState state;
        return state;
    }
};

void OnAdBreakUpdate(float) {
    AdBreakState& state = AdBreakState::Get();
    if (!state.settings || (!state.settings->ignoreNoAds && Ads::HasAnyNoAdsReason())) return;
    // Reads and clears the flag in one step, so a single frame is dropped, however many pause and
    // focus events came before it.
    if (std::exchange(state.skipFrame, false)) return;

    // The event's own value is game time and 0 while the game is paused; with real time the
    // periods go on.
    const float seconds = Time::RealDelta();
    state.adBreakTimers->Tick(seconds);
    // Held input sets the idle period back. Once the countdown runs, input no longer interrupts it
    // and the timers tick on.
    if (Input::AnyHeld() && !state.inactivityTimers->CountdownTimer().IsRunning())
        state.inactivityTimers->Reset();
    else
        state.inactivityTimers->Tick(seconds);
}

// `reason` refers to one of the two flags in the state, so it must be written before `isAway` is
// worked out. The timers resume only when both flags are clear: after a pause with loss of focus,
// the end of the pause alone leaves them paused.
void RestWhileAway(bool& reason, bool holds) {
    AdBreakState& state = AdBreakState::Get();
    reason = holds;
    state.skipFrame = true;
    const bool isAway = state.isPaused || state.isUnfocused;
    for (Timers* timers : {state.adBreakTimers.get(), state.inactivityTimers.get()})
        isAway ? timers->Pause() : timers->Resume();
}
void OnAdBreakPause(bool paused) { RestWhileAway(AdBreakState::Get().isPaused, paused); }
void OnAdBreakFocus(bool focused) { RestWhileAway(AdBreakState::Get().isUnfocused, !focused); }

/// For players without adverts: no advert ends the period, so the next one is started here.
void OnAdBreakCountdownEnd() {
    if (Ads::HasAnyNoAdsReason()) AdBreak::RestartTimers();
}

void OnAnyAdCompleted(const std::string&) { AdBreak::RestartTimers(); }

}  // namespace

void AdBreak::Initialize(const AdBreakSettings& settings) {
    AdBreakState& state = AdBreakState::Get();
    state.settings = &settings;
    state.isPaused = state.isUnfocused = false;
    // New objects carry no listeners from an earlier call. References that callers got before this
    // point belong to the old timers, so they must be fetched again.
    state.adBreakTimers = std::make_unique<Timers>();
    state.inactivityTimers = std::make_unique<Timers>();
    for (Timers* timers : {state.adBreakTimers.get(), state.inactivityTimers.get()}) timers->Initialize();

    // Missing times in the settings must not keep the game from starting; these timers then do nothing.
    const auto useDefault = [](Timers& timers, const TimersConfig* config, const char* which) {
        if (config)
            timers.UseConfig(*config);
        else
            Log::Error(Format("[AdBreak] no default config for the {0} timers: they stay idle", which));
    };
    useDefault(*state.adBreakTimers, settings.GetAdBreakTimersDefaultConfig(), "ad break");
    useDefault(*state.inactivityTimers, settings.GetInactivityTimersDefaultConfig(), "inactivity");

    // Removing first keeps a repeated `Initialize` from registering a listener twice, which would
    // tick the timers twice in a frame.
    const auto listen = [](auto& event, auto listener) { event.RemoveAll(listener), event.Add(listener); };
    listen(EngineEvents::OnUpdate(), &OnAdBreakUpdate);
    listen(EngineEvents::OnFocus(), &OnAdBreakFocus);
    listen(EngineEvents::OnPause(), &OnAdBreakPause);
    Ads::AddCompletedCallback(AdTypes::All, Callback<const std::string&>(&OnAnyAdCompleted));
    if (settings.autoStart) StartTimers();
    for (Timers* timers : {state.adBreakTimers.get(), state.inactivityTimers.get()})
        timers->CountdownTimer().OnEnd.Add(&OnAdBreakCountdownEnd);
    state.isInitialized = true;
    state.onInitialized.Raise();
}

bool AdBreak::IsInitialized() { return AdBreakState::Get().isInitialized; }
Event<>& AdBreak::OnInitialized() { return AdBreakState::Get().onInitialized; }
Timers& AdBreak::AdBreakTimers() { return *AdBreakState::Get().adBreakTimers; }
Timers& AdBreak::InactivityTimers() { return *AdBreakState::Get().inactivityTimers; }

void AdBreak::StartTimers() { AdBreakTimers().Start(), InactivityTimers().Start(); }
void AdBreak::StartAdBreakCountdown() { AdBreakTimers().StartCountdown(); }
void AdBreak::StartInactivityCountdown() { InactivityTimers().StartCountdown(); }
void AdBreak::RestartTimers() { AdBreakTimers().Restart(), InactivityTimers().Restart(); }

void AdBreak::UseAdBreakConfig(const std::string& id) {
    if (const TimersConfig* config = AdBreakState::Get().settings->TryGetAdBreakTimersConfig(id))
        AdBreakTimers().UseConfig(*config);
}
void AdBreak::UseInactivityConfig(const std::string& id) {
    if (const TimersConfig* config = AdBreakState::Get().settings->TryGetInactivityTimersConfig(id))
        InactivityTimers().UseConfig(*config);
}

// ---- start of the package ----

static void InitializeFromAsset() {
    // Static, because the state still refers to it after this function returns. Its config lists
    // are empty, so both pairs stay idle.
    static const AdBreakSettings defaults;
    Ads::Provider().OnInitialized.Remove(&InitializeFromAsset);
    const Ref<AdBreakSettings> settings = Assets::Load<AdBreakSettings>(AdBreakSettings::AssetName);
    if (!settings) Log::Error("[AdBreak] no settings: no ad breaks");
    AdBreak::Initialize(settings ? *settings : defaults);
}

static void StartAdBreaks() {
    if (Ads::Provider().IsInitialized())
        InitializeFromAsset();
    else
        Ads::Provider().OnInitialized.Add(&InitializeFromAsset);
}
LOAD_HOOK(20, StartAdBreaks)  // after the `master` package, because it needs the provider for adverts

}  // namespace Corvale::AdBreak
