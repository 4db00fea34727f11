#pragma once
// Starts and stops everything in this folder. In between, its parts are moved on in each frame.

#include <string>

namespace engine {

struct Platform {
    struct Options {
        std::string saveFolder;  // empty: nothing is kept (tests)
        bool headless = false;  // a run that nobody watches: silent, and adverts and dialogs are answered automatically
        std::string launchAddress;     // of the link that opened the game
        std::string notificationData;  // `data` of the reminder that opened the game, if any
    };
    /// To be called before the first scene is loaded. Sets up folders, preferences, translations and sound.
    static void Start(const Options& options);
    /// True while a full-screen advert or the store's dialog lies over the game. The game is then paused, but frames go
    /// on.
    static bool IsCovered();
    /// To be called after the last scene is closed. Saves preferences that were set but not committed.
    static void Stop();
};

}  // namespace engine
