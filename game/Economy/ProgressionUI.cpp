#include "game/Economy/ProgressionUI.h"

#include "engine/platform/Translations.h"
#include "game/Common/Utils.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"

REGISTER(LevelProgressLineMark)
REGISTER(ProgressionUI)

void LevelProgressLineMark::SetColor(bool isDestination) {
    if (lineImage) lineImage->color = isDestination ? destinationColor : nonDestinationColor;
}

void ProgressionUI::Init(std::shared_ptr<Progression> newProgression) {
    progression = std::move(newProgression);
    progressbar->onFullFill.RemoveAll(this, &ProgressionUI::BarIsFull);
    progressbar->onFullFill.Add(this, &ProgressionUI::BarIsFull);
    prevProgress = MappedProgress();
    progressbar->SetValue(prevProgress, true);
    CacheLevelScores();
    displayValue = progressbar->DisplayValue();
    WriteScore();
    HideFullfilled();
    Translations::OnChanged().RemoveAll(this, &ProgressionUI::UpdateLevelText);
    Translations::OnChanged().Add(this, &ProgressionUI::UpdateLevelText);
    lastLevelSteps =
        progression->GetLevelScore(progression->LevelMax()) - progression->GetLevelScore(progression->LevelMax() - 1);
    if (useLines) {
        LayOutLines();
        ColorLines(progression->Score() - progression->CurrentLevelScore());
    }
    RefreshLevelNumber();
    UpdateLevelText();
}

float ProgressionUI::MappedProgress() const {
    return progression->GetRelativeProgress(startCircleRadOffset / CURCLE_DEGREES,
                                            1 - endCircleRadOffset / CURCLE_DEGREES);
}

void ProgressionUI::CacheLevelScores() {
    currentLevelScore = progression->CurrentLevelScore();
    nextLevelScore = progression->NextLevelScore();
}

void ProgressionUI::WriteScore() {
    prevScore = progression->Score();
    if (scoreText) scoreText->text = Format("{0} / {1}", prevScore, progression->NextLevelScore());
}

std::string ProgressionUI::CurrentLevelText() const {
    return IsAtLimit() ? Translations::Get(max_loc_key, "max") : std::to_string(progression->Level() + 1);
}

void ProgressionUI::UpdateLevelText() {
    if (progressLevelText && progression) progressLevelText->text = CurrentLevelText();
}

void ProgressionUI::ShowFullfilled() {
    if (_fullEmountImage) _fullEmountImage->GetEntity().SetActive(true);
    if (_arrowImage) _arrowImage->GetEntity().SetActive(false);
}

void ProgressionUI::HideFullfilled() {
    if (_fullEmountImage) _fullEmountImage->GetEntity().SetActive(false);
    if (_arrowImage) _arrowImage->GetEntity().SetActive(true);
}

void ProgressionUI::LayOutLines() {
    for (const Ref<LevelProgressLineMark>& line : activeLines) {
        line->GetEntity().SetActive(false);
        createdLines.push_back(line);
    }
    activeLines.clear();
    const int steps = IsAtLimit() ? lastLevelSteps : nextLevelScore - currentLevelScore;
    const float span = (CURCLE_DEGREES - startCircleRadOffset - endCircleRadOffset) / float(std::max(steps, 1));
    for (int i = 1; i < steps && lineTemplate; ++i) {
        Ref<LevelProgressLineMark> line;
        if (createdLines.empty()) {
            line = CloneOf(lineTemplate, linesParent);
            line->GetEntity().SetLocalPosition(Vec3(0));
        } else {
            line = createdLines.front();
            createdLines.erase(createdLines.begin());
        }
        line->GetEntity().SetActive(true);
        line->SetRotationAngle(-startCircleRadOffset - span * float(i));
        activeLines.push_back(line);
    }
}

void ProgressionUI::ColorLines(int scored) {
    for (size_t i = 0; i < activeLines.size(); ++i) activeLines[i]->SetColor(int(i) < scored);
}

void ProgressionUI::RefreshLevelNumber() {
    prevLevel = progression->Level();
    if (_petIcon) _petIcon->GetEntity().SetActive(true);
    UpdateLevelText();
    if (!IsAtLimit()) return;
    progressbar->SetValue(1, true);
    Events<GameEvents>::Invoke(GameEvents::OnMaxLevelReached, progression->LevelMax());
}

void ProgressionUI::OnFrame() {
    if (log) {
        const bool isMax = progression && progression->IsLevelMax();
        const bool isLimit = progression && progression->IsLimitLevel();
        MyDebug::Log(Format("Update {0} {1} {2} {3}", bool(progression), pause, isMax, isLimit), this);
    }
    if (!progression) return;
    if (progression->Score() != prevScore) WriteScore();
    // Nothing changes any more once the last level of a limited progression is shown.
    if (pause || (IsAtLimit() && prevLevel == progression->Level())) return;
    const float progress = MappedProgress();
    if (log) MyDebug::Log(Format("Progress {0}", progress), this);
    if (useLines) ColorLines(progression->Score() - progression->CurrentLevelScore());
    if (prevLevel < progression->Level()) {
        CacheLevelScores();
        if (progressbar->Value() < 1) {
            progressbar->SetValue(1);
            displayValue = 0;
        }
        return;
    }
    displayValue = progressbar->DisplayValue();
    if (progress != prevProgress) {
        progressbar->SetValue(progress);
        prevProgress = progress;
    }
}

void ProgressionUI::BarIsFull() {
    const int oldLevel = prevLevel;
    progressbar->SetValue(0, true);
    prevProgress = -0.01f;  // the next frame sends the present progress again
    if (useLines) {
        LayOutLines();
        ColorLines(0);
    }
    RefreshLevelNumber();
    OnTargetReached(oldLevel, prevLevel);
}
