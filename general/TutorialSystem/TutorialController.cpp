/*
 * Runs tutorials as queues of stages, with one tutorial active at a time. The controller fills a
 * map of tutorials by id at launch and gives each one a sequencer. Begin() claims the controller's
 * single active place and starts the sequencer's routine, which runs on the controller. When the
 * queue is empty, OnSequenceDone leads to Done(), which frees the place and stores the completion.
 * Stop() frees it too, but refills the queue and stores nothing.
 */
#include "general/TutorialSystem/TutorialController.h"

#include "engine/platform/Preferences.h"

REGISTER(Module::General::TutorialSystem::TutorialSettings)
REGISTER(Module::General::TutorialSystem::TutorialStage)
REGISTER(Module::General::TutorialSystem::TutorialBehavior)
REGISTER(Module::General::TutorialSystem::TutorialController, Module::General::SelfInstancingService)

namespace Module::General::TutorialSystem {

// ---- stages ----

void TutorialStage::Initialize(Ref<TutorialBehavior> behavior) {
    tutorialBehavior = behavior;
    // Set before OnInitialized(), so a stage may already choose another result there, and a stage
    // that is played again doesn't keep its old one.
    Result = StageState::Running;
    OnInitialized();
}
RoutineHandle TutorialStage::Invoke(Callback<> callback, float seconds) {
    return tutorialBehavior->Invoke(callback, seconds);
}
RoutineHandle TutorialStage::StartRoutine(Routine routine) {
    return tutorialBehavior->StartRoutine(std::move(routine));
}

// ---- the sequence ----

void TutorialSequencer::Clear() {
    Stop();
    stages.clear();
}

void TutorialSequencer::Play() {
    if (isPlaying) return Log::Warning("TutorialSequencer for " + tutorialBehavior->ID() + " is already playing!");
    // Set before the routine starts, because PlayStages() clears it at the end and that must not
    // be overwritten.
    isPlaying = true;
    routine = tutorialBehavior->StartRoutine(PlayStages());
}

void TutorialSequencer::Stop() {
    if (!std::exchange(isPlaying, false)) return;
    // Tells a PlayStages() that is still on the call stack that it was stopped, for instance when
    // a stage's OnUpdate() led here.
    ++timesStopped;
    // current is emptied before the call, so that PlayStages() doesn't deinitialize the same stage
    // again.
    if (const Ref<TutorialStage> ended = std::exchange(current, nullptr)) ended->Deinitialize();
    routine.Stop();
}

Routine TutorialSequencer::PlayStages() {
    const int before = timesStopped;  // to notice when a stage stops its own tutorial
    // A stage leaves the queue only after it has ended, so a stopped one is still in front. Any
    // state but Running moves on: Failure is treated like Success.
    for (; !stages.empty(); stages.pop_front()) {
        const Ref<TutorialStage> stage = current = stages.front();
        if (!stage) continue;
        stage->Initialize(tutorialBehavior);
        while (timesStopped == before && stage->OnUpdate() == StageState::Running) AWAIT(NextFrame());
        if (std::exchange(current, nullptr)) stage->Deinitialize();
        // Leaves without pop_front(). TutorialBehavior::Stop() may have refilled the queue by now,
        // and the pop would take away its first stage.
        if (timesStopped != before) co_return;
    }
    // Cleared before the event, so that a listener may call Play() again.
    isPlaying = false;
    OnSequenceDone();
}

// ---- a tutorial ----

RoutineHandle TutorialBehavior::Invoke(Callback<> callback, float seconds) {
    return tutorialController->Invoke(callback, seconds);
}
RoutineHandle TutorialBehavior::StartRoutine(Routine routine) {
    return tutorialController->StartRoutine(std::move(routine));
}

bool TutorialBehavior::IsTutorialCompleted() const { return Preferences::GetInt(PREFS_KEY + id) > 0; }
void TutorialBehavior::SetTutorialCompleted(bool completed) { Preferences::SetInt(PREFS_KEY + id, completed ? 1 : 0); }

void TutorialBehavior::Initialize(Ref<TutorialController> controller) {
    tutorialController = controller;
    tutorialSequencer = std::make_unique<TutorialSequencer>(*this);
    ReloadSequencer();
    OnInitialized();
}

void TutorialBehavior::ReloadSequencer() {
    // Clear() also stops a running sequence, so the stage in progress is deinitialized before the
    // queue is refilled.
    tutorialSequencer->Clear();
    for (const Ref<TutorialStage>& stage : stages) tutorialSequencer->Add(stage);
}

void TutorialBehavior::Begin() {
    if (!tutorialController->TryBeginTutorial(id)) return;
    // Added only once the controller has accepted the tutorial. Stop() and Done() remove it again,
    // so a later Begin() doesn't make Done() run twice.
    tutorialSequencer->OnSequenceDone.Add(this, &TutorialBehavior::Done);
    tutorialSequencer->Play();
}

void TutorialBehavior::Stop() {
    if (!tutorialController->TryStopTutorial()) return;
    // OnTutorialBreak has been raised by now, so its listeners run before the current stage is
    // deinitialized.
    ReloadSequencer();
    tutorialSequencer->OnSequenceDone.RemoveAll(this, &TutorialBehavior::Done);
}

void TutorialBehavior::Done() {
    if (!tutorialController->TryDoneTutorial()) return;
    tutorialSequencer->OnSequenceDone.RemoveAll(this, &TutorialBehavior::Done);
    SetTutorialCompleted(true);
}

// ---- all tutorials ----

void TutorialController::OnLaunch() {
    tutorialsMap.clear();
    for (const Ref<TutorialBehavior>& behavior : TutorialSettings::Instance()->Behaviors()) {
        if (!behavior) continue;
        // The first tutorial with an id wins. A later one is never initialized, so it has neither
        // controller nor sequencer.
        if (!tutorialsMap.emplace(behavior->ID(), behavior).second) {
            Log::Error(behavior.Get(),
                       "Tutorial id \"" + behavior->ID() + "\" is taken already; this one is left out.");
            continue;
        }
        // Comes after the entry in the map, because OnInitialized() may call Begin(), which looks
        // the id up there.
        behavior->Initialize(this);
    }
}

bool TutorialController::TryBeginTutorial(const std::string& id) {
    if (activeTutorial) {
        Log::Error(this, "Tutorial with id \"" + activeTutorial->ID() + "\" already launched.");
        return false;
    }
    const auto found = tutorialsMap.find(id);
    if (found == tutorialsMap.end()) {
        Log::Error(this, "There is no tutorial with id \"" + id + "\" in tutorials collection.");
        return false;
    }
    activeTutorial = found->second;
    return true;
}

bool TutorialController::EndActive(Event<const std::string&>& tell) {
    if (!activeTutorial) {
        Log::Warning(this, "No active tutorials.");
        return false;
    }
    // The place is freed before the event, so that a listener can begin the next tutorial at once.
    // The id is a copy and doesn't depend on the tutorial staying alive.
    const std::string id = std::exchange(activeTutorial, nullptr)->ID();
    tell(id);
    return true;
}

Routine TutorialController::CallAfter(Callback<> callback, float seconds) {
    AWAIT(Seconds(seconds));
    callback();
}

void TutorialController::OnFrame() {
    if (activeTutorial) activeTutorial->Tick();
}
void TutorialController::OnStep() {
    if (activeTutorial) activeTutorial->PhysicsTick();
}

}  // namespace Module::General::TutorialSystem
