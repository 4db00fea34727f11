/*
 * Follows the steps of a running wish and marks the current step's target. Progress comes from the
 * checker of the wish's card. A change of step or of the current flag first clears the old marker,
 * then points anew; `pointedObject` and `lastMarker` remember what to clear.
 */
#include "game/Tutorials/WishTutorial.h"

#include "game/Common/Utils.h"
#include "game/Markers/TutorialManager.h"
#include "game/Wishes/Cards/WishChecker.h"

REGISTER(WishTutorial, Tutorial)

bool WishTutorial::IsStepDone(int step) {
    if (log) MyDebug::LogError("[Tutpr] is step done " + std::to_string(step), this);
    // With waiting step 2, steps 0 and 1 are done and 2 is not; without a running checker none is.
    return wish && wish->runningChecker && step < wish->runningChecker->waitingStepInd();
}

Ref<Entity> WishTutorial::GetTarget(const std::string& target) {
    if (target == "Pet") return wish ? wish->EntityRef() : nullptr;
    return Tutorial::GetTarget(target);
}

void WishTutorial::SetCurrentTutorial(bool isCurrent) {
    if (isCurrent == isCurrentTutorial) return;
    isCurrentTutorial = isCurrent;
    UnpointAllObjects(false);
    if (isCurrent) PointCurrentObject();
}

void WishTutorial::Stop() {
    UnpointAllObjects(false);
    // Below every step, so that even GoTo(0) counts as progress and raises `OnNextStep`.
    currStep = -1;
}

void WishTutorial::GoTo(int step) {
    // Listeners still see the old `currStep`; going back or repeating a step raises nothing.
    if (step > currStep) OnNextStep(this);
    currStep = step;
    UnpointAllObjects(true);
    PointCurrentObject();
}

void WishTutorial::PointCurrentObject() {
    if (!isCurrentTutorial || !CurrentStep()) return;
    pointedObject = CurrentTarget();
    if (pointedObject)
        lastMarker = TutorialManager::Instance()->CreateAnimationMarker(pointedObject, CurrentStep()->pointerShift,
                                                                        takeSprites, false, true);
}

void WishTutorial::UnpointAllObjects(bool immediate) {
    const Ref<TutorialManager> manager = TutorialManager::Instance();
    if (!manager) return;
    // Must come before `pointedObject` is emptied below, because a marker that now targets
    // something else stays visible.
    if (const Ref<AnimationPointerView> marker = std::exchange(lastMarker, nullptr);
        marker && marker->TargetForPointer() == pointedObject)
        marker->worldToCanvas->Hide(immediate);
    manager->UnpointAnimationObject(std::exchange(pointedObject, nullptr), immediate);
    if (!wish) return;
    for (const Step& step : steps)
        if (step.targetProvider)
            manager->UnpointAnimationObject(step.targetProvider->GetTarget(step.targetID), immediate);
}
