#pragma once
#include "game/Scenarios/Command.h"
#include "game/Scenarios/Trigger.h"

namespace Purrwick::Scenarios {

/// When a step checks whether the story must go back to the step before.
enum class RollbackType { BeforeExit, AfterExit };
DESCRIBE_ENUM(RollbackType, BeforeExit, AfterExit)

/// Commands that are run once in a step, as soon as the triggers allow it.
struct TriggerableCommands {
    TriggersType triggersType = TriggersType::And;
    std::vector<Ref<Trigger>> triggers;
    std::vector<Ref<Command>> commands;
    FIELDS(triggersType, triggers, commands)

    void Process(float deltaTime);
    bool isExecuted = false;
};

/// One step of a story. It begins when its enter triggers are fulfilled and ends when its exit triggers are. It may
/// also go back to the step before.
class ScenarioStep final : public Asset {
public:
    void Init();
    void Release();
    /// To be called in every frame, with real seconds.
    void Process(float deltaTime);
    void Reset() { isActive = false; }

    Event<Ref<ScenarioStep>> OnStepStarted, OnStepCompleted, OnStepRollback;

    bool isCheckpoint = false;  // the story's progress is saved here
    TriggersType enterTriggerType = TriggersType::Or;
    std::vector<Ref<Trigger>> enterTriggers;
    std::vector<Ref<Command>> onEnterCommands;
    TriggersType exitTriggerType = TriggersType::Or;
    std::vector<Ref<Trigger>> exitTriggers;
    std::vector<Ref<Command>> onExitCommands;
    RollbackType rollbackType = RollbackType::BeforeExit;
    TriggersType rollbackConditionType = TriggersType::Or;
    std::vector<Ref<Trigger>> rollbackTriggers;
    std::vector<TriggerableCommands> triggerableCommandsList;
    FIELDS(isCheckpoint, enterTriggerType, enterTriggers, onEnterCommands, exitTriggerType, exitTriggers,
           onExitCommands, rollbackType, rollbackConditionType, rollbackTriggers, triggerableCommandsList)

private:
    bool RollsBack(float deltaTime);
    template <class Call> void EachTrigger(const Call& call) const;
    bool isActive = false;  // true while it is the present step
};

/// A story. Its steps run one after another.
class Scenario final : public Asset {
public:
    static constexpr const char* analyticsEventName = "tutorial_scenarios";
    /// The name under which stories forbid actions.
    static constexpr const char* forbidder = "scenario_forbidder";

    void StartScenario();
    void StopScenario();
    void UpdateScenario();
    void ForceComplete();
    void Save() const;
    /// If the saved progress does not fit the present steps, the story begins anew.
    void Load();
    bool IsActive() const { return isActive; }
    bool IsCompleted() const { return isCompleted; }
    std::string GetCurrentStepAnalyticsEventName() const;

    Event<Ref<Scenario>> OnStarted, OnCompleted;
    Event<Ref<Scenario>, Ref<ScenarioStep>> OnStepChanged;

    std::string id, analyticsId;
    std::vector<Ref<ScenarioStep>> steps;
    bool isSaveOnComplete = true;  // saves all stories when this one ends
    bool resetOnStart = true;      // always begins with the first step, also after a restart
    FIELDS(id, analyticsId, steps, isSaveOnComplete, resetOnStart)
    void Check(ContentCheck& check) const override;

private:
    Ref<ScenarioStep> CurrentStep() const;
    void EnterCurrentStep();
    void Subscribe(ScenarioStep& step, bool isOn);
    void StepStarted(Ref<ScenarioStep> step);
    void StepCompleted(Ref<ScenarioStep> step) { GoOn(step, 1); }
    void StepRolledBack(Ref<ScenarioStep> step) { GoOn(step, -1); }
    void GoOn(const Ref<ScenarioStep>& from, int by);
    std::string AnalyticsNameOf(const ScenarioStep& step) const;
    std::string Key(const char* what) const { return "scenario_save__" + id + what; }

    int currentStepIndex = -1;
    bool isActive = false, isCompleted = false;
};

}  // namespace Purrwick::Scenarios

using Purrwick::Scenarios::Scenario;
using Purrwick::Scenarios::ScenarioStep;
