#pragma once
// Dates and spans with arithmetic and one text form, which no machine's language changes.

#include <compare>
#include <cstdint>
#include <optional>
#include <string>

namespace engine {

/// A length of time in ticks of 100 nanoseconds.
struct TimeSpan {
    int64_t ticks = 0;

    static constexpr int64_t PER_SECOND = 10'000'000;
    static TimeSpan Seconds(double seconds);
    static TimeSpan Minutes(double minutes) { return Seconds(minutes * 60); }
    static TimeSpan Hours(double hours) { return Seconds(hours * 3600); }
    static TimeSpan Days(double days) { return Seconds(days * 86400); }

    double TotalSeconds() const { return double(ticks) / PER_SECOND; }
    double TotalMinutes() const { return TotalSeconds() / 60; }
    double TotalDays() const { return TotalSeconds() / 86400; }
    // The span as a clock shows it: days, then minutes 0 to 59, then seconds 0 to 59.
    int DaysPart() const { return int(ticks / (PER_SECOND * 86400)); }
    int MinutesPart() const { return int(ticks / (PER_SECOND * 60) % 60); }
    int SecondsPart() const { return int(ticks / PER_SECOND % 60); }

    TimeSpan operator+(TimeSpan other) const { return {ticks + other.ticks}; }
    TimeSpan operator-(TimeSpan other) const { return {ticks - other.ticks}; }
    TimeSpan operator-() const { return {-ticks}; }
    auto operator<=>(const TimeSpan&) const = default;
};

/// A date with its time of day, from year 1 on. Whether it is local or UTC is its owner's matter.
struct DateTime {
    int64_t ticks = 0;  // since 0001-01-01

    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, double second = 0);
    static DateTime FromUnix(double secondsSince1970);
    double ToUnix() const;

    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfYear() const;
    int DayOfWeek() const;  // 0 = Sunday
    int Hour() const { return int(ticks / (TimeSpan::PER_SECOND * 3600) % 24); }
    int Minute() const { return int(ticks / (TimeSpan::PER_SECOND * 60) % 60); }
    int Second() const { return int(ticks / TimeSpan::PER_SECOND % 60); }
    DateTime Date() const;  // midnight

    DateTime operator+(TimeSpan span) const { return {ticks + span.ticks}; }
    DateTime operator-(TimeSpan span) const { return {ticks - span.ticks}; }
    TimeSpan operator-(DateTime other) const { return {ticks - other.ticks}; }
    auto operator<=>(const DateTime&) const = default;

    /// "2026-12-22T19:11:05.0000000": ISO 8601 with seven decimals.
    std::string Text() const;
    /// Reads that form leniently: a space for the T, fewer decimals, a missing time, a closing Z or
    /// an offset, which is applied. None when it is no date.
    static std::optional<DateTime> Parse(const std::string& text);
};

}  // namespace engine
