/*
 * Decides at the start whether the tutorial must run, then updates the active stories in every
 * frame and saves their progress. Stories are loaded first, so those saved as active can be
 * continued; otherwise one of the two opening stories begins. Each story is subscribed to and
 * listed before it starts, and its events come back to `Started`, `StepChanged` and `Completed`,
 * which write to the save service. The tutorial counts as over through a saved flag, through
 * progress made without it, or while `Disabled` is true.
 */
#include "game/Scenarios/ScenariosManager.h"

#include "engine/platform/Preferences.h"
#include "engine/script/ScriptWords.h"
#include "game/Actions/Allower.h"
#include "game/Common/StringConstants.h"
#include "game/Common/Utils.h"
#include "game/Saving/SaveHolder.h"
#include "game/Trackers/AbTestVarioqubLoader.h"
#include "game/Wishes/WishesManager.h"

REGISTER(Purrwick::Scenarios::ScenariosManager)

namespace Purrwick::Scenarios {

namespace {

// Completing `SHORT` or `FINAL` marks the tutorial as over. Completing `FIRST_STEPS` does not.
constexpr const char *FIRST_STEPS = "Tutorial_FirstSteps", *SHORT = "Tutorial_FirstStepsShort",
                     *FINAL = "Tutorial_Final";

}  // namespace

// ---- is the tutorial over? ----

bool ScenariosManager::IsTutorialCompleted() const {
    if (SaveHolder::SaveService()->GetInt(tutorialCompletedSavePrefix, 0) == 1) return true;
    return IsHasProgressionButNotTutorialProgression() || Disabled;
}

bool ScenariosManager::IsHasProgressionButNotTutorialProgression() {
    const auto saves = SaveHolder::SaveService();
    // Progress of 5 without the tutorial flag gives true. `StepChanged` sets that flag at a
    // checkpoint, so progress made after it is not mistaken for that of an older player.
    return saves->GetInt(StringConstants::PROGRESSION_KEY, 0) > 0 &&
           saves->GetInt(tutorialHasProgressionSaveKey, 0) == 0;
}

// ---- its life ----

void ScenariosManager::Initialize() {
    // Loading happens once, because a second `Load` would overwrite the state of running stories
    // with saved values.
    if (Disabled || isLoaded) return;
    for (const Ref<Scenario>& scenario : scenarios) scenario->Load();
    isLoaded = true;
}

void ScenariosManager::OnStart() {
    Initialize();  // `Disabled` may have changed since the creation
    const Ref<GameActionsManager> actions = GameActionsManager::Instance();
    if (CanStartTutorial()) {
        // Set before the tutorial begins, since the first step is already processed within
        // `StartTutorial`.
        WishesManager::Instance()->SetDisabledWishesAutoAdd(true);
        StartTutorial();
    } else {
        for (const Ref<GameAction>& action : {actions->showDeilyRewards, actions->showRewardActivities})
            Allower::Join(action);
    }
}

void ScenariosManager::OnFrame() {
    // Stories can end or start others during their update, so the loop goes backwards and checks
    // the index again. If two of three stories vanish at index 2, index 1 is skipped and 0 still
    // runs. A story added meanwhile waits for the next frame.
    for (size_t i = activeScenarios.size(); i-- > 0;)
        if (i < activeScenarios.size()) activeScenarios[i]->UpdateScenario();
}

void ScenariosManager::OnDestroyed() {
    // The list is emptied before the loop. Stopping writes nothing, so the saved progress stays
    // usable for the next session.
    for (const Ref<Scenario>& scenario : std::exchange(activeScenarios, {}))
        if (scenario) Subscribe(*scenario, false), scenario->StopScenario();
}

void ScenariosManager::StartTutorial() {
    // Gathered before anything starts, so only stories that were active in the saved game are
    // continued.
    std::vector<Ref<Scenario>> saved;
    for (const Ref<Scenario>& scenario : scenarios)
        if (scenario->IsActive()) saved.push_back(scenario);
    if (saved.empty())
        return StartScenario(AbTestVarioqubLoader::Instance()->GetTutorialIsShort() ? SHORT : FIRST_STEPS);
    // Takes the overload for a `Ref`, because the one for an id ignores stories that are already
    // marked as active.
    for (const Ref<Scenario>& scenario : saved) StartScenario(scenario);
}

// ---- stories ----

Ref<Scenario> ScenariosManager::FindScenario(const std::string& id) const {
    const Ref<Scenario>* const found =
        FindFirst(scenarios, [&](const Ref<Scenario>& one) { return one && one->id == id; });
    return found ? *found : nullptr;
}

void ScenariosManager::StartScenario(const std::string& id) {
    const Ref<Scenario> scenario = FindScenario(id);
    if (scenario && !scenario->IsActive()) StartScenario(scenario);
}

void ScenariosManager::StartScenario(Ref<Scenario> scenario) {
    // The list of running stories decides here, not `IsActive`, which is also true for a loaded
    // story that has not been resumed yet.
    if (!scenario || Contains(activeScenarios, scenario)) return;
    Subscribe(*scenario, true);
    // Listed before the start, so that `Completed` can remove the story again if it ends during
    // that call.
    activeScenarios.push_back(scenario);
    scenario->StartScenario();
}

// Ends a story without completing it: `Completed` is not called and nothing is saved here.
void ScenariosManager::StopScenario(Ref<Scenario> scenario) {
    if (!scenario) return;
    scenario->StopScenario();
    Subscribe(*scenario, false);
    std::erase(activeScenarios, scenario);
}

bool ScenariosManager::IsScenarioCompleted(const std::string& id) const {
    const Ref<Scenario> scenario = FindScenario(id);
    return scenario && scenario->IsCompleted();
}

void ScenariosManager::Subscribe(Scenario& scenario, bool isOn) {
    scenario.OnStarted.RemoveAll(this, &ScenariosManager::Started);
    scenario.OnCompleted.RemoveAll(this, &ScenariosManager::Completed);
    scenario.OnStepChanged.RemoveAll(this, &ScenariosManager::StepChanged);
    if (!isOn) return;
    scenario.OnStarted.Add(this, &ScenariosManager::Started);
    scenario.OnCompleted.Add(this, &ScenariosManager::Completed);
    scenario.OnStepChanged.Add(this, &ScenariosManager::StepChanged);
}

void ScenariosManager::Tell(const std::string& what) const {
    if (log) Log::Info(this, what);
}

void ScenariosManager::Started(Ref<Scenario> scenario) {
    Tell("Scenario " + scenario->id + " started");
    // `Save` only sets the story's values in the save service; the next line has the service save
    // them.
    scenario->Save();
    SaveHolder::SaveService()->Save(true);
}

void ScenariosManager::Completed(Ref<Scenario> scenario) {
    Tell("Scenario " + scenario->id + " completed");
    std::erase(activeScenarios, scenario);
    const auto saves = SaveHolder::SaveService();
    if (scenario->id == FINAL || scenario->id == SHORT) {
        saves->SetInt(tutorialCompletedSavePrefix, 1);
        saves->Save(true);
        // Raised after the flag is set, so listeners that ask `IsTutorialCompleted` already get
        // true.
        OnTutorialComplete();
    }
    if (!scenario->isSaveOnComplete) return;
    for (const Ref<Scenario>& one : scenarios) one->Save();
    saves->Save(true);
}

void ScenariosManager::StepChanged(Ref<Scenario> scenario, Ref<ScenarioStep> step) {
    Tell("New step: " + step->name);
    // Steps that are not checkpoints write nothing here, so a restart may resume at an earlier
    // step.
    if (!step->isCheckpoint) return;
    const auto saves = SaveHolder::SaveService();
    saves->SetInt(tutorialHasProgressionSaveKey, 1);
    scenario->Save();
    saves->Save(true);
}

void ScenariosManager::SkipTutorial() {
    // Must come first, or it would delete the values written below.
    Preferences::DeleteAll();
    for (const Ref<Scenario>& scenario : scenarios) scenario->ForceComplete();
    const auto saves = SaveHolder::SaveService();
    saves->SetInt(tutorialCompletedSavePrefix, 1);
    // Needed beside the progression value, since progression without this flag marks a player from
    // before the tutorial.
    saves->SetInt(tutorialHasProgressionSaveKey, 1);
    saves->SetInt(StringConstants::PROGRESSION_KEY, 8);
    saves->SetInt(StringConstants::SKIPPING_TUTORIAL, 1);
    saves->Save(true);
}

}  // namespace Purrwick::Scenarios

/// Switches stories on or off, or starts the tutorial or the story with that id.
SCRIPT_COMMAND("stories WHAT", [](ScriptRun& run, const std::vector<std::string>& words) {
    const Ref<ScenariosManager> manager = ScenariosManager::Instance();
    if (words[1] == "on" || words[1] == "off") {
        // Changes only the flag; stories that are already running are not stopped.
        ScenariosManager::Disabled = words[1] == "off";
        return;
    }
    const Ref<Scenario> scenario = Assets::Load<Scenario>(words[1]);
    if (!scenario) return run.Fail("there is no story " + words[1]);
    // Adds the story to the manager's list, so it can also be found by id and is included when all
    // stories are saved.
    AddOnce(manager->scenarios, scenario);
    manager->StartScenario(scenario);
})

/// The present step, with its name for analytics.
SCRIPT_READING("story", [](const std::vector<std::string>&) {
    const std::string step = ScenariosManager::Instance()->CurrentStepName();
    // Gives an empty node instead of an empty text when no story runs.
    return step.empty() ? Node() : Node(step);
})
