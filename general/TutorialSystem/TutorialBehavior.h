#pragma once
#include <memory>

#include "general/TutorialSystem/TutorialSequencer.h"

namespace Module::General::TutorialSystem {

class TutorialController;

/// One tutorial. What derives from it decides when to begin; nothing runs while another one is active.
class TutorialBehavior : public Asset {
public:
    static constexpr const char* PREFS_KEY = "TutorialBehavior : ";  // this + id: 1 once it is completed

    const std::string& ID() const { return id; }
    RoutineHandle Invoke(Callback<> callback, float seconds);
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(RoutineHandle& routine) { routine.Stop(); }

    std::string id;
    std::vector<Ref<TutorialStage>> stages;
    FIELDS(id, stages)

protected:
    virtual bool IsTutorialCompleted() const;
    virtual void SetTutorialCompleted(bool completed);
    virtual void Initialize(Ref<TutorialController> controller);
    /// All stages are to be played again.
    virtual void ReloadSequencer();
    virtual void OnInitialized() {}
    virtual void Begin();
    virtual void Stop();
    virtual void Done();
    // While it is active: every frame, and every physics step.
    virtual void Tick() {}
    virtual void PhysicsTick() {}

private:
    friend class TutorialController;
    Ref<TutorialController> tutorialController;
    std::unique_ptr<TutorialSequencer> tutorialSequencer;
};

}  // namespace Module::General::TutorialSystem
