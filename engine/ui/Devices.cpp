#include "engine/ui/Devices.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>
#include <vector>

#include "engine/input/Input.h"
#include "engine/input/PointerQueue.h"
#include "engine/input/TouchKeyboard.h"
#include "engine/platform/Window.h"
#include "engine/render/CameraView.h"
#include "engine/scene/Frame.h"
#include "engine/ui/ControlMap.h"
#include "engine/ui/Interface.h"
#include "engine/ui/PadPointer.h"

namespace engine {

namespace {

void SetBound(const std::vector<ControlMap::Binding>& list, int code, bool isDown, InputSource source) {
    for (const ControlMap::Binding& binding : list) {
        if (binding.code != code) continue;
        for (const std::string& button : binding.buttons)
            isDown ? Input::Press(button, source) : Input::Release(button, source);
    }
}

struct DeviceState {
    std::vector<int> keysDown;
    std::vector<SDL_FingerID> fingers;  // SDL's id of each finger; the index is the pointer's number. -1: free
    Vec2 mouseMove{0};
    PadPointer pad;
    bool isMouseLooking = false;  // the right button is held to look around
    bool isMouseDown = false;
    bool isRelative = false;  // whether the mouse pointer is captured, as the window was last told
    double pointedAt = -1;    // when the free mouse was last pressed
    bool isEcho = false;      // the mouse button that is down does nothing
    // Ctrl is held. Letters that arrive now are ignored: with non-Latin alphabets, shortcuts also send the key's
    // letter.
    bool isCommand = false;
};
DeviceState devices;

void RefreshAxes() {
    const auto isDown = [](const std::vector<int>& keys) {
        return std::any_of(keys.begin(), keys.end(), [](int key) {
            return std::count(devices.keysDown.begin(), devices.keysDown.end(), key) > 0;
        });
    };
    for (const ControlMap::Axis& axis : ControlMap::Get().axes)
        Input::SetAxis(axis.name, float(isDown(axis.more)) - float(isDown(axis.less)), InputSource::Keyboard);
}

void LiftMouse() {
    if (!std::exchange(devices.isMouseDown, false)) return;
    PointerQueue::Add({PointerHappening::Up, 0, Input::PointerPosition(), {}});
    Input::Cancel("Point", InputSource::Mouse);
}

void ReleaseEverything() {
    for (const ControlMap::Binding& binding : ControlMap::Get().keys)
        SetBound(ControlMap::Get().keys, binding.code, false, InputSource::Keyboard);
    devices.keysDown.clear();
    RefreshAxes();
    for (const ControlMap::Binding& binding : ControlMap::Get().mouse)
        SetBound(ControlMap::Get().mouse, binding.code, false, InputSource::Mouse);
    devices.isMouseLooking = false;
    LiftMouse();
}

/// Handles the keys that edit a text but write no letter, such as the arrows.
void Write(int key, bool withControl) {
    switch (key) {
        case SDL_SCANCODE_A: return withControl ? TouchKeyboard::SelectAll() : void();
        case SDL_SCANCODE_BACKSPACE: return TouchKeyboard::Erase();
        case SDL_SCANCODE_DELETE: return TouchKeyboard::EraseNext();
        case SDL_SCANCODE_LEFT: return TouchKeyboard::Step(-1);
        case SDL_SCANCODE_RIGHT: return TouchKeyboard::Step(1);
        case SDL_SCANCODE_HOME: return TouchKeyboard::Step(-1, true);
        case SDL_SCANCODE_END: return TouchKeyboard::Step(1, true);
        case SDL_SCANCODE_RETURN:
        case SDL_SCANCODE_KP_ENTER: return TouchKeyboard::Confirm();
        default: break;
    }
}

void HearKey(const SDL_KeyboardEvent& event) {
    const int key = event.keysym.scancode;
    const bool isDown = event.type == SDL_KEYDOWN;
    // Some keyboards write signs with Ctrl and Alt together, so that is no shortcut.
    devices.isCommand = (event.keysym.mod & KMOD_CTRL) && !(event.keysym.mod & KMOD_ALT);
    if (isDown && TouchKeyboard::Current() && key != SDL_SCANCODE_ESCAPE) return Write(key, devices.isCommand);
    if (event.repeat) return;
    if (isDown && key == SDL_SCANCODE_ESCAPE && devices.isRelative)
        return Input::CaptureMouse(false);  // this Escape only frees the mouse; the next one goes back
    std::erase(devices.keysDown, key);
    if (isDown) devices.keysDown.push_back(key);
    RefreshAxes();
    const bool isWithAlt = (event.keysym.mod & KMOD_ALT) != 0;
    if (!isDown || isWithAlt)
        SetBound(ControlMap::Get().keys, key + ControlMap::WITH_ALT, isDown, InputSource::Keyboard);
    if (!isDown || !isWithAlt) SetBound(ControlMap::Get().keys, key, isDown, InputSource::Keyboard);
}

Vec2 PixelsOfMouse(int x, int y) {
    const Window* window = Window::Current();
    const Vec2 pixels = Vec2(x, y) * (window ? window->PixelsPerPoint() : Vec2(1));
    return {pixels.x, ScreenSize::Get().y - pixels.y};
}

void HearMouseButton(const SDL_MouseButtonEvent& event) {
    const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
    if (event.button == SDL_BUTTON_RIGHT) devices.isMouseLooking = isDown;
    // The second click of a double click that has closed a window or caught the mouse must not use what is ahead.
    const double sincePointed = Time::RealNow() - devices.pointedAt;
    if (isDown) devices.isEcho = devices.isRelative && sincePointed < PointerQueue::DOUBLE_CLICK;
    if (devices.isEcho) return;
    if (isDown && !devices.isRelative) devices.pointedAt = Time::RealNow();
    if (event.button == SDL_BUTTON_LEFT && !devices.isRelative) {
        devices.isMouseDown = isDown;
        PointerQueue::Add(
            {isDown ? PointerHappening::Down : PointerHappening::Up, 0, PixelsOfMouse(event.x, event.y), {}});
        if (isDown) return Input::Press("Point", InputSource::Mouse);
        Input::Release("Point", InputSource::Mouse);
    }
    SetBound(ControlMap::Get().mouse, event.button, isDown, InputSource::Mouse);
}

void HearFinger(const SDL_TouchFingerEvent& event) {
    std::vector<SDL_FingerID>& fingers = devices.fingers;
    auto known = std::find(fingers.begin(), fingers.end(), event.fingerId);
    if (known == fingers.end()) {
        if (event.type != SDL_FINGERDOWN) return;
        known = std::find(fingers.begin(), fingers.end(), SDL_FingerID(-1));
        if (known == fingers.end()) known = fingers.insert(known, event.fingerId);
        *known = event.fingerId;
    }
    const Vec2 place = Vec2(event.x, 1 - event.y) * ScreenSize::Get();
    const auto kind = event.type == SDL_FINGERDOWN ? PointerHappening::Down
                      : event.type == SDL_FINGERUP ? PointerHappening::Up
                                                   : PointerHappening::Move;
    PointerQueue::Add({kind, int(known - fingers.begin()), place, {}});
    if (kind == PointerHappening::Up) *known = SDL_FingerID(-1);
}

void HearPadAxis(const SDL_ControllerAxisEvent& event) {
    const float value = float(event.value) / 32767, rest = 0.18f;
    const float pushed = std::abs(value) < rest ? 0 : (value - std::copysign(rest, value)) / (1 - rest);
    switch (event.axis) {
        case SDL_CONTROLLER_AXIS_LEFTX: devices.pad.walk.x = pushed; break;
        case SDL_CONTROLLER_AXIS_LEFTY: devices.pad.walk.y = -pushed; break;
        case SDL_CONTROLLER_AXIS_RIGHTX: devices.pad.look.x = pushed; break;
        case SDL_CONTROLLER_AXIS_RIGHTY: devices.pad.look.y = -pushed; break;
        default: break;
    }
}

void HearPadButton(const SDL_ControllerButtonEvent& event) {
    const bool isDown = event.type == SDL_CONTROLLERBUTTONDOWN;
    if (event.button == SDL_CONTROLLER_BUTTON_A) {
        if (devices.pad.TakesPress(isDown)) return;
        if (isDown) TouchKeyboard::Confirm();  // a pad cannot write, so its button confirms the text as it is
    }
    SetBound(ControlMap::Get().pad, event.button, isDown, InputSource::Pad);
}

// Puts the pointer into the middle of the window, because it may have moved anywhere while it was hidden.
void ShowPointerInTheMiddle() {
    SDL_Window* window = SDL_GetKeyboardFocus();
    int width = 0, height = 0;
    if (window) SDL_GetWindowSize(window, &width, &height);
    if (window) SDL_WarpMouseInWindow(window, width / 2, height / 2);
}

// Switches text input on only while the player writes: a touch screen then shows its keyboard. At other times it must
// be off, because input methods, such as those for Chinese, would take W, A, S and D for the beginning of a word.
void CallForLetters() {
    const std::shared_ptr<TouchKeyboard> keyboard = TouchKeyboard::Current();
    if (keyboard && std::exchange(keyboard->isCalled, false)) SDL_StartTextInput();
    if (!keyboard && SDL_IsTextInputActive()) SDL_StopTextInput();
}

// Once a frame: turns the mouse movement since the last frame into a push of the look stick.
void MoveDevices() {
    static const Window* heard = nullptr;
    Window* window = Window::Current();
    if (window && window != heard) {
        SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
        window->Listen(HearDevice);
        window->AtClosing([] { heard = nullptr; });
        heard = window;
    }
    if (Input::Pressed("CaptureMouse")) Input::CaptureMouse(!Input::IsMouseCaptured());
    if (window && Input::Pressed("FullScreen")) window->ToggleFullScreen();
    if (window) CallForLetters();
    const bool isRelative = window && Input::IsMouseCaptured() && !Interface::IsViewCovered();
    if (isRelative != devices.isRelative) {
        SDL_SetRelativeMouseMode(isRelative ? SDL_TRUE : SDL_FALSE);
        devices.isRelative = isRelative;
        devices.mouseMove = Vec2(0);  // forget the last mouse movement, which would count as a push of the stick
        if (isRelative)
            LiftMouse();  // release a stick that the pointer was dragging, or the view would go on turning
        else
            ShowPointerInTheMiddle();
    }
    Input::SetStick("Look", devices.mouseMove * ControlMap::Get().mouseLook, InputSource::Mouse);
    devices.mouseMove = Vec2(0);
    devices.pad.Move();
}

}  // namespace

void HearDevice(const void* sdlEvent) {
    const SDL_Event& event = *static_cast<const SDL_Event*>(sdlEvent);
    switch (event.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP: HearKey(event.key); break;
        case SDL_TEXTINPUT:
            if (!devices.isCommand) TouchKeyboard::Type(event.text.text);
            break;
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID) break;
            if (devices.isRelative || devices.isMouseLooking)
                devices.mouseMove += Vec2(event.motion.xrel, -event.motion.yrel);
            if (!devices.isRelative)
                PointerQueue::Add({PointerHappening::Move, 0, PixelsOfMouse(event.motion.x, event.motion.y), {}});
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which != SDL_TOUCH_MOUSEID) HearMouseButton(event.button);
            break;
        case SDL_MOUSEWHEEL:
            PointerQueue::Add({PointerHappening::Scroll, 0, PixelsOfMouse(event.wheel.mouseX, event.wheel.mouseY),
                               Vec2(event.wheel.x, event.wheel.y)});
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: HearFinger(event.tfinger); break;
        case SDL_CONTROLLERDEVICEADDED: SDL_GameControllerOpen(event.cdevice.which); break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP: HearPadButton(event.cbutton); break;
        case SDL_CONTROLLERAXISMOTION: HearPadAxis(event.caxis); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) ReleaseEverything();
            break;
        default: break;
    }
}

STAGE_HOOK(Stage::Notices, MoveDevices, 10)

}  // namespace engine
