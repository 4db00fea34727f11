#pragma once
#include <memory>

#include "general/TutorialSystem/TutorialSequencer.h"

namespace Module::General::TutorialSystem {

class TutorialController;

/// One tutorial. A derived class decides when it begins. It cannot begin while another one is active.
class TutorialBehavior : public Asset {
public:
    static constexpr const char* PREFS_KEY =
        "TutorialBehavior : ";  // the preference PREFS_KEY + id is 1 when the tutorial is completed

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
    /// Starts again with the first stage.
    virtual void ReloadSequencer();
    virtual void OnInitialized() {}
    virtual void Begin();
    virtual void Stop();
    virtual void Done();
    // Called while the tutorial is active: Tick() in every frame, PhysicsTick() in every physics step.
    virtual void Tick() {}
    virtual void PhysicsTick() {}

private:
    friend class TutorialController;
    Ref<TutorialController> tutorialController;
    std::unique_ptr<TutorialSequencer> tutorialSequencer;
};

}  // namespace Module::General::TutorialSystem
