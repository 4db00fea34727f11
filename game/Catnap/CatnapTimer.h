#pragma once
#include "engine/Prelude.h"
#include "game/Birth/View/WorldTimerView.h"
#include "game/Saving/Saved.h"

/// How long the creature stays. Its start is saved, so that it comes back for the rest of its time.
class CatnapTimer final : public Component {
public:
    Event<> TimeEnded;

    /// Whether there is time left from an earlier run. The next start goes on from there.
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
    /// Since the saved start; none when there is none, or it cannot be read.
    static std::optional<float> SecondsSinceStart();
    void SetTimeText(int seconds);
    void TimeEnd();

    float time = 0;  // counted
    int shownSecond = -1;
    std::optional<float> elapsedTime;  // found by the last question after an earlier run
    bool isCounting = false;
};
