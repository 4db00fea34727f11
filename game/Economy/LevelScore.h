#pragma once
// From which score on a level begins. Thresholds grow strictly from level 1; level 0 begins at 0.

#include <vector>

class ILevelScoreProvider {
public:
    virtual ~ILevelScoreProvider() = default;
    /// The cumulative score at which `level` begins.
    virtual int GetLevelScore(int level) const = 0;
};

/// Thresholds from a list; beyond its end every level takes the same step.
class ListLevelScore final : public ILevelScoreProvider {
public:
    ListLevelScore(int defaultVal, std::vector<int> list) : defaultVal(defaultVal), list(std::move(list)) {}
    int GetLevelScore(int level) const override;

private:
    int defaultVal;
    std::vector<int> list;  // entry i: threshold of level i; entry 0 is never read
};

/// Every level takes `stepDelta` more than the one before.
class ProgressiveLevelScore final : public ILevelScoreProvider {
public:
    ProgressiveLevelScore(int firstStep, int stepDelta) : firstStep(firstStep), stepDelta(stepDelta) {}
    int GetLevelScore(int level) const override;

private:
    int firstStep;
    int stepDelta;
};
