/*
 * Loads a scene and steps it by frames of a fixed length, so that a test decides how much time
 * passes. The constructor collects the log and brings clock, random numbers and input to a known
 * start before it loads the scene, and the destructor puts the shared state back for the next
 * test.
 */
#include "tests/PlayWorld.h"

#include "engine/input/Input.h"
#include "engine/render/CameraView.h"

PlayWorld::PlayWorld(const std::string& fileOrText) {
    Log::ToConsole(false);
    reader = Log::AddReader([this](LogLevel, const std::string& line) { log.push_back(line); });
    Time::Reset();
    Random::Seed(1);
    Input::Reset();  // releases keys that an earlier test has pressed
    if (fileOrText.starts_with('{'))
        Scenes::LoadText(fileOrText);
    else
        Scenes::LoadNow(fileOrText);
}

PlayWorld::~PlayWorld() {
    Application::Shutdown();
    ScreenSize::Pretend({1280, 720});
    Application::SetPaused(false);  // an earlier test may have ended during an advert
    Time::Reset();
    // The reader holds `this`, so it must be gone before the object is.
    Log::RemoveReader(reader);
    Log::ToConsole(true);
}

void PlayWorld::Frames(int count) {
    for (int i = 0; i < count; ++i) Frame::Run(Frame::LENGTH);
}

// Rounds to the nearest frame, because the division may end just below a whole number.
void PlayWorld::Run(double seconds) { Frames(int(seconds / Frame::LENGTH + 0.5)); }

// Checks before each frame, so a condition that already holds costs no time, and even 0 seconds
// give one check.
bool PlayWorld::RunUntil(double seconds, const std::function<bool()>& condition) {
    for (int frame = int(seconds / Frame::LENGTH + 0.5); frame >= 0; --frame) {
        if (condition()) return true;
        Frame::Run(Frame::LENGTH);
    }
    return false;
}

bool PlayWorld::Logged(const std::string& text) const {
    for (const std::string& line : log)
        if (line.find(text) != std::string::npos) return true;
    return false;
}
