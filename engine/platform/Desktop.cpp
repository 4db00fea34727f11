#include "engine/platform/Desktop.h"

#include <SDL.h>

#include <cstring>

#include "engine/platform/Outside.h"

namespace engine {

bool IsDesktopThere() {
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver && std::strcmp(driver, "offscreen") != 0 && std::strcmp(driver, "dummy") != 0;
}

void ConnectToDesktop() {
    if (!IsDesktopThere()) return;
    Browser::OpenWith([](const std::string& address) { SDL_OpenURL(address.c_str()); });
    Clipboard::Connect(
        [] {
            char* text = SDL_GetClipboardText();
            const std::string copy = text ? text : "";
            SDL_free(text);
            return copy;
        },
        [](const std::string& text) { SDL_SetClipboardText(text.c_str()); });
    ScreenSleep::Connect([](int seconds) { seconds == 0 ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); });
}

void DisconnectFromDesktop() {
    Browser::OpenWith(nullptr);
    Clipboard::Connect(nullptr, nullptr);
    ScreenSleep::Connect(nullptr);
}

}  // namespace engine
