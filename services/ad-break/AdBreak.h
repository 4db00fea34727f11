#pragma once
// When the next interstitial is due: at regular intervals of play, and when the player has been away
// from the screen for a while. The game listens to the countdowns and shows the adverts.

#include "services/ad-break/Timers.h"

namespace Corvale::AdBreak {

struct AdBreak {
    /// At the start, as soon as the ads facade has its provider ready.
    static void Initialize(const AdBreakSettings& settings);
    static bool IsInitialized();
    static Event<>& OnInitialized();

    static Timers& AdBreakTimers();
    static Timers& InactivityTimers();

    static void StartTimers();
    static void StartAdBreakCountdown();
    static void StartInactivityCountdown();
    /// Both periods begin afresh; every finished advert does this.
    static void RestartTimers();
    /// Nothing changes when there is no config with that id.
    static void UseAdBreakConfig(const std::string& id);
    static void UseInactivityConfig(const std::string& id);
};

}  // namespace Corvale::AdBreak
