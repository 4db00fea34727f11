#pragma once
#include <deque>

#include "general/TutorialSystem/TutorialStage.h"

namespace Module::General::TutorialSystem {

/// Plays the stages of a tutorial one after another.
class TutorialSequencer final : public RoutineOwner {
public:
    explicit TutorialSequencer(TutorialBehavior& behavior) : tutorialBehavior(&behavior) {}
    ~TutorialSequencer() { routine.Stop(); }

    void Add(Ref<TutorialStage> stage) { stages.push_back(stage); }
    void Clear();
    void Play();
    /// Stops the tutorial. Play() begins again with the stage that was running.
    void Stop();

    Event<> OnSequenceDone;

private:
    Routine PlayStages();

    Ref<TutorialBehavior> tutorialBehavior;
    std::deque<Ref<TutorialStage>> stages;
    Ref<TutorialStage> current;  // the running stage
    RoutineHandle routine;
    bool isPlaying = false;
    int timesStopped = 0;
};

}  // namespace Module::General::TutorialSystem
