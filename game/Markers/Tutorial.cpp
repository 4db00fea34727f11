#include "game/Markers/Tutorial.h"

#include "game/Markers/TutorialManager.h"
#include "game/States/GameStateManager.h"

REGISTER(TutorialElement)
REGISTER(TutorialElementTargetProvider)
REGISTER(Tutorial)

// ---- named things ----

void TutorialElement::OnEnabled() { TutorialManager::Instance()->AddElement(this); }
void TutorialElement::OnDestroyed() {
    if (!GameStateManager::destroing() && !Application::Quitting()) TutorialManager::Instance()->RemoveElement(this);
}

Ref<Entity> TutorialElementTargetProvider::GetTarget(const std::string& id) {
    const Ref<TutorialElement> element = TutorialManager::Instance()->GetTutorialElement(id);
    return element ? element->EntityRef() : nullptr;
}

// ---- steps ----

void Tutorial::Step::Init(Tutorial& tutorial) {
    // Content may name an entity. Then its first component with the right interface is used.
    const auto find = [&]<class T>(const Ref<Object>& object) -> Ref<T> {
        if (!object) return static_cast<T*>(&tutorial);
        if (const Entity* entity = dynamic_cast<Entity*>(object.Get())) return entity->Get<T>();
        return dynamic_cast<T*>(object.Get());
    };
    targetProvider = find.operator()<ITutorialTargetProvider>(targetProviderObject);
    checker = find.operator()<ITutorialStepChecker>(checkerObject);
}

Ref<Entity> Tutorial::GetTarget(const std::string& id) {
    const Ref<TutorialElement> element = TutorialManager::Instance()->GetTutorialElement(id);
    return element ? element->EntityRef() : nullptr;
}

int Tutorial::FirstOpenStep() const {
    for (int i = 0; i < int(steps.size()); ++i) {
        const Ref<ITutorialStepChecker>& checker = steps[size_t(i)].checker;
        if (!checker || !checker->IsStepDone(i)) return i;
    }
    return -1;
}

Routine Tutorial::Job() {
    if (IsValid()) {
        Init();
        for (Step& step : steps) step.Init(*this);
        currStep = -1;
        bool pointsAnew = false;
        while (IsValid()) {
            const int open = FirstOpenStep();
            if (open != currStep || pointsAnew) GoTo(open);
            pointsAnew = MustPointAnew();
            AWAIT(NextFrame());
        }
    }
    Stop();
}

bool Tutorial::MustPointAnew() {
    const Step* const step = CurrentStep();
    if (!step || !step->targetProvider) return false;
    if (step->targetProvider->UpdateTarget()) return true;
    // The thing may have been eaten or sold, or may not exist yet. Then look for another one from time to time.
    if (!IsPointing() || (pointedObject && pointedObject->Active()) || Time::RealNow() < nextLook) return false;
    nextLook = Time::RealNow() + LOOK_AGAIN;
    const Ref<Entity> found = CurrentTarget();
    return found && found != pointedObject;
}

Ref<Entity> Tutorial::CurrentTarget() const {
    const Step* const step = CurrentStep();
    const Ref<Entity> target = step && step->targetProvider ? step->targetProvider->GetTarget(step->targetID) : nullptr;
    return target && target->Active() ? target : nullptr;
}

void Tutorial::GoTo(int step) {
    const Ref<TutorialManager> manager = TutorialManager::Instance();
    manager->UnpointAnimationObject(pointedObject, false);
    currStep = step;
    pointedObject = CurrentTarget();
    if (pointedObject)
        manager->CreateAnimationMarker(pointedObject, CurrentStep()->pointerShift, CurrentStep()->pointerType);
}

void Tutorial::Stop() {
    TutorialManager::Instance()->UnpointAnimationObject(pointedObject, false);
    pointedObject = nullptr;
}
