#pragma once
#include "game/Common/AbstractSingleton.h"
#include "game/Common/WishTutorials.h"
#include "game/Scenarios/Scenario.h"

namespace Purrwick::Scenarios {

/// Runs the stories that guide a new player, and knows whether the tutorial is over.
class ScenariosManager final : public AbstractSingleton<ScenariosManager>, public IScenarios {
public:
    /// While true, no story runs and the tutorial counts as completed.
    static inline bool Disabled = true;

    bool IsTutorialCompleted() const override;
    bool IsAnyScenarioActive() const override { return !activeScenarios.empty(); }
    /// True for players who have played before there was a tutorial.
    static bool IsHasProgressionButNotTutorialProgression();

    bool CanStartTutorial() const { return !IsTutorialCompleted() && !Disabled; }
    /// Begins the tutorial, or continues the story that was running when the game was closed.
    void StartTutorial();
    void StartScenario(const std::string& id);
    void StartScenario(Ref<Scenario> scenario);
    void StopScenario(Ref<Scenario> scenario);
    bool IsScenarioCompleted(const std::string& id) const;
    /// For developers: marks the tutorial as completed. Deletes everything else in the saved game, including purchases!
    void SkipTutorial();
    Event<> OnTutorialComplete;
    /// The present step of the story that began first; empty when no story runs.
    std::string CurrentStepName() const {
        return activeScenarios.empty() ? "" : activeScenarios.front()->GetCurrentStepAnalyticsEventName();
    }

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    bool log = false;
    std::vector<Ref<Scenario>> scenarios;
    FIELDS(log, scenarios)

    static inline const std::string tutorialCompletedSavePrefix = "tutorial_scenario_completed";  // int
    static inline const std::string tutorialHasProgressionSaveKey = "tutoria_has_progression";    // int

protected:
    void Initialize() override;

private:
    Ref<Scenario> FindScenario(const std::string& id) const;
    void Subscribe(Scenario& scenario, bool isOn);
    void Started(Ref<Scenario> scenario);
    void Completed(Ref<Scenario> scenario);
    void StepChanged(Ref<Scenario> scenario, Ref<ScenarioStep> step);
    void Tell(const std::string& what) const;

    std::vector<Ref<Scenario>> activeScenarios;
    bool isLoaded = false;
};

}  // namespace Purrwick::Scenarios

using Purrwick::Scenarios::ScenariosManager;
