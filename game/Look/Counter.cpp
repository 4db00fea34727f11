#include "game/Look/Counter.h"

#include <cmath>

#include "game/Look/Parts.h"

void Counter::Pulse() { pulsedAt = Time::RealNow(); }

void Counter::Paint(Painter& painter, Area area) {
    const float t = float(std::min(Time::RealNow() - pulsedAt, 1.0)) / 0.16f;
    parts::Counter(painter, area, picture, text, hasPlus, t < 1 ? 1 + 0.18f * std::sin(t * 3.1415927f) : 1, textColor);
}

Vec2 Counter::PreferredSize(float) const { return {parts::CounterWidth(text, hasPlus), parts::COUNTER_HEIGHT}; }

REGISTER(Counter, Button)
