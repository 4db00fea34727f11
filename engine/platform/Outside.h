#pragma once
// What a phone does for a game beside running it: reminders, links that open it, the store's rating
// prompt, the browser, the clipboard. On the desktop these are kept in records that scripts and
// tests can read and drive.

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Reflect.h"

namespace engine {

/// Reminders that appear while the game is away. What is scheduled stands in reminders.json of the save folder and is
/// still scheduled in the next run.
struct LocalNotifications {
    struct Reminder {
        std::string title;
        std::string text;
        DateTime due;          // local time
        TimeSpan repeatEvery;  // zero: once
        std::string smallIcon;
        std::string largeIcon;
        std::string picture;  // a big one below the text
        std::string data;     // handed back when the game is opened from it
        FIELDS(title, text, due, repeatEvery, smallIcon, largeIcon, picture, data)
    };
    static void Send(Reminder reminder);
    /// Also takes away those that have appeared.
    static void CancelAll();
    static const std::vector<Reminder>& Scheduled();
    /// What has appeared by now, in this run or before it; repeated ones go on being scheduled.
    static const std::vector<Reminder>& Delivered();

    /// What the last run left behind.
    static void Restore();
    static void DeliverDue();  // what the frame loop calls

    /// The data of the reminder that opened the game; empty when it was opened otherwise.
    static const std::string& OpenedWith();
    static void SetOpenedWith(const std::string& data);
};

/// Addresses with which the desktop opens the game. They come from outside and are not to be trusted: they are cut to a
/// sane length, lose their control characters, and are never more than data.
struct DeepLinks {
    static const std::string& LaunchAddress();
    static void SetLaunchAddress(const std::string& address);
    /// One that arrives while the game runs: announced at the next frame's start.
    static void Receive(const std::string& address);
    static Event<const std::string&>& OnActivated();
    static void Deliver();  // what the frame loop calls
};

/// The store's "rate this game" prompt. The store decides whether it appears, and never tells.
struct ReviewPrompt {
    enum class Answer { NoError, ErrorRequestingFlow, ErrorLaunchingFlow, PlayStoreNotFound };
    // First a ticket, then the sheet itself; both answer in a later frame.
    static void RequestFlow(std::function<void(Answer)> answer);
    static void Launch(std::function<void(Answer)> answer);
    /// Sheets that were launched.
    static int TimesRequested();
    static void Deliver();  // what the frame loop calls
};

/// After how many seconds without input the screen may go dark; 0: never.
struct ScreenSleep {
    static void Set(int seconds);
    /// How the desktop is told; at once, and with every change.
    static void Connect(std::function<void(int)> tell);
};

DESCRIBE_ENUM(ReviewPrompt::Answer, NoError, ErrorRequestingFlow, ErrorLaunchingFlow, PlayStoreNotFound)

struct Browser {
    /// Opens a web page outside the game; other kinds of addresses are refused.
    static void Open(const std::string& address);
    static const std::string& LastOpened();
    /// How the desktop opens one; without it (headless) the address is only remembered.
    static void OpenWith(std::function<void(const std::string&)> opener);
};

struct Clipboard {
    static std::string Get();
    static void Set(const std::string& text);
    /// Connects it to the desktop's; without that it is the game's own.
    static void Connect(std::function<std::string()> get, std::function<void(const std::string&)> set);
};

}  // namespace engine
