#pragma once
#include "game/Park/Competitions/CompetitionManager.h"

/// One line of the list that shows who is in which place during a race.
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

/// The race: every racer runs through all rings, in any order.
class RavidoduzsRaceManager final : public CompetitionManager {
public:
    // Set in the scene.
    std::vector<Ref<RaceChartLine>> placeLines;
    // Tints of the rings: while the player runs, and for the player's last ring once it is reached.
    Color lastColor{1, 0.77f, 0.24f, 0.5f}, normalColor{0, 0, 0, 0};
    FIELDS(placeLines, lastColor, normalColor)

protected:
    void CheckPoint(Ref<RaceCheckpoint> checkpoint, Ref<Ravidoduz> ravidoduz) override;
    void Finish(Ref<Ravidoduz> ravidoduz) override;
    void OnStartRace() override;
    void OnFinishGame() override;

private:
    void UpdatePlaces();
};
