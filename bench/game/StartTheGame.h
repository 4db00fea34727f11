#pragma once
#include "engine/Prelude.h"
#include "engine/platform/Preferences.h"

/// The whole game, in the house, past its beginning.
inline void StartTheGame() {
    Log::ToConsole(false);
    Preferences::Open("");  // the benchmark before this one has played, too
    Preferences::SetInt("ControlsTutorDone", 1);
    Preferences::SetInt("FirstWishesDone", 99);
    Application::Start("boot");
    for (int i = 0; i < 1200; ++i) Frame::Run(Frame::LENGTH);  // loading panel, pets, the first wish
}
