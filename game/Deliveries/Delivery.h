#pragma once
#include "game/Rewards/Reward.h"

/// A reward that is being delivered. It arrives at a certain time of the game's clock; a pause postpones that.
class Delivery final : public Object {
public:
    /// `initialTimeSec` is how long the whole delivery takes.
    Delivery(Ref<Reward> reward, DateTime deliveryTime, float initialTimeSec);

    /// To be called in every frame.
    void Update();
    /// Compares with the game's clock.
    void DoUpdate();
    /// Lets it arrive earlier, by whole seconds.
    void ReduceTime(float sec);
    /// When the pause ends, the delivery is postponed by its length in real time.
    void SetPaused(bool state);
    bool paused() const { return isPaused; }
    /// Whether it has arrived.
    bool delivered() const { return isDelivered; }
    float timeLeftSeconds() const { return timeLeft; }
    float initialTimeSec() const { return initialTime; }

    /// Raised each time `DoUpdate` finds that it has arrived.
    Event<Ref<Reward>> onDelivered;

    Ref<Reward> reward;
    DateTime deliveryTime;
    bool silent = false;       // it has no card in the HUD
    bool isRewardPet = false;  // the pet keeps its own name, also after the last level of the road
    bool handled = false;      // `DeliveryManager` has announced its arrival

private:
    float timeLeft = 0, prevUpdatedTime = 0, initialTime = 0;
    double pausedTime = 0;
    bool isPaused = false, isDelivered = false;
};
