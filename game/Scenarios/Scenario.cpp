/*
 * Runs a story as a chain of steps, each driven by triggers that are polled once per frame.
 * `Scenario` enters a step by subscribing to it, initialising it and processing it at once; the
 * step then reports its start, end or rollback through events, and `GoOn` moves the index and
 * enters the next one. These events are handled synchronously, so a step changes its own state
 * before it raises them. An index without a step means that the story is over. `Save` and `Load`
 * keep the index and the two flags under keys built from the story's id.
 */
#include "game/Scenarios/Scenario.h"

#include <algorithm>

#include "game/Saving/SaveHolder.h"
#include "services/master/analytics/Analytics.h"

REGISTER(Purrwick::Scenarios::Trigger)
REGISTER(Purrwick::Scenarios::MeasuringTrigger)
REGISTER(Purrwick::Scenarios::Command)
REGISTER(Purrwick::Scenarios::ScenarioStep)
REGISTER(Purrwick::Scenarios::Scenario)

namespace Purrwick::Scenarios {

namespace {

void ExecuteAll(const std::vector<Ref<Command>>& commands) {
    // Loops over a copy, so a command that leads to a change of the list cannot disturb the loop.
    for (const Ref<Command>& command : std::vector(commands))
        if (command) command->Execute();
}
void ProcessAll(const std::vector<Ref<Trigger>>& triggers, float deltaTime) {
    for (const Ref<Trigger>& trigger : triggers)
        if (trigger) trigger->Process(deltaTime);
}

}  // namespace

// An empty list is never fulfilled, whatever the type, so a step without exit triggers does not
// end by itself. A null entry counts as not fulfilled: it makes And fail, while Or passes over it.
bool Trigger::IsTriggered(const std::vector<Ref<Trigger>>& list, TriggersType type) {
    bool areAll = !list.empty();
    for (const Ref<Trigger>& trigger : list) {
        const bool is = trigger && trigger->IsTriggered();
        if (is && type == TriggersType::Or) return true;
        areAll = areAll && is;
    }
    return areAll;
}

// ---- a step ----

void TriggerableCommands::Process(float deltaTime) {
    ProcessAll(triggers, deltaTime);
    // The flag is set before the commands run and only once the triggers hold, so the group runs
    // once until `Init` clears it.
    if (!Trigger::IsTriggered(triggers, triggersType) || std::exchange(isExecuted, true)) return;
    ExecuteAll(commands);
}

template <class Call> void ScenarioStep::EachTrigger(const Call& call) const {
    for (const auto* list : {&enterTriggers, &exitTriggers, &rollbackTriggers})
        for (const Ref<Trigger>& trigger : *list)
            if (trigger) call(*trigger);
    for (const TriggerableCommands& group : triggerableCommandsList)
        for (const Ref<Trigger>& trigger : group.triggers)
            if (trigger) call(*trigger);
}

// Also called when the story comes back to a step, which is why the groups are made ready to run
// again.
void ScenarioStep::Init() {
    EachTrigger([](Trigger& trigger) { trigger.Init(); });
    for (TriggerableCommands& group : triggerableCommandsList) {
        group.isExecuted = false;
        for (const Ref<Command>& command : group.commands)
            if (command) command->Prepare();
    }
    for (const auto* list : {&onEnterCommands, &onExitCommands})
        for (const Ref<Command>& command : *list)
            if (command) command->Prepare();
}

void ScenarioStep::Release() {
    EachTrigger([](Trigger& trigger) { trigger.Release(); });
}

// Runs the exit commands as a normal end does. Returns true when the story has moved on, and the
// caller must then leave this step alone.
bool ScenarioStep::RollsBack(float deltaTime) {
    ProcessAll(rollbackTriggers, deltaTime);
    if (!Trigger::IsTriggered(rollbackTriggers, rollbackConditionType)) return false;
    ExecuteAll(onExitCommands);
    isActive = false;
    OnStepRollback(this);
    return true;
}

void ScenarioStep::Process(float deltaTime) {
    if (rollbackType == RollbackType::BeforeExit && RollsBack(deltaTime)) return;
    // Groups are processed even while the step still waits for its enter triggers.
    for (TriggerableCommands& group : triggerableCommandsList) group.Process(deltaTime);
    ProcessAll(isActive ? exitTriggers : enterTriggers, deltaTime);
    if (!isActive && Trigger::IsTriggered(enterTriggers, enterTriggerType)) {
        isActive = true;
        OnStepStarted(this);
        // Returns here, so the exit triggers are first checked in the next call, even if they
        // already hold.
        return ExecuteAll(onEnterCommands);
    }
    if (isActive && Trigger::IsTriggered(exitTriggers, exitTriggerType)) {
        isActive = false;
        ExecuteAll(onExitCommands);
        // Must come last, because the handler releases this step and enters the next one before it
        // returns.
        OnStepCompleted(this);
        return;
    }
    // Reached only if the step neither began nor ended in this call, so here an exit wins over a
    // rollback.
    if (rollbackType == RollbackType::AfterExit) RollsBack(deltaTime);
}

// ---- a story ----

void Scenario::Check(ContentCheck& check) const {
    check.That(!steps.empty(), "steps needs at least one");
    check.That(steps.empty() || !steps.front() || steps.front()->rollbackTriggers.empty(),
               "the first step has nowhere to go back to");
}

Ref<ScenarioStep> Scenario::CurrentStep() const {
    return currentStepIndex >= 0 && currentStepIndex < int(steps.size()) ? steps[size_t(currentStepIndex)] : nullptr;
}

void Scenario::StartScenario() {
    for (const Ref<ScenarioStep>& step : steps)
        if (step) step->Reset();
    // A story loaded as active at index 3 continues there only if `resetOnStart` is false;
    // otherwise it begins at 0.
    if (!isActive || resetOnStart) currentStepIndex = 0;
    EnterCurrentStep();
    isActive = bool(CurrentStep());  // the first steps may have ended at once, and with them the story
    OnStarted(this);
}

void Scenario::EnterCurrentStep() {
    if (const Ref<ScenarioStep> step = CurrentStep()) {
        isCompleted = false;
        // Subscribing comes first because `Process` may raise `OnStepStarted` right away.
        Subscribe(*step, true);
        step->Init();
        step->Process(Time::RealDelta());
        return;
    }
    // The state is final before `OnCompleted` is raised, since its listener may save the story.
    isActive = false;
    isCompleted = true;
    currentStepIndex = -1;
    OnCompleted(this);
}

void Scenario::Subscribe(ScenarioStep& step, bool isOn) {
    // Removing first keeps a repeated subscription from delivering an event twice.
    step.OnStepStarted.RemoveAll(this, &Scenario::StepStarted);
    step.OnStepCompleted.RemoveAll(this, &Scenario::StepCompleted);
    step.OnStepRollback.RemoveAll(this, &Scenario::StepRolledBack);
    if (!isOn) return;
    step.OnStepStarted.Add(this, &Scenario::StepStarted);
    step.OnStepCompleted.Add(this, &Scenario::StepCompleted);
    step.OnStepRollback.Add(this, &Scenario::StepRolledBack);
}

void Scenario::GoOn(const Ref<ScenarioStep>& from, int by) {
    Subscribe(*from, false);
    from->Release();
    // From index 2, an end leads to 3 and a rollback to 1. A rollback at 0 stays at 0 and enters
    // the first step anew.
    currentStepIndex = std::max(0, currentStepIndex + by);
    EnterCurrentStep();
}

std::string Scenario::AnalyticsNameOf(const ScenarioStep& step) const {
    // With the id "main", a step named "3. Tutorial_Feed" becomes "main_3_Feed".
    return analyticsId + "_" + Replace(step.name, ". Tutorial_", "_");
}

std::string Scenario::GetCurrentStepAnalyticsEventName() const {
    return isActive && CurrentStep() ? AnalyticsNameOf(*CurrentStep()) : "";
}

void Scenario::StepStarted(Ref<ScenarioStep> step) {
    OnStepChanged(this, step);
    using namespace Corvale::Master;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, analyticsEventName, AnalyticsNameOf(*step));
}

// Runs no exit commands and raises no event, and `isCompleted` keeps its value.
void Scenario::StopScenario() {
    if (const Ref<ScenarioStep> step = CurrentStep()) {
        Subscribe(*step, false);
        step->Release();
    }
    currentStepIndex = -1;
    isActive = false;
}

void Scenario::UpdateScenario() {
    if (const Ref<ScenarioStep> step = CurrentStep()) step->Process(Time::RealDelta());
}

// Does not raise `OnCompleted`, so the manager's reaction to a finished story is skipped.
void Scenario::ForceComplete() {
    if (isActive) StopScenario();
    isCompleted = true;
    Save();
}

void Scenario::Save() const {
    const auto saves = SaveHolder::SaveService();
    saves->SetInt(Key("_IsCompleted"), isCompleted);
    saves->SetInt(Key("_IsActive"), isActive);
    saves->SetInt(Key("_currentStepIndex"), currentStepIndex);
}

void Scenario::Load() {
    const auto saves = SaveHolder::SaveService();
    isCompleted = saves->GetInt(Key("_IsCompleted"), 0) == 1;
    isActive = saves->GetInt(Key("_IsActive"), 0) == 1;
    // With 5 steps, a saved 9 becomes 4. An active story gets at least 0, while an inactive one
    // may keep -1.
    currentStepIndex = std::clamp(saves->GetInt(Key("_currentStepIndex"), 0), isActive ? 0 : -1, int(steps.size()) - 1);
}

}  // namespace Purrwick::Scenarios
