#pragma once
#include "game/Sound/SoundManager.h"

/// Music of the house itself, a guitar or a beat, for which the game's music steps back. It returns when this goes.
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
    /// As often as you like.
    void End() {
        if (!std::exchange(isOn, false) || !SoundManager::HasInstance() || Application::Quitting()) return;
        --SoundManager::Instance()->secondaryMusics;
        SoundManager::ReturnMusic(this);
    }

private:
    bool isOn = false;
};
