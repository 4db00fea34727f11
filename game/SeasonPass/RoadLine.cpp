#include "game/SeasonPass/RoadLine.h"

#include <algorithm>

RoadLine::RoadLine(const std::vector<int>& markScores) {
    scores.insert(scores.end(), markScores.begin(), markScores.end());
}

float RoadLine::GetBarPos(float score) const {
    if (score <= 0 || MarkCount() < 1) return 0;
    if (score >= float(scores.back())) return 1;
    const auto isBefore = [](float s, int mark) { return s < float(mark); };
    const size_t next = size_t(std::upper_bound(scores.begin(), scores.end(), score, isBefore) - scores.begin());
    const float before = float(scores[next - 1]), share = (score - before) / (float(scores[next]) - before);
    return (share + float(next - 1)) / float(MarkCount());
}

void RoadLine::SetTarget(int score, int newNextScore) {
    constexpr float measured = 100;  // hearts before the next stop
    nextScore = newNextScore;
    SetScore(score);
    const float way = GetBarPos(float(nextScore)) - GetBarPos(float(nextScore) - measured);
    speedMult = way > 0 ? 1 / way : 1;
}

bool RoadLine::Run(float seconds, float pbSpeed) {
    if (!IsRunning()) return false;
    showScore = IsRising() ? std::min(showScore + speedMult * pbSpeed * seconds, targetScore) : targetScore;
    return !IsRunning();
}
