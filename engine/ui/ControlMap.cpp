#include "engine/ui/ControlMap.h"

#include <SDL2/SDL.h>

#include <utility>

#include "engine/content/Content.h"

namespace engine {

namespace {

int CodeOfKeys(const std::string& name) {
    const bool isWithAlt = name.starts_with("Alt+");
    const int code = SDL_GetScancodeFromName(name.c_str() + (isWithAlt ? 4 : 0));
    return code == SDL_SCANCODE_UNKNOWN || !isWithAlt ? code : code + ControlMap::WITH_ALT;
}
int CodeOfMouse(const std::string& name) {
    return name == "left" ? SDL_BUTTON_LEFT : name == "middle" ? SDL_BUTTON_MIDDLE : 0;
}
int CodeOfPad(const std::string& name) { return SDL_GameControllerGetButtonFromString(name.c_str()); }
int KeyCode(const Node& key) {
    const int code = SDL_GetScancodeFromName(key.AsString().c_str());
    if (code == SDL_SCANCODE_UNKNOWN)
        Content::Report("input/controls.json", key.line, "no key is called '" + key.AsString() + "'");
    return code;
}
template <class CodeOf>
void Bind(const Node& section, std::vector<ControlMap::Binding>& list, CodeOf codeOf, int unknown) {
    for (const auto& [name, buttons] : section.Entries()) {
        const int code = codeOf(name);
        if (code == unknown) {
            Content::Report("input/controls.json", buttons.line,
                            "nothing to press is called '" + name + "'; it is left out");
            continue;
        }
        ControlMap::Binding binding{code, {}};
        for (const Node& button : buttons.Items()) binding.buttons.push_back(button.AsString());
        list.push_back(std::move(binding));
    }
}

}  // namespace

ControlMap::ControlMap() {
    Node file;
    if (!Content::Read("input/controls.json", file)) return;
    Bind(file["keys"], keys, CodeOfKeys, SDL_SCANCODE_UNKNOWN);
    Bind(file["mouse"], mouse, CodeOfMouse, 0);
    Bind(file["pad"], pad, CodeOfPad, SDL_CONTROLLER_BUTTON_INVALID);
    for (const auto& [name, ends] : file["axes"].Entries()) {
        Axis axis{name, {}, {}};
        for (const Node& key : ends["less"].Items()) axis.less.push_back(KeyCode(key));
        for (const Node& key : ends["more"].Items()) axis.more.push_back(KeyCode(key));
        axes.push_back(std::move(axis));
    }
    mouseLook = file["mouseLook"].AsFloat(mouseLook);
    if (keys.empty() || axes.empty())
        Content::Report("input/controls.json", file.line,
                        "without \"keys\" and \"axes\" nobody can play with a keyboard");
}

const ControlMap& ControlMap::Get() {
    static const ControlMap controls;
    return controls;
}

CONTENT_VALIDATOR("controls", [] { ControlMap(); })

}  // namespace engine
