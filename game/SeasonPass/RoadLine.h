#pragma once
#include <vector>

/// The line of the road: marks at equal distances, whatever they cost, and the hearts that run along it.
class RoadLine {
public:
    RoadLine() = default;
    /// `markScores` rise from mark to mark.
    explicit RoadLine(const std::vector<int>& markScores);

    int MarkCount() const { return int(scores.size()) - 1; }
    int MaxScore() const { return scores.back(); }
    /// From 0 to 1; mark number n stands at n / MarkCount().
    float GetBarPos(float score) const;

    /// Where it runs to next, and the mark behind which it may not go on.
    void SetTarget(int score, int nextScore);
    /// The player has more hearts.
    void SetScore(int score) { targetScore = float(score < nextScore ? score : nextScore); }
    /// Shows all of it at once.
    void Arrive() { showScore = targetScore; }
    /// True in the step in which it comes to its target.
    bool Run(float seconds, float pbSpeed);
    float ShowScore() const { return showScore; }
    bool IsRunning() const { return targetScore != showScore; }
    bool IsRising() const { return targetScore > showScore; }

private:
    std::vector<int> scores{0};  // of the start and all marks
    int nextScore = 0;
    float targetScore = 0, showScore = 0;
    float speedMult = 1;  // the same speed on the picture, however much the next marks cost
};
