#pragma once
#include "engine/Prelude.h"
#include "engine/platform/Preferences.h"
#include "game/Views/UIManager.h"

/// An open window stops the clock, and nothing would be measured.
inline void CloseWindows() {
    const Ref<Quarlo::Core::UIManager> views = Quarlo::Core::UIManager::Instance();
    for (int quietFrames = 0; quietFrames < 300; ++quietFrames, Frame::Run(Frame::LENGTH))
        if (views->IsShowingSomething()) views->GoBack(), quietFrames = 0;
}

/// The whole game, in the house, past its beginning.
inline void StartTheGame() {
    Log::ToConsole(false);
    Preferences::Open("");  // an empty store, because an earlier benchmark has changed the old one
    Preferences::SetInt("ControlsTutorDone", 1);
    Preferences::SetInt("FirstWishesDone", 99);
    Preferences::SetInt("RoboCleanerActive", 1);  // as if the player had bought it
    Application::Start("boot");
    for (int i = 0; i < 1200; ++i) Frame::Run(Frame::LENGTH);  // loading panel, pets, the first wish
    CloseWindows();
}
