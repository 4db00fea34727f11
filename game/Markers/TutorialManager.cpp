#include "game/Markers/TutorialManager.h"

#include <algorithm>

#include "game/Common/SceneObject.h"
#include "game/Common/Within.h"

REGISTER(TutorialManager)

// ---- markers over things ----

template <class View>
Ref<View> TutorialManager::Place(MarkerPool<View>& pool, const Ref<View>& model, const Ref<Entity>& target,
                                 Vec3 shift) {
    const Ref<View> view = pool.Take(model, markersParent);
    const Ref<WorldToCanvas> tracker = view->GetWorldToCanvas();
    tracker->GetEntity().SetLocalScale(Vec3(1));
    tracker->Player = player;
    tracker->camera = camera;
    tracker->target = target;
    tracker->shift = shift;
    tracker->GetEntity().SetActive(true);
    pool.Point(target, view);
    return view;
}

/// Frees a marker and resets the options that its last user has set.
static void LetGo(WorldToCanvas& tracker, bool immediate) {
    tracker.Hide(immediate);
    tracker.stickToEdge = true;
    tracker.hide = false;
}

Ref<AnimationPointerView> TutorialManager::CreateAnimationMarker(Ref<Entity> target, Vec3 shift,
                                                                 const std::vector<std::string>& sprites, bool hide,
                                                                 bool stickToEdge) {
    if (!target || !pointerTemplate) return nullptr;
    if (const Ref<AnimationPointerView> there = animationMarkers.Of(target)) return there;
    const Ref<AnimationPointerView> view = Place(animationMarkers, pointerTemplate, target, shift);
    view->worldToCanvas->hide = hide;
    view->worldToCanvas->stickToEdge = stickToEdge;
    view->SetSprites(sprites);
    return view;
}

Ref<AnimationPointerView> TutorialManager::CreateAnimationMarker(Ref<Entity> target, Vec3 shift,
                                                                 const std::string& actionType) {
    const ActionType* const type =
        FindFirst(actionTypes, [&](const ActionType& one) { return one.name == actionType; });
    return CreateAnimationMarker(target, shift, type ? type->sprites : std::vector<std::string>(), false, true);
}

void TutorialManager::UnpointAnimationObject(Ref<Entity> target, bool immediate) {
    if (!target) return;
    Ref<AnimationPointerView> view = animationMarkers.Release(target);
    if (!view)
        for (const Ref<AnimationPointerView>& one : animationMarkers.All())
            if (!view && one->GetEntity().ActiveSelf() && one->TargetForPointer() == target) view = one;
    if (view && view->TargetForPointer() == target) LetGo(*view->worldToCanvas, immediate);
}

Ref<Entity> TutorialManager::ThingBelow(Vec2 point) const {
    const Ref<AnimationPointerView>* const paw =
        FindFirst(animationMarkers.All(), [&](const auto& one) { return one->IsAt(point); });
    return paw ? (*paw)->TargetForPointer() : nullptr;
}

Ref<Entity> TutorialManager::ThingIn(const Entity& container) const {
    const Ref<AnimationPointerView>* const paw = FindFirst(animationMarkers.All(), [&](const auto& one) {
        const Ref<Entity> thing = one->GetEntity().Active() ? one->TargetForPointer() : nullptr;
        return thing && &*thing != &container && IsWithin(*thing, container);
    });
    return paw ? (*paw)->TargetForPointer() : nullptr;
}

// ---- what is unlocked, and plain pointers ----

Ref<AdPointerView> TutorialManager::CreateAdMarker(Ref<Entity> target, Vec3 shift, bool activateIfTarget) {
    if (!target || !markerAdTemplate) return nullptr;
    if (const Ref<AdPointerView> there = adMarkers.Of(target)) return there;
    const Ref<AdPointerView> view = Place(adMarkers, markerAdTemplate, target, shift);
    const Ref<Entity> eyes = SceneObject::Find<Entity>("PlayerCamera");
    view->activateIfTarget = activateIfTarget;
    view->ShowTimer(false);  // a used marker may still show the timer of another thing
    view->interactFinder = eyes ? eyes->Get<Game::Scripts::Driftmoor::IInteractFinder>() : nullptr;
    return view;
}

void TutorialManager::UnpointAdObject(Ref<Entity> target) {
    const Ref<AdPointerView> view = target ? adMarkers.Release(target) : nullptr;
    const Ref<WorldToCanvas> tracker = view ? view->GetWorldToCanvas() : nullptr;
    if (tracker && tracker->target == target) LetGo(*tracker, false);
}

void TutorialManager::Show(Ref<Entity> thing, Vec3 shift, bool onlyInFocus) {
    const Ref<AdPointerView> view = CreateAdMarker(thing, shift, onlyInFocus);
    if (!view) return;
    view->GetWorldToCanvas()->stickToEdge = false;
    view->GetWorldToCanvas()->hide = true;
}

void TutorialManager::SetUnlocked(Ref<Entity> thing, bool unlocked) {
    if (const Ref<AdPointerView> view = adMarkers.Of(thing)) view->ShowTimer(unlocked);
}

void TutorialManager::HideAdMarkAt(const Ref<Entity>& target) const {
    Ref<AdPointerView> view = adMarkers.Of(target);
    if (!view && target->Parent()) view = adMarkers.Of(target->Parent());
    if (view) view->ShowMarker(false);
}

Ref<ColorPointerView> TutorialManager::CreateColorMarker(Ref<Entity> target, Vec3 shift, Color color) {
    if (!target || !markerColorTemplate) return nullptr;
    if (const Ref<ColorPointerView> there = colorMarkers.Of(target)) return there;
    HideAdMarkAt(target);
    const Ref<ColorPointerView> view = Place(colorMarkers, markerColorTemplate, target, shift);
    view->SetColor(color);
    return view;
}

void TutorialManager::UnpointColorObject(Ref<Entity> target) {
    const Ref<ColorPointerView> view = colorMarkers.Release(target);
    if (!view) return;
    if (target) HideAdMarkAt(target);
    LetGo(*view->worldToCanvas, false);
}

Ref<SpritePointerView> TutorialManager::CreateSpriteMarker(Ref<Entity> target, Vec3 shift, const std::string& sprite) {
    if (!target || !markerSpriteTemplate) return nullptr;
    if (const Ref<SpritePointerView> there = spriteMarkers.Of(target)) return there;
    if (colorMarkers.Of(target)) return nullptr;
    const Ref<SpritePointerView> view = Place(spriteMarkers, markerSpriteTemplate, target, shift);
    view->worldToCanvas->stickToEdge = false;
    view->worldToCanvas->hide = true;
    view->SetSprite(sprite);
    return view;
}

void TutorialManager::UnpointSpriteObject(Ref<Entity> target) {
    if (const Ref<SpritePointerView> view = spriteMarkers.Release(target)) view->worldToCanvas->Hide(false);
}

// ---- the tapping hand ----

Ref<TapHerePointer> TutorialManager::PointTapHereObject(Ref<Entity> target, Vec3 shift, const std::string& wishId) {
    if (!target || !tapHereTemplate) return nullptr;
    if (const Ref<TapHerePointer> there = tapHerePointers.Of(target)) return there;
    const Ref<TapHerePointer> hand = tapHerePointers.Take(tapHereTemplate, tapHereTemplate->GetEntity().Parent());
    hand->player = player;
    hand->camera = camera;
    hand->target = target;
    hand->shift = shift;
    hand->wishId = wishId;
    hand->GetEntity().SetActive(true);
    tapHerePointers.Point(target, hand);
    return hand;
}

void TutorialManager::UnpointTapHereObject(Ref<Entity> target) {
    if (const Ref<TapHerePointer> hand = tapHerePointers.Release(target)) hand->Hide();
}

// ---- the interface ----

void TutorialManager::PointUIObject(Ref<Entity> element, Vec3 shift) {
    if (!element || !uiPointer) return;
    uiPointer->SetParent(element, false);
    uiPointer->SetActive(true);  // must come first, because switching an element on for the first time places it anew
    uiPointer->SetLocalPosition(shift);
}

void TutorialManager::UnpointUIObject() {
    if (!uiPointer) return;
    uiPointer->SetActive(false);
    uiPointer->SetParent(uiPointerDefaultParent, false);
}

// ---- names ----

void TutorialManager::AddElement(Ref<TutorialElement> element) {
    Ref<TutorialElement>& known = tutorialElements[element->elementID];
    if (!known) known = element;
}
void TutorialManager::RemoveElement(Ref<TutorialElement> element) { tutorialElements.erase(element->elementID); }
Ref<TutorialElement> TutorialManager::GetTutorialElement(const std::string& id) const {
    const auto found = tutorialElements.find(id);
    return found == tutorialElements.end() ? nullptr : found->second;
}

// ---- tutorials ----

void TutorialManager::StartTutor(Ref<Tutorial> tutorial) {
    if (!tutorial || !tutorial->IsValid() || Contains(activeTutorials, tutorial)) return;
    activeTutorials.push_back(tutorial);
    tutorial->routine = StartRoutine(tutorial->Job());
}

void TutorialManager::StopTutorial(Ref<Tutorial> tutorial) {
    if (!tutorial) return;
    tutorial->Stop();
    tutorial->routine.Stop();
    std::erase(activeTutorials, tutorial);
}

void TutorialManager::ApplySettings(Ref<Entity> newPlayer, Ref<CameraView> newCamera) {
    player = newPlayer;
    camera = newCamera;
    // Markers with pictures and tapping hands get the new camera only when they are next used.
    ApplySettingsTo(animationMarkers);
    ApplySettingsTo(colorMarkers);
    ApplySettingsTo(adMarkers);
}

template <class View> void TutorialManager::ApplySettingsTo(const MarkerPool<View>& pool) const {
    for (const Ref<View>& view : pool.All()) {
        view->GetWorldToCanvas()->Player = player;
        view->GetWorldToCanvas()->camera = camera;
    }
}
