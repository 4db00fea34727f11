#pragma once
#include <map>

#include "general/SelfInstancingService.h"
#include "general/TutorialSystem/TutorialBehavior.h"

namespace Module::General::TutorialSystem {

/// The tutorials that there are.
class TutorialSettings final : public ScriptableSingleton<TutorialSettings> {
public:
    const std::vector<Ref<TutorialBehavior>>& Behaviors() const { return behaviors; }
    std::vector<Ref<TutorialBehavior>> behaviors;
    FIELDS(behaviors)
};

/// Lets one tutorial at a time be active.
class TutorialController final : public ServiceSingleton<TutorialController> {
public:
    bool TryBeginTutorial(const std::string& id);
    // Whichever is active; false when none is.
    bool TryStopTutorial() { return EndActive(OnTutorialBreak); }
    bool TryDoneTutorial() { return EndActive(OnTutorialDone); }

    /// With the tutorial's id: broken off, or played to its end.
    Event<const std::string&> OnTutorialBreak, OnTutorialDone;

    /// On the game's clock.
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
