#include "game/Economy/TimeManager.h"

#include <cmath>

#include "engine/platform/Preferences.h"

REGISTER(TimeManager)

DateTime TimeManager::UtcNow() { return Calendar::UtcNow() + TimeSpan::Hours(cheatOffsetHours); }
DateTime TimeManager::Now() { return Calendar::Now() + TimeSpan::Hours(cheatOffsetHours); }

// "Thursday, 24 December 2026 18:05"
static std::string ForPeople(DateTime time) {
    static constexpr const char* days[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                           "Thursday", "Friday", "Saturday"};
    static constexpr const char* months[] = {"January", "February", "March",     "April",   "May",      "June",
                                             "July",    "August",   "September", "October", "November", "December"};
    return Format("{0}, {1:D2} {2} {3} {4:D2}:{5:D2}", days[time.DayOfWeek()], time.Day(), months[time.Month() - 1],
                  time.Year(), time.Hour(), time.Minute());
}
std::string TimeManager::TimeNow() { return ForPeople(Calendar::Now()); }
std::string TimeManager::TimeUtsNow() { return ForPeople(Calendar::UtcNow()); }

Routine TimeManager::InitializeAsync() {
    constexpr float most = 24 * 365 * 100;  // hours; a damaged offset could lead to an impossible date
    cheatOffsetHours = Preferences::GetFloat(CHEAT_KEY_TIME_OFFSET_HOURS, 0);
    if (std::abs(cheatOffsetHours) > most) cheatOffsetHours = 0;
    isInitialized = true;
    co_return;
}

void TimeManager::SetOffset(float hours) {
    cheatOffsetHours = hours;
    Preferences::SetFloat(CHEAT_KEY_TIME_OFFSET_HOURS, hours);
    Preferences::Commit({CHEAT_KEY_TIME_OFFSET_HOURS});
}
