#include "engine/input/Input.h"

#include <algorithm>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Lists.h"
#include "engine/input/PointerQueue.h"
#include "engine/scene/Frame.h"

namespace engine {

namespace {

constexpr int SOURCES = 5;

struct ButtonState {
    std::string name;
    unsigned heldBy = 0;                      // one bit per source
    int64_t pressedIn = -1, releasedIn = -1;  // the frames in which Pressed() and Released() are true
};

struct StickState {
    std::string name;
    Vec2 by[SOURCES] = {};
    // The source that pushes farthest counts.
    Vec2 Now() const {
        return *std::max_element(std::begin(by), std::end(by),
                                 [](Vec2 a, Vec2 b) { return glm::dot(a, a) < glm::dot(b, b); });
    }
};

struct InputState {
    std::vector<ButtonState> buttons;
    std::vector<StickState> sticks, axes;
    Vec2 pointer{0};
    bool isPointerHeld = false, isPointerMeant = false, isPointerIdle = false;
    std::vector<int> pointersDown;
    int64_t pointerPressedIn = -1, pointerReleasedIn = -1;
    bool isMouseCaptured = false;
    bool areCallbacksRunning = true;  // also true after they have run, until the next frame begins
    std::vector<PointerHappening> gathering, taken;
};
InputState input;

template <class List> auto& InputNamed(List& list, std::string_view name) {
    for (auto& entry : list)
        if (entry.name == name) return entry;
    list.emplace_back();
    list.back().name = name;
    return list.back();
}

template <class List> auto FindInput(const List& list, std::string_view name) -> decltype(&list[0]) {
    for (const auto& entry : list)
        if (entry.name == name) return &entry;
    return nullptr;
}

// The frame in which a press or release is reported. While callbacks run, some have asked already, so it is the next.
int64_t FrameOfEdge() { return Time::FrameCount() + (input.areCallbacksRunning ? 1 : 0); }

void BeginInput() { input.areCallbacksRunning = false; }
void CloseInput() { input.areCallbacksRunning = true; }

}  // namespace

bool Input::Held(std::string_view name) {
    const ButtonState* button = FindInput(input.buttons, name);
    return button && button->heldBy != 0;
}

bool Input::Pressed(std::string_view name) {
    const ButtonState* button = FindInput(input.buttons, name);
    return button && button->pressedIn == Time::FrameCount();
}

bool Input::Released(std::string_view name) {
    const ButtonState* button = FindInput(input.buttons, name);
    return button && button->releasedIn == Time::FrameCount();
}

void Input::Press(std::string_view name, InputSource source) {
    ButtonState& button = InputNamed(input.buttons, name);
    if (!button.heldBy) button.pressedIn = FrameOfEdge();
    button.heldBy |= 1u << int(source);
}

void Input::Cancel(std::string_view name, InputSource source) {
    InputNamed(input.buttons, name).heldBy &= ~(1u << unsigned(source));
}

void Input::Release(std::string_view name, InputSource source) {
    ButtonState& button = InputNamed(input.buttons, name);
    const unsigned before = button.heldBy;
    button.heldBy = before & ~(1u << int(source));
    if (before && !button.heldBy) button.releasedIn = FrameOfEdge();
}

float Input::Axis(std::string_view axis) {
    const StickState* state = FindInput(input.axes, axis);
    return state ? state->Now().x : 0;
}

void Input::SetAxis(std::string_view axis, float value, InputSource source) {
    if (value != 0) (source == InputSource::Keyboard ? input.isPointerIdle = true : input.isPointerMeant = false);
    InputNamed(input.axes, axis).by[int(source)] = Vec2(value, 0);
}

Vec2 Input::Stick(std::string_view stick) {
    const StickState* state = FindInput(input.sticks, stick);
    return state ? state->Now() : Vec2(0);
}

void Input::SetStick(std::string_view stick, Vec2 direction, InputSource source) {
    if (direction != Vec2(0) && source != InputSource::Mouse) input.isPointerMeant = false;
    InputNamed(input.sticks, stick).by[int(source)] = direction;
}

Vec2 Input::PointerPosition() { return input.pointer; }
bool Input::IsPointerMeant() { return input.isPointerMeant && !input.isMouseCaptured; }
bool Input::IsPointerIdle() { return input.isPointerIdle; }
bool Input::PointerHeld() { return input.isPointerHeld; }
bool Input::PointerPressed() { return input.pointerPressedIn == Time::FrameCount(); }
bool Input::PointerReleased() { return input.pointerReleasedIn == Time::FrameCount(); }
int Input::PointersDown() { return int(input.pointersDown.size()); }
bool Input::IsMouseCaptured() { return input.isMouseCaptured; }
void Input::CaptureMouse(bool isCaptured) { input.isMouseCaptured = isCaptured; }

bool Input::AnyHeld() {
    const auto isMoved = [](const StickState& stick) { return stick.Now() != Vec2(0); };
    return input.isPointerHeld ||
           std::any_of(input.buttons.begin(), input.buttons.end(),
                       [](const ButtonState& button) { return button.heldBy != 0; }) ||
           std::any_of(input.sticks.begin(), input.sticks.end(), isMoved) ||
           std::any_of(input.axes.begin(), input.axes.end(), isMoved);
}

void Input::Reset() {
    const bool wasRunning = input.areCallbacksRunning;
    input = {};
    input.areCallbacksRunning = wasRunning;
}

void PointerQueue::Add(const PointerHappening& happening) { input.gathering.push_back(happening); }

const std::vector<PointerHappening>& PointerQueue::Take() {
    std::swap(input.gathering, input.taken);
    input.gathering.clear();
    return input.taken;
}

void PointerQueue::Begin(const PointerHappening& happening) {
    if (happening.kind == PointerHappening::Down) AddOnce(input.pointersDown, happening.pointer);
    if (happening.kind == PointerHappening::Up) std::erase(input.pointersDown, happening.pointer);
    if (happening.pointer != 0) return;
    // Only a mouse moves without being pressed, and it is pressed where it has moved to. Also after a turn by
    // game pad: then the press lights up what its release will use.
    if (happening.kind == PointerHappening::Move)
        input.isPointerMeant |= !input.isPointerHeld, input.isPointerIdle = false;
    if (happening.kind == PointerHappening::Down) input.isPointerMeant = input.pointer == happening.position;
    input.pointer = happening.position;
    if (happening.kind == PointerHappening::Down) input.isPointerHeld = true, input.pointerPressedIn = FrameOfEdge();
    if (happening.kind == PointerHappening::Up) input.isPointerHeld = false, input.pointerReleasedIn = FrameOfEdge();
}

STAGE_HOOK(Stage::Notices, BeginInput, -100)
STAGE_HOOK(Stage::Callbacks, CloseInput, 100)

}  // namespace engine
