#pragma once
#include "engine/Prelude.h"

/// Feeds the game's standard trackers: how long and how often it is played.
class AnalyticsTrackersBehaviour final : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
};

/// Tells the makers about a player's first sessions and minutes, each once.
class SessionTimeTracker final : public Component {
public:
    void OnCreated() override;
    void OnStart() override;
    void OnFrame() override;

private:
    Routine ReportSession(int id);

    static inline Ref<SessionTimeTracker> instance;
    float time = 0;              // seconds of this run
    int uptime = 0, prevut = 0;  // seconds played up to the last reported minute: when the run began, and now
};
