#include "game/Trackers/PlayTime.h"

#include <algorithm>

#include "engine/platform/Outside.h"
#include "game/Saving/SaveHolder.h"
#include "game/Trackers/TrackingService.h"
#include "services/master/analytics/Analytics.h"

using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

REGISTER(AnalyticsTrackersBehaviour)
REGISTER(SessionTimeTracker)

// ---- trackers ----

void AnalyticsTrackersBehaviour::OnEnabled() {
    GetEntity().KeepOnLoad();
    TrackingService::AddTracker("session_time").AddTimer();
    TrackingService::AddTracker("user_playtime").AddTimer().AddPeriodicSave().AddDailyReset();
    TrackingService::AddTracker("iap_daily_count").AddDailyReset().AddOnIncrementalSave();
    TrackingService::Initialize();
    TrackingService::IncrementValue("session_count", 1);
    const std::string& reminder = LocalNotifications::OpenedWith();
    if (!reminder.empty()) Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "push_open", reminder);
}

void AnalyticsTrackersBehaviour::OnFrame() { TrackingService::Update(Time::Delta()); }
void AnalyticsTrackersBehaviour::OnDisabled() { TrackingService::SaveAll(); }

// ---- sessions ----

namespace {
constexpr const char* UP_TIME_KEY = "PlayerUpTime";
constexpr const char* SESSION_KEY = "SessionID";
constexpr int trackTimes[] = {5, 6, 7, 8, 9, 10, 12, 15, 17, 20, 25, 30, 40, 50, 60, 70, 80, 100};  // minutes
constexpr int lastReportedSession = 10;
}  // namespace

void SessionTimeTracker::OnCreated() {
    if (instance) return Destroy(EntityRef());
    instance = this;
    GetEntity().KeepOnLoad();
}

void SessionTimeTracker::OnStart() {
    uptime = prevut = SaveHolder::SaveService()->GetInt(UP_TIME_KEY, 0);
    const int id = SaveHolder::SaveService()->GetInt(SESSION_KEY, 0) + 1;
    SaveHolder::SaveService()->SetInt(SESSION_KEY, id);
    StartRoutine(ReportSession(id));
}

Routine SessionTimeTracker::ReportSession(int id) {
    AWAIT(Seconds(1));
    if (id <= lastReportedSession)
        Analytics::SendEvent(AnalyticsProviderType::Tenjin, "tj_playsession_" + std::to_string(id));
}

void SessionTimeTracker::OnFrame() {
    time += Time::Delta();
    const int total = uptime + int(time), minutes = total / 60;
    if (prevut / 60 >= minutes || !std::ranges::binary_search(trackTimes, minutes)) return;
    prevut = total;
    SaveHolder::SaveService()->SetInt(UP_TIME_KEY, total);
    Analytics::SendEvent(AnalyticsProviderType::Tenjin, "tj_uptime_" + std::to_string(minutes));
}
