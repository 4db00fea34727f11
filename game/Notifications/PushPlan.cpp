#include "game/Notifications/PushPlan.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Text.h"

using engine::DateTime;
using engine::TimeSpan;

namespace {

DateTime GetNextTime(DateTime now, int hour, int minute) {
    const DateTime today = now.Date() + TimeSpan::Minutes(hour * 60 + minute);
    return today > now ? today : today + TimeSpan::Days(1);
}

}  // namespace

void PushPlan::Sort() { std::ranges::stable_sort(times, {}, &PushTimeContainer::Time); }

PushPlan PushPlan::Make(DateTime now, const Rhythm& rhythm, int passedToday) {
    const DateTime morning = GetNextTime(now, 11, 5), evening = GetNextTime(now, 21, 5);
    const TimeSpan delay = TimeSpan::Minutes(rhythm.FirstPushDelay);
    DateTime first = now + delay;
    for (const DateTime fixed : {morning, evening})
        if (std::abs((first - fixed).TotalMinutes()) < rhythm.MaxMinutesToMerge) {
            first = fixed + delay;
            break;
        }
    if (first <= now) first = first + TimeSpan::Days(1);

    PushPlan plan;
    plan.times = {{PushType::Wish, morning}, {PushType::Wish, evening}, {PushType::Wish, first}};
    plan.Sort();
    int allowance = rhythm.MaxWishPushesPerDay - passedToday;
    for (PushTimeContainer& push : plan.times)
        if (push.Time.Date() == now.Date() && allowance-- <= 0) push.Time = push.Time + TimeSpan::Days(1);
    plan.Sort();
    return plan;
}

std::string PushPlan::ToText() const {
    std::vector<std::string> parts;
    for (const PushTimeContainer& push : times)
        parts.push_back(std::to_string(int(push.type)) + ";" + push.Time.Text());
    return engine::Join(parts, "|");
}

PushPlan PushPlan::Parse(const std::string& text) {
    PushPlan plan;
    for (const std::string& part : engine::Split(text, '|')) {
        const std::vector<std::string> pieces = engine::Split(part, ';');
        if (pieces.size() != 2) continue;
        const double type = engine::ParseNumber(pieces[0], -1);
        const std::optional<DateTime> time = DateTime::Parse(pieces[1]);
        const bool isKnown = type == std::floor(type) && type >= 0 && type <= double(PushType::LongTimeReminder);
        if (isKnown && time) plan.times.push_back({PushType(int(type)), *time});
    }
    plan.Sort();
    return plan;
}

int PushPlan::PassedWishIndex(DateTime now) const {
    const auto hasPassed = [&](const PushTimeContainer& push) {
        return push.type == PushType::Wish && push.Time <= now;
    };
    return int(std::ranges::count_if(times, hasPassed)) - 1;
}

int PushPlan::CountPassedToday(DateTime now) const {
    const auto hasPassed = [&](const PushTimeContainer& push) {
        return push.Time.Date() == now.Date() && push.Time <= now;
    };
    return int(std::ranges::count_if(times, hasPassed));
}
