#pragma once
#include "game/Scenarios/Command.h"
#include "game/Scenarios/Trigger.h"

namespace Purrwick::Scenarios {

/// When a step looks whether it must go back to the one before.
enum class RollbackType { BeforeExit, AfterExit };
DESCRIBE_ENUM(RollbackType, BeforeExit, AfterExit)

/// Done once in a step, whenever its triggers say so.
struct TriggerableCommands {
    TriggersType triggersType = TriggersType::And;
    std::vector<Ref<Trigger>> triggers;
    std::vector<Ref<Command>> commands;
    FIELDS(triggersType, triggers, commands)

    void Process(float deltaTime);
    bool isExecuted = false;
};

/// One step of a story: it begins when its enter triggers say so, ends with its exit triggers, and may go back.
class ScenarioStep final : public Asset {
public:
    void Init();
    void Release();
    /// Once a frame; real seconds.
    void Process(float deltaTime);
    void Reset() { isActive = false; }

    Event<Ref<ScenarioStep>> OnStepStarted, OnStepCompleted, OnStepRollback;

    bool isCheckpoint = false;  // progress is saved there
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
    bool isActive = false;  // entered, and not yet left
};

/// A story: its steps one after another.
class Scenario final : public Asset {
public:
    static constexpr const char* analyticsEventName = "tutorial_scenarios";
    /// What stories add to gated actions.
    static constexpr const char* forbidder = "scenario_forbidder";

    void StartScenario();
    void StopScenario();
    void UpdateScenario();
    void ForceComplete();
    void Save() const;
    /// Whatever does not fit the steps that there are today begins anew.
    void Load();
    bool IsActive() const { return isActive; }
    bool IsCompleted() const { return isCompleted; }
    std::string GetCurrentStepAnalyticsEventName() const;

    Event<Ref<Scenario>> OnStarted, OnCompleted;
    Event<Ref<Scenario>, Ref<ScenarioStep>> OnStepChanged;

    std::string id, analyticsId;
    std::vector<Ref<ScenarioStep>> steps;
    bool isSaveOnComplete = true;  // all stories, when this one ends
    bool resetOnStart = true;      // from the first step on, also after a restart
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
