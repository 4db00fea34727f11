#pragma once
#include <vector>

/// The line of the road. The marks are at equal distances, no matter how many hearts lie between them. The line grows
/// smoothly to the player's number of hearts.
class RoadLine {
public:
    RoadLine() = default;
    /// `markScores` rise from mark to mark.
    explicit RoadLine(const std::vector<int>& markScores);

    int MarkCount() const { return int(scores.size()) - 1; }
    int MaxScore() const { return scores.back(); }
    /// Where that score is on the line, from 0 to 1. Mark number n is at n / MarkCount().
    float GetBarPos(float score) const;

    /// Sets the score to which the line grows, and the next mark, which it must not pass.
    void SetTarget(int score, int nextScore);
    /// To be called when the player has more hearts.
    void SetScore(int score) { targetScore = float(score < nextScore ? score : nextScore); }
    /// Shows the full score at once.
    void Arrive() { showScore = targetScore; }
    /// Lets the line grow for one frame. True when it has just reached its target.
    bool Run(float seconds, float pbSpeed);
    float ShowScore() const { return showScore; }
    bool IsRunning() const { return targetScore != showScore; }
    bool IsRising() const { return targetScore > showScore; }

private:
    std::vector<int> scores{0};  // scores of the start and all marks
    int nextScore = 0;
    float targetScore = 0, showScore = 0;
    float speedMult = 1;  // keeps the speed on the screen equal, no matter how many hearts lie between the next marks
};
