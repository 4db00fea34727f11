#pragma once
#include "game/Markers/TutorialElement.h"

/// A list of steps, each with a thing for the player to use. It always points at the thing of the first step that is
/// not done. The TutorialManager runs it.
class Tutorial : public Component, public ITutorialTargetProvider, public ITutorialStepChecker {
public:
    struct Step {
        std::string name;                                 // for designers
        std::string targetID;                             // passed to the provider's GetTarget()
        Vec3 pointerShift{0, 0.25f, 0};                   // from the target to the place of the paw, in world space
        std::string pointerType;                          // name of an ActionType of the TutorialManager
        Ref<Object> targetProviderObject, checkerObject;  // the tutorial itself when empty
        FIELDS(name, targetID, pointerShift, pointerType, targetProviderObject, checkerObject)

        void Init(Tutorial& tutorial);
        Ref<ITutorialTargetProvider> targetProvider;
        Ref<ITutorialStepChecker> checker;
    };

    /// Once, when it begins to run.
    virtual void Init() {}
    virtual bool IsValid() const { return true; }
    /// Goes through the steps until the tutorial is stopped or IsValid() is false.
    virtual Routine Job();
    virtual void Stop();
    void OnDestroyed() override { routine.Stop(); }
    bool IsStepDone(int) override { return false; }
    /// The entity whose TutorialElement has that name.
    Ref<Entity> GetTarget(const std::string& id) override;
    bool UpdateTarget() override { return false; }

    RoutineHandle routine;  // runs Job()
    Ref<Entity> pointedObject;

    // Set in the scene.
    std::string tutorialName;
    std::vector<Step> steps;
    bool log = false;
    FIELDS(tutorialName, steps, log)

protected:
    /// False while other code points at things, so that the tutorial must not.
    virtual bool IsPointing() const { return true; }
    /// Leaves the old step's thing and points at the new one's.
    virtual void GoTo(int step);
    /// The thing of the present step; null when it cannot be found.
    Ref<Entity> CurrentTarget() const;
    const Step* CurrentStep() const {
        return currStep >= 0 && currStep < int(steps.size()) ? &steps[size_t(currStep)] : nullptr;
    }
    int currStep = -1;

private:
    int FirstOpenStep() const;
    bool MustPointAnew();

    static constexpr double LOOK_AGAIN = 0.5;  // seconds after which a missing thing is looked for again
    double nextLook = 0;
};
