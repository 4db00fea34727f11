/*
 * Plays an advertising service in memory, with timers instead of a network. Load and Show put
 * their answers into a queue; Advance delivers these, runs the clock of the full-screen advert and
 * can close it. The calls must come in the order Initialize, Advance until initialised, Load,
 * Advance until ready, Show. All functions share one state, and listeners may call back into it,
 * so changes are stored before the events that tell of them.
 */
#include "engine/platform/AdService.h"

#include <map>
#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "engine/platform/LateAnswers.h"

namespace engine {

struct AdServiceState {
    using Unit = std::pair<AdFormat, std::string>;

    bool asked = false, initialized = false;
    float secondsAsked = 0;
    Event<> onInitialized;
    std::map<AdFormat, AdService::Notices> notices;
    LateAnswers answers;
    // A unit is in at most one of the two sets. A failed load leaves it in neither, so it can be
    // loaded again.
    std::set<Unit> loading, ready;
    std::optional<AdService::Screen> screen;
    std::string shownBanner;
    bool hasConsent = false;
    AdService::BannerLook bannerLook;
    Event<bool> onFullScreen;
    AdService::Mood mood = AdService::Mood::Works;
    float delay = 0;
    bool closesByItself = false;
    int shown = 0;
    float pixelsPerPoint = 1, safeAreaBottom = 0;

    static std::optional<AdServiceState>& Slot() {
        static std::optional<AdServiceState> state;
        return state;
    }
    static AdServiceState& Get() {
        if (!Slot()) Slot().emplace();
        return *Slot();
    }

    bool HasTakenItsTime(float realSeconds) { return (secondsAsked += realSeconds) >= delay; }

    // The delay is read when the question is asked: with a delay of 2, a load answers after 2.5
    // seconds, and a later SetDelay does not change that.
    void AnswerAfter(float seconds, std::function<void()> give) { answers.Add(seconds + delay, std::move(give)); }

    AdImpression Impression(const AdService::Screen& advert) {
        // Indexed by the value of AdFormat, so the order must match the enum.
        static const char* const formats[] = {"INTER", "REWARDED", "APPOPEN", "BANNER"};
        return {advert.unitId,
                advert.placement,
                "standin",
                "standin_" + std::to_string(int(advert.format)),
                formats[int(advert.format)],
                "exact",
                "test_" + std::to_string(++shown),
                "US",
                0};
    }

    // The mood counts at the time of the answer, not of the Load. The unit leaves `loading` first,
    // so a listener to onLoadFailed can call Load again at once.
    void FinishLoading(const Unit& unit) {
        loading.erase(unit);
        AdService::Notices& on = notices[unit.first];
        if (mood == AdService::Mood::Offline) {
            on.onLoadFailed.RaiseGuarded(unit.second, {-1000, "no connection", ""});
        } else if (mood == AdService::Mood::NoFill) {
            on.onLoadFailed.RaiseGuarded(unit.second, {204, "no fill", ""});
        } else {
            ready.insert(unit);
            on.onLoaded.RaiseGuarded(unit.second);
        }
    }

    // Needs an advert on screen, because it dereferences the optional. The screen is emptied
    // before the events, so a listener can already show the next advert.
    void Hide() {
        const AdService::Screen closed = *std::exchange(screen, std::nullopt);
        onFullScreen.RaiseGuarded(false);
        notices[closed.format].onHidden.RaiseGuarded(closed.unitId);
    }
};

void AdService::Initialize(const std::string&) { AdServiceState::Get().asked = true; }
bool AdService::IsInitialized() { return AdServiceState::Get().initialized; }
Event<>& AdService::OnInitialized() { return AdServiceState::Get().onInitialized; }
AdService::Notices& AdService::On(AdFormat format) { return AdServiceState::Get().notices[format]; }

void AdService::Load(AdFormat format, const std::string& unitId) {
    AdServiceState& state = AdServiceState::Get();
    const AdServiceState::Unit unit{format, unitId};
    // Before the service is initialised, a request is dropped without an answer. insert also tells
    // whether the unit is already loading, so a repeated Load gives one answer.
    if (!state.initialized || state.ready.contains(unit) || !state.loading.insert(unit).second) return;
    state.AnswerAfter(0.5f, [unit] { AdServiceState::Get().FinishLoading(unit); });
}

bool AdService::IsReady(AdFormat format, const std::string& unitId) {
    return AdServiceState::Get().ready.contains({format, unitId});
}

void AdService::Show(AdFormat format, const std::string& unitId, const std::string& placement) {
    AdServiceState& state = AdServiceState::Get();
    Screen advert{format, unitId, placement};
    if (format == AdFormat::Banner) {
        // A banner that is not ready leaves the current one in place, and showing the same one
        // again pays nothing. Banners stay in `ready`, so a hidden one can return without a Load.
        if (!IsReady(format, unitId) || std::exchange(state.shownBanner, unitId) == unitId) return;
        const AdImpression impression = state.Impression(advert);
        state.AnswerAfter(0, [=] { On(AdFormat::Banner).onRevenuePaid.RaiseGuarded(unitId, impression); });
        return;
    }

    // A full-screen advert is used up by the attempt, even when the display then fails; it must be
    // loaded again.
    const bool wasReady = state.ready.erase({format, unitId});
    if (!wasReady || state.screen || state.mood == Mood::Fails) {
        AdFault fault{-1, "display failed", "test"};
        if (!wasReady)
            fault = {-24, "not ready", "test"};
        else if (state.screen)
            fault = {-23, "another advert is on screen", "test"};
        const AdImpression impression = state.Impression(advert);
        state.AnswerAfter(0, [=] { On(format).onDisplayFailed.RaiseGuarded(unitId, fault, impression); });
        return;
    }
    // A rewarded advert can be closed at once, but gives its reward only if it is still on after 8
    // seconds.
    advert.closableAfter = format == AdFormat::Rewarded ? 0 : 3;
    advert.rewardAfter = format == AdFormat::Rewarded ? 8 : 0;
    state.screen = advert;
    const AdImpression impression = state.Impression(advert);
    state.AnswerAfter(0, [=] {
        On(format).onDisplayed.RaiseGuarded(unitId);
        On(format).onRevenuePaid.RaiseGuarded(unitId, impression);
    });
    state.onFullScreen.RaiseGuarded(true);
}

void AdService::SetConsent(bool hasUserConsent, bool) { AdServiceState::Get().hasConsent = hasUserConsent; }
bool AdService::HasConsent() { return AdServiceState::Get().hasConsent; }
void AdService::SetBannerLook(const BannerLook& look) { AdServiceState::Get().bannerLook = look; }
const AdService::BannerLook& AdService::Banner() { return AdServiceState::Get().bannerLook; }
void AdService::HideBanner(const std::string& unitId) {
    if (AdServiceState::Get().shownBanner == unitId) AdServiceState::Get().shownBanner.clear();
}

const AdService::Screen* AdService::CurrentScreen() {
    const AdServiceState& state = AdServiceState::Get();
    return state.screen ? &*state.screen : nullptr;
}

bool AdService::Close() {
    AdServiceState& state = AdServiceState::Get();
    if (!state.screen || state.screen->secondsShown < state.screen->closableAfter) return false;
    state.Hide();
    return true;
}

bool AdService::IsBannerShown() { return !AdServiceState::Get().shownBanner.empty(); }
void AdService::SetScreen(float pixelsPerPoint, float safeAreaBottom) {
    AdServiceState::Get().pixelsPerPoint = pixelsPerPoint;
    AdServiceState::Get().safeAreaBottom = safeAreaBottom;
}
float AdService::PixelsPerPoint() { return AdServiceState::Get().pixelsPerPoint; }
float AdService::SafeAreaBottom() { return AdServiceState::Get().safeAreaBottom; }
Event<bool>& AdService::OnFullScreen() { return AdServiceState::Get().onFullScreen; }
void AdService::SetMood(Mood mood) { AdServiceState::Get().mood = mood; }
AdService::Mood AdService::CurrentMood() { return AdServiceState::Get().mood; }
void AdService::SetDelay(float seconds) { AdServiceState::Get().delay = seconds; }
void AdService::CloseByThemselves(bool on) { AdServiceState::Get().closesByItself = on; }

void AdService::Advance(float realSeconds) {
    AdServiceState& state = AdServiceState::Get();
    // HasTakenItsTime adds to the clock, so it stands last: while Offline, && skips it and no time
    // counts.
    if (state.asked && !state.initialized && state.mood != Mood::Offline && state.HasTakenItsTime(realSeconds)) {
        state.initialized = true;
        state.onInitialized.RaiseGuarded();
    }

    state.answers.Advance(realSeconds);

    if (!state.screen) return;
    state.screen->secondsShown += realSeconds;
    if (state.screen->rewardAfter > 0 && !state.screen->rewarded &&
        state.screen->secondsShown >= state.screen->rewardAfter) {
        state.screen->rewarded = true;
        // Copied, because a listener may close the advert and so destroy the string. For the same
        // reason the screen is checked again below.
        const std::string unitId = state.screen->unitId;
        On(AdFormat::Rewarded).onRewarded.RaiseGuarded(unitId);
    }
    if (!state.closesByItself || !state.screen) return;
    const Screen& advert = *state.screen;
    // A rewarded advert has closableAfter 0, so it must also wait for its reward and closes at 8
    // seconds; the others close at 3.
    if (advert.secondsShown >= advert.closableAfter && (advert.rewardAfter == 0 || advert.rewarded)) state.Hide();
}

// Ends the references got from On and the other getters, and drops queued answers with the state.
void AdService::Reset() { AdServiceState::Slot().reset(); }

}  // namespace engine
