#pragma once
// Decides when the next interstitial advert is due: at regular intervals of play, and when the player has done nothing
// for a while. It only runs the countdowns; the game listens to them and shows the adverts.

#include "services/ad-break/Timers.h"

namespace Corvale::AdBreak {

struct AdBreak {
    /// Called at the start, as soon as the provider of `Ads` is ready.
    static void Initialize(const AdBreakSettings& settings);
    static bool IsInitialized();
    static Event<>& OnInitialized();

    static Timers& AdBreakTimers();
    static Timers& InactivityTimers();

    static void StartTimers();
    static void StartAdBreakCountdown();
    static void StartInactivityCountdown();
    /// Starts both periods anew. Every finished advert does this.
    static void RestartTimers();
    /// Nothing changes when there is no config with that id.
    static void UseAdBreakConfig(const std::string& id);
    static void UseInactivityConfig(const std::string& id);
};

}  // namespace Corvale::AdBreak
