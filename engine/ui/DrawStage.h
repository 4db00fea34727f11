#pragma once
#include <functional>
#include <string>

namespace engine {

/// The order of the hooks in Stage::Draw. All of them do nothing while Window::Current() is null.
enum DrawOrder {
    DRAW_SCENE = 0,        // every camera
    DRAW_INTERFACE = 100,  // into Window::Framebuffer()
    DRAW_PRESENT = 1000,   // screenshots, then the window shows the picture
};

/// Saves the next frame as a PNG file. A run without a window opens an invisible one for this, as large as
/// ScreenSize::Get(). `onSaved` is told whether it worked.
void TakeScreenshot(const std::string& pngFile, std::function<void(bool saved)> onSaved = {});

/// Closes the invisible window that was opened for screenshots. At the program's end this happens without a call.
void CloseScreenshotWindow();

}  // namespace engine
