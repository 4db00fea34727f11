#include "game/Scenes/Milestones.h"

#include "game/Economy/TimeManager.h"
#include "game/Saving/SaveHolder.h"
#include "game/Trackers/TrackingService.h"
#include "services/master/analytics/Analytics.h"

using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

void Milestones::ReportLevel(int level, int levelMax) {
    TrackingService::SetValue("player_value", float(level));
    if (level > levelMax) return;
    ISaveService& save = *SaveHolder::SaveService();
    const int sent = save.GetInt("LevelUpSent", 0);
    if (sent >= level + 1) return;
    for (int number = sent + 1; number <= level + 1; ++number)
        Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "profile_level_up", std::to_string(number));
    save.SetInt("LevelUpSent", level + 1);
}

void Milestones::ReportRetention() {
    ISaveService& save = *SaveHolder::SaveService();
    const DateTime now = TimeManager::UtcNow();
    const std::optional<DateTime> since = DateTime::Parse(save.GetString("RetantionTracker", ""));
    if (!since) return save.SetString("RetantionTracker", now.Text());
    const int days = int((now - *since).TotalDays());
    if (days < 1) return;
    const int day = save.GetInt("TrackedDay", 0) + days;
    save.SetInt("TrackedDay", day);
    save.SetString("RetantionTracker", (*since + TimeSpan::Days(days)).Text());
    if (day <= 7 || day == 14)
        Analytics::SendEvent(AnalyticsProviderType::Tenjin, "tj_retention_d" + std::to_string(day));
}
