#pragma once
#include "engine/platform/Outside.h"
#include "game/Common/IBootstrapService.h"
#include "game/Wishes/Wish.h"

/// The store's sheet on which players rate the game. One request at a time; nobody learns what comes of it.
struct RateMenu {
    /// Also for developers. Goes on whatever happens to the caller.
    static void Show();
    static inline bool showDebug = false;

private:
    static void Log(const std::string& message);
    static Routine RequestIAR();
    static inline bool iarRequested = false;
};

/// Asks for a rating in a quiet moment, after a few wishes, on the first three runs that come so far.
class RateController final : public Component, public IBootstrapService {
public:
    void Show();
    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;

    // Set in the scene.
    int numWishesToShow = 3;
    float showingDelay = 10;  // seconds of the game's clock before each attempt
    FIELDS(numWishesToShow, showingDelay)

private:
    void OnWishDone(Ref<Wish> wish);
    Routine ShowWhenQuiet();

    static constexpr const char* TRIES_KEY = "NumRateTries";  // int
    static constexpr const char* DONT_RATE_KEY = "DontRate";  // int: 1 once it was asked often enough
    static constexpr int MOST_TRIES = 3;
    int numWishes = 0;
    bool showingInProcess = false, isInitialized = false;
};
