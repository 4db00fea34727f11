#include "game/Economy/Progression.h"

#include <algorithm>
#include <limits>

#include "engine/platform/Preferences.h"
#include "game/Saving/SaveHolder.h"
#include "game/Sound/SoundManager.h"

Progression::Progression(std::string prefsKey, std::shared_ptr<const ILevelScoreProvider> provider, int maxLevel,
                         bool isLimitLevel, bool fromPreferencesStore)
    : levelMax(maxLevel), isLimitLevel(isLimitLevel), provider(std::move(provider)), prefsKey(std::move(prefsKey)) {
    score = fromPreferencesStore ? Preferences::GetInt(this->prefsKey, 0)
                                 : SaveHolder::SaveService()->GetInt(this->prefsKey, 0);
    score = std::max(score, 0);  // a damaged save must not lead to a level below 0
    CalcLevel(false);
}

void Progression::SaveScore() const { SaveHolder::SaveService()->SetInt(prefsKey, score); }

void Progression::CalcLevel(bool invoke) {
    const int before = level;
    while (level > 0 && score < GetLevelScore(level)) --level;
    // The loop also ends where thresholds no longer grow, because there are no more levels.
    while (score >= GetLevelScore(level + 1) && GetLevelScore(level + 1) > GetLevelScore(level)) ++level;
    if (level > levelMax && isLimitLevel) {
        level = levelMax;
        score = GetLevelScore(levelMax);
    } else if (level != before && invoke) {
        OnNextLevelReached(level, levelMax);
    }
}

std::vector<int> Progression::AddScore(int amount) {
    std::vector<int> crossed;
    if (amount < 0) return crossed;
    const int previous = score;
    score = amount > std::numeric_limits<int>::max() - previous ? std::numeric_limits<int>::max() : previous + amount;
    SaveScore();  // saved before a limit is applied, so that nothing is lost if a later version raises the limit
    CalcLevel(true);
    SoundManager::Instance()->PlayUiSound(AudioClipID::points_collect);
    for (size_t i = 0; i < marks.size() && marks[i] <= score; ++i)
        if (previous < marks[i]) crossed.push_back(int(i));
    for (const int index : crossed)
        if (index < int(marksIDs.size())) OnMarkReached(index, marksIDs[size_t(index)]);
    OnScoreAdded(previous, score);
    return crossed;
}

void Progression::SubtractScore(int amount, bool canReduceLevel) {
    if (amount < 0) return;
    const int floor = canReduceLevel ? 0 : CurrentLevelScore();
    score = std::max(score - amount, floor);
    CalcLevel(false);
    SaveScore();
}

int Progression::GetLevelForScore(int wanted, int& levelScore) const {
    int found = 0;
    levelScore = GetLevelScore(0);
    while (levelScore < wanted) {
        const int next = GetLevelScore(found + 1);
        if (found > 0 && next <= levelScore) break;  // thresholds no longer grow
        levelScore = next;
        ++found;
    }
    return found;
}

float Progression::GetRelativeProgress(float startOffset, float endOffset) const {
    const float from = float(CurrentLevelScore()), to = float(NextLevelScore());
    const float fraction = to > from ? (float(score) - from) / (to - from) : 1;
    return startOffset + (endOffset - startOffset) * fraction;
}

void Progression::SetAbsoluteMarks(std::vector<int> newMarks, std::vector<std::string> newIds) {
    newIds.resize(std::min(newIds.size(), newMarks.size()));
    marks = std::move(newMarks);
    marksIDs = std::move(newIds);
}
