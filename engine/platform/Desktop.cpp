#include "engine/platform/Desktop.h"

#include <SDL.h>

#include <cstdlib>
#include <cstring>

#include "engine/core/Log.h"
#include "engine/platform/Outside.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Frame.h"

namespace engine {

bool IsDesktopThere() {
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver && std::strcmp(driver, "offscreen") != 0 && std::strcmp(driver, "dummy") != 0;
}

/// Called when the X server ends while the game runs, as at a logout. Without this, the X library would end the program
/// in the middle of a frame.
static int SaveAndLeave(struct _XDisplay*) {
    Application::SetPaused(true);  // the game saves whenever it is paused
    Preferences::Commit();
    Log::Info("[Platform] the display has gone: saved, and ended");
    std::_Exit(1);
}

static void SaveWhenDisplayGoes() {
    using Handler = int (*)(struct _XDisplay*);
    void* const library = SDL_LoadObject("libX11.so.6");
    void* const found = library ? SDL_LoadFunction(library, "XSetIOErrorHandler") : nullptr;
    if (found) reinterpret_cast<Handler (*)(Handler)>(found)(&SaveAndLeave);
}

void ConnectToDesktop() {
    if (!IsDesktopThere()) return;
    if (!std::strcmp(SDL_GetCurrentVideoDriver(), "x11")) SaveWhenDisplayGoes();
    Browser::OpenWith([](const std::string& address) {
        if (SDL_OpenURL(address.c_str()) != 0) Log::Warning("[Browser] no browser could be started");
    });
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
