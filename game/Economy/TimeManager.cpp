#include "game/Economy/TimeManager.h"

#include "engine/platform/Preferences.h"

REGISTER(TimeManager)

DateTime TimeManager::UtcNow() { return Calendar::UtcNow() + TimeSpan::Hours(cheatOffsetHours); }
DateTime TimeManager::Now() { return Calendar::Now() + TimeSpan::Hours(cheatOffsetHours); }

static std::string ForPeople(DateTime time) {
    return Format("{0:D4}-{1:D2}-{2:D2} {3:D2}:{4:D2}", time.Year(), time.Month(), time.Day(), time.Hour(), time.Minute());
}
std::string TimeManager::TimeNow() { return ForPeople(Calendar::Now()); }
std::string TimeManager::TimeUtsNow() { return ForPeople(Calendar::UtcNow()); }

Routine TimeManager::InitializeAsync() {
    cheatOffsetHours = Preferences::GetFloat(CHEAT_KEY_TIME_OFFSET_HOURS, 0);
    isInitialized = true;
    co_return;
}

void TimeManager::SetOffset(float hours) {
    cheatOffsetHours = hours;
    Preferences::SetFloat(CHEAT_KEY_TIME_OFFSET_HOURS, hours);
    Preferences::Commit({CHEAT_KEY_TIME_OFFSET_HOURS});
}
