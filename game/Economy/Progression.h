#pragma once
// A score, and the level that follows from it.

#include <memory>
#include <string>
#include <vector>

#include "engine/Prelude.h"
#include "game/Economy/LevelScore.h"

class Progression {
public:
    /// Reads the saved score. `fromPreferencesStore`: from the preferences, where an older version kept it.
    Progression(std::string prefsKey, std::shared_ptr<const ILevelScoreProvider> provider, int maxLevel,
                bool isLimitLevel, bool fromPreferencesStore);

    int Level() const { return level; }
    int LevelMax() const { return levelMax; }
    int Score() const { return score; }
    bool IsLimitLevel() const { return isLimitLevel; }
    bool IsLevelMax() const { return level >= levelMax; }
    int CurrentLevelScore() const { return GetLevelScore(level); }
    int NextLevelScore() const { return GetLevelScore(level + 1); }
    const std::vector<int>& Marks() const { return marks; }

    /// Returns the indexes of the marks that the score has passed, in order. Negative amounts change nothing.
    std::vector<int> AddScore(int amount);
    /// Never takes the score below the beginning of the current level, or below 0 if `canReduceLevel`.
    void SubtractScore(int amount, bool canReduceLevel);

    int GetLevelScore(int ofLevel) const { return provider->GetLevelScore(ofLevel); }
    /// The first level whose threshold is at least `wanted`, with that threshold.
    int GetLevelForScore(int wanted, int& levelScore) const;
    /// How much of the current level is done, 0..1, mapped into the two offsets.
    float GetRelativeProgress(float startOffset = 0, float endOffset = 1) const;
    void SetAbsoluteMarks(std::vector<int> newMarks, std::vector<std::string> newIds);

    Event<int, int> OnScoreAdded;                  // previous and new score
    Event<int, int> OnNextLevelReached;            // new level, highest level
    Event<int, const std::string&> OnMarkReached;  // index and id

private:
    void CalcLevel(bool invoke);
    void SaveScore() const;

    int level = 0;
    int levelMax;
    int score;
    bool isLimitLevel;
    std::shared_ptr<const ILevelScoreProvider> provider;
    std::string prefsKey;
    std::vector<int> marks;  // absolute scores, ascending
    std::vector<std::string> marksIDs;
};
