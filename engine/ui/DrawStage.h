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

/// Saves the next frame as a PNG file. Runs without a window get one for that frame, invisible and as big
/// as ScreenSize::Get(). `onSaved` hears whether it worked.
void TakeScreenshot(const std::string& pngFile, std::function<void(bool saved)> onSaved = {});

/// Closes the invisible window that a run without a window opens for screenshots. Happens by itself at the program's
/// end.
void CloseScreenshotWindow();

}  // namespace engine
