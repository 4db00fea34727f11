#pragma once
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Reflect.h"

enum class PushType { Wish, DailyBonus, SubscribeReward, Tab, LongTimeReminder };
DESCRIBE_ENUM(PushType, Wish, DailyBonus, SubscribeReward, Tab, LongTimeReminder)

struct PushTimeContainer {
    PushType type = PushType::Wish;
    engine::DateTime Time;  // local
};

/// At which moments a pet would remind the player:
/// soon after it left, and each late morning and evening. In order of time.
class PushPlan {
public:
    struct Rhythm {
        int FirstPushDelay = 45;     // minutes after now
        int MaxMinutesToMerge = 30;  // closer to a fixed moment than this: put off until after it
        int MaxWishPushesPerDay = 5;
    };
    /// What is too much for today moves to tomorrow.
    static PushPlan Make(engine::DateTime now, const Rhythm& rhythm, int passedToday);

    std::string ToText() const;
    /// Leaves out what it cannot read.
    static PushPlan Parse(const std::string& text);

    /// Which wish push was the last before now, counted from 0; -1: none.
    int PassedWishIndex(engine::DateTime now) const;
    /// Those of today that are over.
    int CountPassedToday(engine::DateTime now) const;

    const std::vector<PushTimeContainer>& Times() const { return times; }

private:
    void Sort();
    std::vector<PushTimeContainer> times;
};
