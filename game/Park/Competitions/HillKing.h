#pragma once
#include "game/Markers/Billboard.h"
#include "game/Park/Competitions/CompetitionManager.h"

/// King of the hill: the first to touch the crown wins and wears it for a while.
class RavidoduzsHillKingManager final : public CompetitionManager {
public:
    // Set in the scene.
    Ref<Label> lblDone;
    std::string doneLocKey;  // "%%" stands for the winner
    Ref<Billboard> crown;    // over the winner's head
    FIELDS(lblDone, doneLocKey, crown)

protected:
    void CheckPoint(Ref<RaceCheckpoint> checkpoint, Ref<Ravidoduz> ravidoduz) override;
    void Finish(Ref<Ravidoduz> ravidoduz) override;

private:
    void UpdatePlaces() { Rank(racers); }
    void Crowned(const Ref<Ravidoduz>& winner);
    Routine RemoveCrownRoutine();
    RoutineHandle removeCrownRoutine;
};

/// Puts the crown's glow on the ground under it.
class Crown final : public Component {
public:
    void OnEnabled() override;

    Ref<Entity> vfx;
    FIELDS(vfx)
};
