#pragma once
// The round level widget: bar, number, score and tick lines of one progression.

#include "engine/ui/Label.h"
#include "game/Economy/Progressbar.h"
#include "game/Economy/Progression.h"

/// One line that marks a score on the ring. No scene has one: a paw that moves along the ring shows the progress.
class LevelProgressLineMark final : public Component {
public:
    void SetRotationAngle(float angle) { GetEntity().SetEuler({0, 0, angle}); }
    void SetColor(bool isDestination);

    Ref<Image> lineImage;
    Color destinationColor, nonDestinationColor{1, 1, 1, 0.4f};
    FIELDS(lineImage, destinationColor, nonDestinationColor)
};

class ProgressionUI final : public Component {
public:
    /// Connects the widget to a progression. Until then it shows nothing new.
    void Init(std::shared_ptr<Progression> newProgression);
    void UpdateLevelText();
    void ShowFullfilled();
    void HideFullfilled();
    /// Levels are shown counting from 1; the last level of a limited progression has its own word.
    std::string CurrentLevelText() const;
    /// The score as the bar shows it at the moment.
    float ProgressVisual() const {
        return displayValue * float(nextLevelScore - currentLevelScore) + float(currentLevelScore);
    }
    Ref<Progressbar> Bar() const { return progressbar; }
    /// The level that the widget shows. The player's real one may be higher already.
    int PrevLevel() const { return prevLevel; }

    /// While true the bar waits, for instance for hearts that are still flying.
    bool pause = false;
    /// Raised when the widget has shown a new level: previous and new one.
    Event<int, int> OnTargetReached;

    void OnFrame() override;

    // Set in the scene.
    Ref<Progressbar> progressbar;
    Ref<Image> _petIcon, _fullEmountImage, _arrowImage;
    Ref<Label> progressLevelText, scoreText;
    bool useLines = false;
    Ref<LevelProgressLineMark> lineTemplate;
    Ref<Entity> linesParent;
    float startCircleRadOffset = 10, endCircleRadOffset = 10;  // degrees left free
    std::string max_loc_key = "ui/level_max";
    bool log = false;  // logs the progress in every frame
    FIELDS(progressbar, _petIcon, _fullEmountImage, _arrowImage, progressLevelText, scoreText, useLines, lineTemplate,
           linesParent, startCircleRadOffset, endCircleRadOffset, max_loc_key, log)

private:
    static constexpr float CURCLE_DEGREES = 360;
    bool IsAtLimit() const { return progression->IsLevelMax() && progression->IsLimitLevel(); }
    float MappedProgress() const;
    void CacheLevelScores();
    void WriteScore();
    void LayOutLines();
    void ColorLines(int scored);
    void RefreshLevelNumber();
    void BarIsFull();

    std::shared_ptr<Progression> progression;
    std::vector<Ref<LevelProgressLineMark>> createdLines, activeLines;
    int currentLevelScore = 0, nextLevelScore = 0, prevScore = -1, lastLevelSteps = 0, prevLevel = 0;
    float displayValue = 0, prevProgress = 0;
};
