#pragma once
#include <array>
#include <vector>

#include "engine/Prelude.h"

/// The road of the season pass: how many hearts each level costs.
class VavezeviDatabase final : public Asset {
public:
    /// Level and the hearts that it costs, in order. The first costs nothing.
    using LevelScore = std::vector<std::array<int, 2>>;
    LevelScore levelScore;
    FIELDS(levelScore)
    void Check(ContentCheck& check) const override;

    /// From which score on each level begins: the costs added up.
    std::vector<int> Thresholds() const { return ThresholdsOf(levelScore); }
    static std::vector<int> ThresholdsOf(const LevelScore& levelScore);
    /// The last level that can be reached.
    int MaxLevel() const { return levelScore.empty() ? 0 : levelScore.back()[0] - 1; }
};
