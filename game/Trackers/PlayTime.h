#pragma once
#include "engine/Prelude.h"

/// Updates the standard counters: how long and how often the game is played.
class AnalyticsTrackersBehaviour final : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
};

/// Reports a player's first sessions and minutes to analytics, each once.
class SessionTimeTracker final : public Component {
public:
    void OnCreated() override;
    void OnStart() override;
    void OnFrame() override;

private:
    Routine ReportSession(int id);

    static inline Ref<SessionTimeTracker> instance;
    float time = 0;              // seconds since the start of the game
    int uptime = 0, prevut = 0;  // seconds played altogether: at the start of this run, and at the last report
};
