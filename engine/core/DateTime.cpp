/*
 * Converts between ticks since 0001-01-01 and calendar dates, Unix seconds and text. Whole days
 * pass through std::chrono, whose count starts in 1970, so DayTicks and CivilDate shift it in
 * opposite directions. Parse takes back what WriteText writes, accepts looser forms too, and
 * refuses impossible dates and times of day.
 */
#include "engine/core/DateTime.h"

#include <cctype>
#include <chrono>
#include <cmath>
#include <cstdio>

#include "engine/core/DateText.h"

namespace engine {

namespace {
constexpr int64_t TICKS_A_DAY = TimeSpan::PER_SECOND * 86400;
// Days from 0001-01-01 to 1970-01-01. Both directions must use the same count, or a date would not
// come back as it went in.
constexpr int64_t DAYS_TO_1970 = 719162;

std::chrono::year_month_day CivilDate(int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / TICKS_A_DAY - DAYS_TO_1970));
}
int64_t DayTicks(int year, int month, int day) {
    const std::chrono::sys_days days = std::chrono::year(year) / month / day;
    return (days.time_since_epoch().count() + DAYS_TO_1970) * TICKS_A_DAY;
}
}  // namespace

// Rounds to the nearest tick instead of cutting off, so that a double just below a decimal value
// does not lose one.
TimeSpan TimeSpan::Seconds(double seconds) { return {int64_t(std::llround(seconds * PER_SECOND))}; }

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, double second) {
    return {DayTicks(year, month, day) + TimeSpan::Seconds(hour * 3600.0 + minute * 60.0 + second).ticks};
}
DateTime DateTime::FromUnix(double seconds) { return {DAYS_TO_1970 * TICKS_A_DAY + TimeSpan::Seconds(seconds).ticks}; }
double DateTime::ToUnix() const { return double(ticks - DAYS_TO_1970 * TICKS_A_DAY) / TimeSpan::PER_SECOND; }

int DateTime::Year() const { return int(CivilDate(ticks).year()); }
int DateTime::Month() const { return int(unsigned(CivilDate(ticks).month())); }
int DateTime::Day() const { return int(unsigned(CivilDate(ticks).day())); }
int DateTime::DayOfYear() const { return int((Date().ticks - DayTicks(Year(), 1, 1)) / TICKS_A_DAY) + 1; }
// Day 0, 0001-01-01, is a Monday, hence the + 1. For 1970-01-01 this gives (719162 + 1) % 7 = 4, a
// Thursday.
int DateTime::DayOfWeek() const { return int((ticks / TICKS_A_DAY + 1) % 7); }
DateTime DateTime::Date() const { return {ticks / TICKS_A_DAY * TICKS_A_DAY}; }

void WriteText(DateTime time, std::string& text) {
    char written[48];
    std::snprintf(written, sizeof written, "%04d-%02d-%02dT%02d:%02d:%02d.%07d", time.Year(), time.Month(), time.Day(),
                  time.Hour(), time.Minute(), time.Second(), int(time.ticks % TimeSpan::PER_SECOND));
    text = written;
}
std::string DateTime::Text() const {
    std::string text;
    WriteText(*this, text);
    return text;
}

std::optional<DateTime> DateTime::Parse(const std::string& text) {
    int year = 0, month = 0, day = 0, used = 0;
    if (std::sscanf(text.c_str(), " %4d-%2d-%2d%n", &year, &month, &day, &used) < 3) return std::nullopt;
    // ok() refuses days that the month lacks, such as 2026-02-30.
    if (year < 1 || !(std::chrono::year(year) / month / day).ok()) return std::nullopt;
    DateTime result = Of(year, month, day);
    const char* rest = text.c_str() + used;
    if (*rest != 'T' && *rest != ' ') return *rest == 0 ? std::optional(result) : std::nullopt;
    int hour = 0, minute = 0, second = 0;
    used = 0;
    if (std::sscanf(++rest, "%2d:%2d%n", &hour, &minute, &used) < 2) return std::nullopt;
    rest += used;
    if (*rest == ':') {
        if (std::sscanf(++rest, "%2d%n", &second, &used) < 1) return std::nullopt;
        rest += used;
    }
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) return std::nullopt;
    result.ticks += (hour * 3600LL + minute * 60 + second) * TimeSpan::PER_SECOND;
    if (*rest == '.') {
        // Each digit is worth a tenth of the one before: ".25" adds 2 * 1,000,000 and 5 * 100,000
        // ticks. After seven digits `unit` is 0, so further ones are passed over and add nothing.
        int64_t unit = TimeSpan::PER_SECOND;
        for (++rest; std::isdigit(static_cast<unsigned char>(*rest)); ++rest)
            result.ticks += (unit /= 10) * (*rest - '0');
    }
    if (*rest == '+' || *rest == '-') {
        int offsetHours = 0, offsetMinutes = 0;
        if (std::sscanf(rest + 1, "%2d:%2d", &offsetHours, &offsetMinutes) < 1) return std::nullopt;
        const int64_t offset = (offsetHours * 60LL + offsetMinutes) * 60 * TimeSpan::PER_SECOND;
        // The offset tells how far the written time is ahead of UTC, so a plus is taken away:
        // 19:11+02:00 becomes 17:11.
        result.ticks += *rest == '+' ? -offset : offset;
    }
    return result;
}

}  // namespace engine
