#pragma once
#include <SDL2/SDL_scancode.h>

#include <string>
#include <vector>

namespace engine {

/// What each key and button does: content/input/controls.json.
struct ControlMap {
    static const ControlMap& Get();

    struct Binding {
        int code;  // SDL's number of the key or button
        std::vector<std::string> buttons;
    };
    struct Axis {
        std::string name;
        std::vector<int> less, more;  // keys
    };
    static constexpr int WITH_ALT = SDL_NUM_SCANCODES;  // added to a key's code when Alt must be held

    std::vector<Binding> keys, mouse, pad;
    std::vector<Axis> axes;
    float mouseLook = 0.07f;

    /// Reads the file anew.
    ControlMap();
};

}  // namespace engine
