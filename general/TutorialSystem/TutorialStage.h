#pragma once
#include "engine/Prelude.h"

namespace Module::General::TutorialSystem {

class TutorialBehavior;

enum class StageState : uint8_t { None, Running, Success, Failure };
DESCRIBE_ENUM(StageState, None, Running, Success, Failure)

/// One part of a tutorial. It runs as long as OnUpdate() returns Running; then the next stage follows.
class TutorialStage : public Asset {
public:
    virtual void Initialize(Ref<TutorialBehavior> behavior);
    virtual void Deinitialize() {}
    /// Called in every frame.
    virtual StageState OnUpdate() { return Result; }

protected:
    virtual void OnInitialized() {}
    // Makes the call after so many seconds of the game's clock, even when the stage has ended by then.
    RoutineHandle Invoke(Callback<> callback, float seconds);
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(RoutineHandle& routine) { routine.Stop(); }

    Ref<TutorialBehavior> tutorialBehavior;
    StageState Result = StageState::Running;
};

}  // namespace Module::General::TutorialSystem
