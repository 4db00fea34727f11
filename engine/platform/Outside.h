#pragma once
// Services that a phone offers to a game: reminders, links that open the game, the store's rating prompt, the browser,
// the clipboard. Here they are mostly simulated, and scripts and tests can read and control them.

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Reflect.h"

namespace engine {

/// Reminders that appear while the game is not running. They are stored in reminders.json in the save folder, so they
/// remain scheduled in the next run.
struct LocalNotifications {
    struct Reminder {
        std::string title;
        std::string text;
        DateTime due;          // local time
        TimeSpan repeatEvery;  // zero: once
        std::string smallIcon;
        std::string largeIcon;
        std::string picture;  // a large picture below the text
        std::string data;     // given to the game when the player opens it through this reminder
        FIELDS(title, text, due, repeatEvery, smallIcon, largeIcon, picture, data)
    };
    static void Send(Reminder reminder);
    /// Cancels all reminders and removes those that have already appeared.
    static void CancelAll();
    static const std::vector<Reminder>& Scheduled();
    /// The reminders that have appeared, in this run or before it. Repeated ones also remain scheduled.
    static const std::vector<Reminder>& Delivered();

    /// Reads the reminders that the last run has stored.
    static void Restore();
    static void DeliverDue();  // what the frame loop calls

    /// The data of the reminder that opened the game; empty when it was opened otherwise.
    static const std::string& OpenedWith();
    static void SetOpenedWith(const std::string& data);
};

/// Links that open the game. They come from outside and cannot be trusted, so they are shortened to a sane length and
/// their control characters are removed. Use them only as data.
struct DeepLinks {
    static const std::string& LaunchAddress();
    static void SetLaunchAddress(const std::string& address);
    /// To be called when a link arrives while the game runs. It is announced at the start of the next frame.
    static void Receive(const std::string& address);
    static Event<const std::string&>& OnActivated();
    static void Deliver();  // what the frame loop calls
};

/// The store's "rate this game" prompt. The store decides whether it appears, and never tells.
struct ReviewPrompt {
    enum class Answer { NoError, ErrorRequestingFlow, ErrorLaunchingFlow, PlayStoreNotFound };
    // First request the prompt, then launch it. Both answer in a later frame.
    static void RequestFlow(std::function<void(Answer)> answer);
    static void Launch(std::function<void(Answer)> answer);
    /// How often the prompt was launched.
    static int TimesRequested();
    static void Deliver();  // what the frame loop calls
};

/// After how many seconds without input the screen may go dark; 0: never.
struct ScreenSleep {
    static void Set(int seconds);
    /// `tell` is called at once and after every change, with the seconds. The desktop uses it.
    static void Connect(std::function<void(int)> tell);
};

DESCRIBE_ENUM(ReviewPrompt::Answer, NoError, ErrorRequestingFlow, ErrorLaunchingFlow, PlayStoreNotFound)

struct Browser {
    /// Opens a web page outside the game; other kinds of addresses are refused.
    static void Open(const std::string& address);
    static const std::string& LastOpened();
    /// Sets how pages are opened. Without an opener, as in headless runs, the address is only stored.
    static void OpenWith(std::function<void(const std::string&)> opener);
};

struct Clipboard {
    static std::string Get();
    static void Set(const std::string& text);
    /// Uses the desktop's clipboard. Without this call the game has a clipboard of its own.
    static void Connect(std::function<std::string()> get, std::function<void(const std::string&)> set);
};

}  // namespace engine
