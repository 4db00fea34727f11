#include "engine/script/ScriptedHands.h"

#include <deque>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/input/PointerQueue.h"
#include "engine/input/TouchKeyboard.h"
#include "engine/render/CameraView.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Button.h"
#include "engine/ui/Element.h"
#include "engine/ui/Interface.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/WindowMotion.h"

namespace engine {

namespace {

struct Gesture {
    Vec2 from, to;
    float seconds = 0, passed = -1;  // -1 until the finger is put down
    bool isAimed =
        false;  // meant for an element: waits until its window has been open long enough for a player to read it
};

struct HandsState {
    std::deque<Gesture> gestures;  // there is only one finger, so they are done one after another
    std::vector<std::string> toRelease;
};
HandsState& Hands() {
    static HandsState state;
    return state;
}

void MoveHands() {
    HandsState& hands = Hands();
    if (hands.gestures.empty()) return;
    Gesture& gesture = hands.gestures.front();
    if (gesture.passed < 0) {
        if (gesture.isAimed && WindowMotion::IsTooNewFor(Interface::TopAt(gesture.from), gesture.from)) return;
        PointerQueue::Add({PointerHappening::Down, 0, gesture.from, {}});
        gesture.passed = 0;
        return;
    }
    gesture.passed += Time::RealDelta();
    const bool isOver = gesture.passed >= gesture.seconds - 1e-4f;
    const Vec2 place = isOver ? gesture.to : Blend(gesture.from, gesture.to, gesture.passed / gesture.seconds);
    if (gesture.from != gesture.to) PointerQueue::Add({PointerHappening::Move, 0, place, {}});
    if (!isOver) return;
    PointerQueue::Add({PointerHappening::Up, 0, place, {}});
    hands.gestures.pop_front();
}

// Releases buttons after all callbacks of the frame could see that they are pressed.
void LiftHands() {
    for (const std::string& button : Hands().toRelease) Input::Release(button, InputSource::Script);
    Hands().toRelease.clear();
}

Vec2 PixelsOfPlace(Vec2 place) {
    const Vec2 pixels = place * Interface::Unit();
    return {pixels.x, ScreenSize::Get().y - pixels.y};
}

bool TakesClicks(const Entity& entity) {
    for (Component* component : entity.Components())
        if (As<IPointerClick>(component) && component->ActiveAndEnabled()) return true;
    return false;
}

Ref<Entity> ClickableIn(const Ref<Entity>& entity) {
    if (TakesClicks(*entity)) return entity;
    for (Entity* child : entity->Children())
        if (child->Active())
            if (const Ref<Entity> found = ClickableIn(child)) return found;
    return nullptr;
}

}  // namespace

void ScriptedHands::Tap(Vec2 place) {
    const Vec2 pixels = PixelsOfPlace(place);
    Hands().gestures.push_back({pixels, pixels});
}

void ScriptedHands::Drag(Vec2 from, Vec2 to, float seconds) {
    Hands().gestures.push_back({PixelsOfPlace(from), PixelsOfPlace(to), seconds});
}

bool ScriptedHands::Click(std::string_view nameOrPath, std::string* whyNot) {
    const auto fail = [&](const std::string& reason) {
        if (whyNot) *whyNot = "'" + std::string(nameOrPath) + "' " + reason;
        return false;
    };
    const Ref<Entity> named = Interface::Find(nameOrPath);
    if (!named) return fail("is not on the screen");
    Ref<Entity> entity = ClickableIn(named);
    for (Ref<Entity> above = named->Parent(); !entity && above; above = above->Parent())
        if (TakesClicks(*above)) entity = above;
    const Ref<Element> element = entity ? entity->Get<Element>() : nullptr;
    if (!element) return fail("takes no clicks");
    if (const Ref<ScrollArea> list = entity->GetInParents<ScrollArea>()) {
        list->Reveal(*element);
        Interface::Layout();
    }
    if (const Ref<Button> button = entity->Get<Button>(); button && !button->Accepts())
        return fail("refuses clicks now");

    // Tap the middle. If something covers that, try other places of the element.
    Ref<Entity> cover;
    for (const Vec2 share : {Vec2(0.5f), Vec2(0.25f, 0.5f), Vec2(0.75f, 0.5f), Vec2(0.5f, 0.2f), Vec2(0.5f, 0.8f)}) {
        const Vec2 point = element->ToScreen(share * element->Size());
        const Ref<Entity> top = Interface::TopAt(point);
        Ref<Entity> listener = top;
        while (listener && !TakesClicks(*listener)) listener = listener->Parent();
        if (listener == entity) {
            Hands().gestures.push_back({.from = point, .to = point, .isAimed = true});
            return true;
        }
        if (!cover) cover = top;
    }
    return fail(cover ? "is covered by '" + cover->Path() + "'" : "lies outside of the screen");
}

void ScriptedHands::Type(std::string_view text) { TouchKeyboard::Type(text); }

void ScriptedHands::Hold(std::string_view button) { Input::Press(button, InputSource::Script); }
void ScriptedHands::Release(std::string_view button) { Input::Release(button, InputSource::Script); }
void ScriptedHands::Press(std::string_view button) {
    Hold(button);
    Hands().toRelease.emplace_back(button);
}

void ScriptedHands::Stick(std::string_view stick, Vec2 direction) {
    const std::string_view name = stick == "move" ? "Movement" : stick == "look" ? "Look" : stick;
    Input::SetStick(name, glm::clamp(direction, Vec2(-1), Vec2(1)), InputSource::Script);
}

bool ScriptedHands::AreBusy() { return !Hands().gestures.empty() || !Hands().toRelease.empty(); }

STAGE_HOOK(Stage::Pointer, MoveHands, -10)
STAGE_HOOK(Stage::AfterFrame, LiftHands)

}  // namespace engine
