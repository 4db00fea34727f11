#pragma once
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Reflect.h"

enum class PushType { Wish, DailyBonus, SubscribeReward, Tab, LongTimeReminder };
DESCRIBE_ENUM(PushType, Wish, DailyBonus, SubscribeReward, Tab, LongTimeReminder)

struct PushTimeContainer {
    PushType type = PushType::Wish;
    engine::DateTime Time;  // local time
};

/// The times at which pets call the player: soon after the game was left, and every late morning and evening. Sorted by
/// time.
class PushPlan {
public:
    struct Rhythm {
        int FirstPushDelay = 45;     // minutes after now
        int MaxMinutesToMerge = 30;  // a call that is closer than this to a fixed time comes after that
        int MaxWishPushesPerDay = 5;
    };
    /// Calls that exceed the limit for today move to tomorrow. `passedToday` is how many have come today.
    static PushPlan Make(engine::DateTime now, const Rhythm& rhythm, int passedToday);

    std::string ToText() const;
    /// Skips what it cannot read.
    static PushPlan Parse(const std::string& text);

    /// Index of the last call because of a wish before now; -1 when there was none.
    int PassedWishIndex(engine::DateTime now) const;
    /// How many of today's calls are in the past.
    int CountPassedToday(engine::DateTime now) const;

    const std::vector<PushTimeContainer>& Times() const { return times; }

private:
    void Sort();
    std::vector<PushTimeContainer> times;
};
