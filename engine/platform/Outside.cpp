/*
 * Simulates phone services, with one shared OutsideState behind the static methods. Links and
 * review answers are queued when they come in and handed over only by the Deliver methods, while
 * reminders wait until they are due. Browser, screen sleep and clipboard pass their calls to
 * functions connected from outside, and do without them when none is connected. Link addresses,
 * web addresses and the data of an opened reminder go through TameText before they are stored.
 */
#include "engine/platform/Outside.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/AppInfo.h"
#include "engine/platform/LateAnswers.h"
#include "engine/platform/Web.h"

namespace engine {

/// Makes a text from outside safe to show and to log.
static std::string TameText(const std::string& text, int maxLetters) {
    std::string tame = Utf8Cut(text, maxLetters);
    // Bytes of UTF-8 letters beyond ASCII lie above 127; without the unsigned cast they would be
    // negative where char is signed, and would be removed as control characters. Line breaks go
    // too, so one text cannot spread over several log lines.
    std::erase_if(tame, [](char letter) { return static_cast<unsigned char>(letter) < ' ' || letter == 127; });
    return tame;
}

struct OutsideState {
    std::vector<LocalNotifications::Reminder> reminders, delivered;
    std::string openedWith;
    std::string launchAddress;
    std::vector<std::string> arrivedLinks;
    Event<const std::string&> onLink;
    int reviewRequests = 0;
    LateAnswers reviewAnswers;
    int sleepSeconds = 300;
    std::function<void(int)> tellSleep;
    std::string lastOpened;
    std::function<void(const std::string&)> opener;
    std::string clipboard;
    std::function<std::string()> getClipboard;
    std::function<void(const std::string&)> setClipboard;

    static OutsideState& Get() {
        static OutsideState state;
        return state;
    }
};

// Must follow each change of the scheduled reminders, because Restore knows only this file. The
// delivered ones are not in it. Without a save folder nothing is written.
static void RecordReminders() {
    const std::string path = AppInfo::SavePath("reminders.json");
    if (!path.empty()) AppInfo::ReplaceFile(path, ToJson(OutsideState::Get().reminders, 1) + "\n");
}

void LocalNotifications::Send(Reminder reminder) {
    OutsideState::Get().reminders.push_back(std::move(reminder));
    RecordReminders();
}

void LocalNotifications::CancelAll() {
    OutsideState& state = OutsideState::Get();
    state.delivered.clear();
    // Only scheduled reminders are in the file, so without them there is nothing to rewrite.
    if (state.reminders.empty()) return;
    state.reminders.clear();
    RecordReminders();
}

void LocalNotifications::Restore() {
    OutsideState& state = OutsideState::Get();
    state.reminders.clear();
    state.delivered.clear();
    const std::string path = AppInfo::SavePath("reminders.json");
    std::ifstream file(path);
    if (path.empty() || !file) return;
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    if (!FromJson(text, state.reminders))
        Log::Warning("[Notifications] " + path + " cannot be read: its reminders are forgotten");
    // Reminders that fell due while the game was not running appear now.
    DeliverDue();
}

void LocalNotifications::DeliverDue() {
    OutsideState& state = OutsideState::Get();
    const DateTime now = Calendar::Now();
    const auto isDue = [now](const Reminder& reminder) { return reminder.due <= now; };
    // The frame loop calls this, so leaving here spares the file a rewrite when nothing is due.
    if (std::none_of(state.reminders.begin(), state.reminders.end(), isDue)) return;
    // Copied before the due times move on, so that a delivered reminder keeps the time for which
    // it was set.
    std::copy_if(state.reminders.begin(), state.reminders.end(), std::back_inserter(state.delivered), isDue);
    std::erase_if(state.reminders, [&](Reminder& reminder) {
        const int64_t every = reminder.repeatEvery.ticks;
        if (!isDue(reminder) || every <= 0) return isDue(reminder);
        // Moves the time past now in whole steps: due 10:00, hourly, at 12:30 gives 2 + 1 hours,
        // so 13:00. Missed repeats thus appear once, not one by one, and a reminder due exactly
        // now still moves on.
        reminder.due.ticks += ((now - reminder.due).ticks / every + 1) * every;
        return false;
    });
    RecordReminders();
}

const std::vector<LocalNotifications::Reminder>& LocalNotifications::Scheduled() {
    return OutsideState::Get().reminders;
}
const std::vector<LocalNotifications::Reminder>& LocalNotifications::Delivered() {
    return OutsideState::Get().delivered;
}
const std::string& LocalNotifications::OpenedWith() { return OutsideState::Get().openedWith; }
void LocalNotifications::SetOpenedWith(const std::string& data) {
    OutsideState::Get().openedWith = TameText(data, 200);
}

const std::string& DeepLinks::LaunchAddress() { return OutsideState::Get().launchAddress; }
void DeepLinks::SetLaunchAddress(const std::string& address) {
    OutsideState::Get().launchAddress = TameText(address, 2000);
}
void DeepLinks::Receive(const std::string& address) {
    OutsideState::Get().arrivedLinks.push_back(TameText(address, 2000));
}
Event<const std::string&>& DeepLinks::OnActivated() { return OutsideState::Get().onLink; }

void DeepLinks::Deliver() {
    // The queue is emptied first, so a link received by a listener waits for the next call and
    // does not disturb this loop.
    const std::vector<std::string> arrived = std::exchange(OutsideState::Get().arrivedLinks, {});
    for (const std::string& address : arrived) OutsideState::Get().onLink.RaiseGuarded(address);
}

void ReviewPrompt::RequestFlow(std::function<void(Answer)> answer) {
    // Reachability is judged at the time of the request. Even with a delay of 0 the answer waits
    // for Deliver, so it is not called inside the request itself.
    const Answer given = Web::IsReachable() ? Answer::NoError : Answer::ErrorRequestingFlow;
    OutsideState::Get().reviewAnswers.Add(0, [answer = std::move(answer), given] { answer(given); });
}
void ReviewPrompt::Launch(std::function<void(Answer)> answer) {
    ++OutsideState::Get().reviewRequests;
    Log::Info("[Store] the player is asked to rate the game");
    OutsideState::Get().reviewAnswers.Add(0, [answer = std::move(answer)] { answer(Answer::NoError); });
}
void ReviewPrompt::Deliver() { OutsideState::Get().reviewAnswers.Advance(Time::RealDelta()); }
int ReviewPrompt::TimesRequested() { return OutsideState::Get().reviewRequests; }

void ScreenSleep::Set(int seconds) {
    OutsideState::Get().sleepSeconds = seconds;
    // Connect gets a copy of the function, calls it with the new seconds and stores it again.
    Connect(OutsideState::Get().tellSleep);
}
void ScreenSleep::Connect(std::function<void(int)> tell) {
    // Called before the move below, after which `tell` could no longer be relied on.
    if (tell) tell(OutsideState::Get().sleepSeconds);
    OutsideState::Get().tellSleep = std::move(tell);
}

void Browser::Open(const std::string& address) {
    const std::string tame = TameText(address, 2000);
    // The cleaned text is tested, since that is the one the opener gets.
    if (!StartsWith(tame, "https://") && !StartsWith(tame, "http://")) {
        Log::Warning("[Browser] not a web page, not opened: " + tame);
        return;
    }
    OutsideState& state = OutsideState::Get();
    state.lastOpened = tame;
    Log::Info("[Browser] " + tame);
    if (state.opener) state.opener(tame);
}
const std::string& Browser::LastOpened() { return OutsideState::Get().lastOpened; }
void Browser::OpenWith(std::function<void(const std::string&)> opener) {
    OutsideState::Get().opener = std::move(opener);
}

std::string Clipboard::Get() {
    const OutsideState& state = OutsideState::Get();
    return state.getClipboard ? state.getClipboard() : state.clipboard;
}
void Clipboard::Set(const std::string& text) {
    OutsideState& state = OutsideState::Get();
    // The own copy is kept even while a desktop is connected, so after a disconnect Get still has
    // the last text set here.
    state.clipboard = text;
    if (state.setClipboard) state.setClipboard(text);
}
void Clipboard::Connect(std::function<std::string()> get, std::function<void(const std::string&)> set) {
    OutsideState::Get().getClipboard = std::move(get);
    OutsideState::Get().setClipboard = std::move(set);
}

}  // namespace engine
