#pragma once
#include "game/Sound/SoundManager.h"

/// The sounds that windows and their buttons make.
class UiSoundWindowComponent {
public:
    void ButtonTapSoundPlay() const { Play(AudioClipID::button); }
    void LockedButtonTapSoundPlay() const { Play(AudioClipID::button_locked); }
    void WindowOpenSoundPlay() const { Play(AudioClipID::window_opened); }
    void WindowCloseSoundPlay() const { Play(AudioClipID::window_closed); }
    void DeliveryStartSoundPlay() const { Play(AudioClipID::delivery_started); }
    void DeliveryFinishedSoundPlay() const { Play(AudioClipID::delivery_finished); }
    void SkinTabSwitchSoundPlay() const { Play(AudioClipID::skin_tab_switch); }
    void WindowTooltipOpenPlay() const { Play(AudioClipID::window_tooltip_open); }

private:
    static void Play(AudioClipID id) {
        if (const Ref<SoundManager> manager = SoundManager::Instance()) manager->PlayUiSound(id);
    }
};
