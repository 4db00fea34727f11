#pragma once
// The machine around the game, started in one place. Its rooms then move on with the frames.

#include <string>

namespace engine {

struct Platform {
    struct Options {
        std::string saveFolder;        // empty: nothing is kept (tests)
        bool headless = false;         // nobody watches: silent, online, adverts and dialogs answer themselves
        std::string launchAddress;     // of the link that opened the game
        std::string notificationData;  // of the reminder that opened it
    };
    /// Before the first scene: folders, preferences, texts, sound.
    static void Start(const Options& options);
    /// An advert or the store's question lies over the game, which is then paused while its frames go on.
    static bool IsCovered();
    /// After the last: what was set but not committed is saved.
    static void Stop();
};

}  // namespace engine
