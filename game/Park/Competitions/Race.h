#pragma once
#include "game/Park/Competitions/CompetitionManager.h"

/// One place of the list beside a running race.
class RaceChartLine final : public Component {
public:
    /// `place` counts from 0.
    void Set(const std::string& name, int place, bool player);

    // Set in the template.
    Ref<Label> lblName, lblPlace;
    Ref<Entity> playerOutline;
    Ref<Image> icnPlace;
    std::vector<std::string> placeIcons;  // pictures of the leading places
    FIELDS(lblName, lblPlace, playerOutline, icnPlace, placeIcons)
};

/// Through all rings, in any order.
class RavidoduzsRaceManager final : public CompetitionManager {
public:
    // Set in the scene.
    std::vector<Ref<RaceChartLine>> placeLines;
    Color lastColor{1, 0.77f, 0.24f, 0.5f}, normalColor{0, 0, 0, 0};  // of rings, laid over the model
    FIELDS(placeLines, lastColor, normalColor)

protected:
    void CheckPoint(Ref<RaceCheckpoint> checkpoint, Ref<Ravidoduz> ravidoduz) override;
    void Finish(Ref<Ravidoduz> ravidoduz) override;
    void OnStartRace() override;
    void OnFinishGame() override;

private:
    void UpdatePlaces();
};
