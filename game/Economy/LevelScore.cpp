#include "game/Economy/LevelScore.h"

#include <algorithm>
#include <cstdint>
#include <limits>

static int ClampedScore(int64_t score) { return int(std::clamp<int64_t>(score, 0, std::numeric_limits<int>::max())); }

int ListLevelScore::GetLevelScore(int level) const {
    if (level <= 0) return 0;
    const int count = int(list.size());
    if (level < count) return list[size_t(level)];
    const int64_t last = list.empty() ? 0 : list.back();
    return ClampedScore(last + int64_t(defaultVal) * (int64_t(level) - count + 1));
}

int ProgressiveLevelScore::GetLevelScore(int level) const {
    const int64_t steps = level;
    return ClampedScore(steps * firstStep + steps * (steps - 1) * stepDelta / 2);
}
