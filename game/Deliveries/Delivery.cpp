#include "game/Deliveries/Delivery.h"

#include <cmath>

#include "game/Economy/TimeManager.h"

Delivery::Delivery(Ref<Reward> reward, DateTime deliveryTime, float initialTimeSec)
    : reward(reward), deliveryTime(deliveryTime), initialTime(initialTimeSec) {
    DoUpdate();
}

void Delivery::Update() {
    if (isPaused) return;
    timeLeft -= Time::RealDelta();
    // Normally the frames' time is counted. The clock is checked once a second, because it may have been changed.
    if (timeLeft <= 0 || std::abs(timeLeft - prevUpdatedTime) > 1) DoUpdate();
}

void Delivery::DoUpdate() {
    timeLeft = prevUpdatedTime = float((deliveryTime - TimeManager::UtcNow()).TotalSeconds());
    if (timeLeft > 0) return;
    isDelivered = true;
    onDelivered(reward);
}

void Delivery::ReduceTime(float sec) {
    deliveryTime = deliveryTime - TimeSpan::Seconds(std::trunc(sec));
    DoUpdate();
}

void Delivery::SetPaused(bool state) {
    if (state && !isPaused) pausedTime = Time::RealNow();
    if (!state && isPaused) deliveryTime = deliveryTime + TimeSpan::Seconds(Time::RealNow() - pausedTime);
    isPaused = state;
}
