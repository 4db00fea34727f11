#pragma once
#include "engine/Prelude.h"
#include "game/Birth/View/WorldTimerView.h"
#include "game/Saving/Saved.h"

/// Counts how long the creature stays. The start of the visit is saved, so that the visit goes on after a restart of
/// the game.
class CatnapTimer final : public Component {
public:
    Event<> TimeEnded;

    /// Whether a visit from before the restart has time left. If so, `StartTimer` goes on with the rest.
    bool ShouldResumeTimer();
    void StartTimer();
    void SaveStartTime();
    void CleanSave();
    /// "3:20"
    static std::string TextOf(int seconds);

    void OnFrame() override;

    // Set in the scene.
    Ref<WorldTimerView> _billboard;
    int _duration = 300;  // seconds
    FIELDS(_billboard, _duration)
    void Check(ContentCheck& check) const override { check.AtLeast(_duration, 2, "_duration"); }

private:
    /// Seconds since the saved start. No value when no start is saved or it cannot be read.
    static std::optional<float> SecondsSinceStart();
    void SetTimeText(int seconds);
    void TimeEnd();

    float time = 0;  // seconds of the visit so far
    int shownSecond = -1;
    std::optional<float> elapsedTime;  // seconds that had passed when `ShouldResumeTimer` was asked
    bool isCounting = false;
};
