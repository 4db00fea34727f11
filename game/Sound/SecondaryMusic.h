#pragma once
#include "game/Sound/SoundManager.h"

/// Makes the game's music quieter while something in the house plays music, such as the guitar. The destructor ends
/// that.
class SecondaryMusic {
public:
    SecondaryMusic() = default;
    SecondaryMusic(const SecondaryMusic&) = delete;
    SecondaryMusic& operator=(const SecondaryMusic&) = delete;
    ~SecondaryMusic() { End(); }

    void Begin(float gameMusicVolume, float fadeSeconds) {
        if (!std::exchange(isOn, true)) ++SoundManager::Instance()->secondaryMusics;
        SoundManager::Instance()->QuietMusic(this, gameMusicVolume, fadeSeconds);
    }
    /// May be called more than once.
    void End() {
        if (!std::exchange(isOn, false) || !SoundManager::HasInstance() || Application::Quitting()) return;
        --SoundManager::Instance()->secondaryMusics;
        SoundManager::ReturnMusic(this);
    }

private:
    bool isOn = false;
};
