#pragma once
#include <map>

#include "general/SelfInstancingService.h"
#include "general/TutorialSystem/TutorialBehavior.h"

namespace Module::General::TutorialSystem {

/// The list of all tutorials.
class TutorialSettings final : public ScriptableSingleton<TutorialSettings> {
public:
    const std::vector<Ref<TutorialBehavior>>& Behaviors() const { return behaviors; }
    std::vector<Ref<TutorialBehavior>> behaviors;
    FIELDS(behaviors)
};

/// Runs the tutorials. Only one is active at a time.
class TutorialController final : public ServiceSingleton<TutorialController> {
public:
    bool TryBeginTutorial(const std::string& id);
    // These end the active tutorial. False when there is none.
    bool TryStopTutorial() { return EndActive(OnTutorialBreak); }
    bool TryDoneTutorial() { return EndActive(OnTutorialDone); }

    /// Raised with the tutorial's id when it was stopped, or when it was played to its end.
    Event<const std::string&> OnTutorialBreak, OnTutorialDone;

    /// Makes the call after so many seconds of the game's clock.
    RoutineHandle Invoke(Callback<> callback, float seconds) { return StartRoutine(CallAfter(callback, seconds)); }

    void OnLaunch() override;
    void OnFrame() override;
    void OnStep() override;

private:
    bool EndActive(Event<const std::string&>& tell);
    Routine CallAfter(Callback<> callback, float seconds);

    Ref<TutorialBehavior> activeTutorial;
    std::map<std::string, Ref<TutorialBehavior>> tutorialsMap;
};

}  // namespace Module::General::TutorialSystem
