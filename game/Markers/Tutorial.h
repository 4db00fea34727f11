#pragma once
#include "game/Markers/TutorialElement.h"

/// Points at one thing after another, always at that of the first step that is not done. The TutorialManager runs it.
class Tutorial : public Component, public ITutorialTargetProvider, public ITutorialStepChecker {
public:
    struct Step {
        std::string name;                                 // for designers
        std::string targetID;                             // what the provider is asked for
        Vec3 pointerShift{0, 0.25f, 0};                   // from the target, in the world: to its top
        std::string pointerType;                          // a set of pictures of the TutorialManager
        Ref<Object> targetProviderObject, checkerObject;  // the tutorial itself when empty
        FIELDS(name, targetID, pointerShift, pointerType, targetProviderObject, checkerObject)

        void Init(Tutorial& tutorial);
        Ref<ITutorialTargetProvider> targetProvider;
        Ref<ITutorialStepChecker> checker;
    };

    /// Once, when it begins to run.
    virtual void Init() {}
    virtual bool IsValid() const { return true; }
    /// Runs until it is stopped or no longer valid.
    virtual Routine Job();
    virtual void Stop();
    void OnDestroyed() override { routine.Stop(); }
    bool IsStepDone(int) override { return false; }
    /// The entity that is called so.
    Ref<Entity> GetTarget(const std::string& id) override;
    bool UpdateTarget() override { return false; }

    RoutineHandle routine;  // of its Job
    Ref<Entity> pointedObject;

    // Set in the scene.
    std::string tutorialName;
    std::vector<Step> steps;
    bool log = false;
    FIELDS(tutorialName, steps, log)

protected:
    /// Others may point for the player meanwhile.
    virtual bool IsPointing() const { return true; }
    /// Leaves the old step's thing and points at the new one's.
    virtual void GoTo(int step);
    /// What the present step points at; none when it cannot be found.
    Ref<Entity> CurrentTarget() const;
    const Step* CurrentStep() const {
        return currStep >= 0 && currStep < int(steps.size()) ? &steps[size_t(currStep)] : nullptr;
    }
    int currStep = -1;

private:
    int FirstOpenStep() const;
    bool MustPointAnew();

    static constexpr double LOOK_AGAIN = 0.5;  // seconds: what is missing may come back
    double nextLook = 0;
};
