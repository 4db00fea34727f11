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

/// Of runs without a window of their own; it also closes by itself at the end of the program.
void CloseScreenshotWindow();

}  // namespace engine
