#pragma once
#include "engine/platform/Outside.h"
#include "game/Common/IBootstrapService.h"
#include "game/Wishes/Wish.h"

/// Opens the store's own window for rating the game. Only one request runs at a time. The store does not tell what the
/// player did.
struct RateMenu {
    /// Opens it. The request goes on even if the caller is destroyed.
    static void Show();
    static inline bool showDebug = false;

private:
    static void Log(const std::string& message);
    static Routine RequestIAR();
    static inline bool iarRequested = false;
};

/// Asks for a rating after a few wishes, when nothing else is on the screen. Does so at most once per start of the game
/// and three times altogether.
class RateController final : public Component, public IBootstrapService {
public:
    void Show();
    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;

    // Set in the scene.
    int numWishesToShow = 3;
    float showingDelay = 10;  // seconds of game time before each attempt
    FIELDS(numWishesToShow, showingDelay)

private:
    void OnWishDone(Ref<Wish> wish);
    Routine ShowWhenQuiet();

    static constexpr const char* TRIES_KEY = "NumRateTries";  // int
    static constexpr const char* DONT_RATE_KEY = "DontRate";  // int: 1 when the player was asked often enough
    static constexpr int MOST_TRIES = 3;
    int numWishes = 0;
    bool showingInProcess = false, isInitialized = false;
};
