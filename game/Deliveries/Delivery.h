#pragma once
#include "game/Rewards/Reward.h"

/// A reward on its way: due at a moment of the game's calendar, which a break moves on.
class Delivery final : public Object {
public:
    /// `initialTimeSec` is how long it takes altogether.
    Delivery(Ref<Reward> reward, DateTime deliveryTime, float initialTimeSec);

    /// One frame.
    void Update();
    /// Looks at the calendar.
    void DoUpdate();
    /// Comes earlier, by whole seconds.
    void ReduceTime(float sec);
    /// The break's real time is added to the way.
    void SetPaused(bool state);
    bool paused() const { return isPaused; }
    /// It is there.
    bool delivered() const { return isDelivered; }
    float timeLeftSeconds() const { return timeLeft; }
    float initialTimeSec() const { return initialTime; }

    /// Each time the calendar says that it is there.
    Event<Ref<Reward>> onDelivered;

    Ref<Reward> reward;
    DateTime deliveryTime;
    bool silent = false;       // has no card
    bool isRewardPet = false;  // keeps its own name also beyond the last level
    bool handled = false;      // its arrival was announced

private:
    float timeLeft = 0, prevUpdatedTime = 0, initialTime = 0;
    double pausedTime = 0;
    bool isPaused = false, isDelivered = false;
};
