#pragma once
// Components for games that use this toolkit. The rest of this game has its own classes for all of this.

#include <map>
#include <optional>

#include "engine/audio/AudioClip.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Events/EventAssets.h"

namespace Quarlo::Core {

/// Raises an event asset whenever the player leaves the game's window.
class AppPauseDetector final : public Component {
public:
    void OnFocus(bool isFocused) override { SetAway(!isFocused); }
    void OnPause(bool isPaused) override { SetAway(isPaused); }
    bool IsPaused() const { return isAway; }

    Ref<AbstractGameEvent> m_PauseEvent;
    FIELDS(m_PauseEvent)

private:
    void SetAway(bool away) {
        isAway = away;
        if (away && m_PauseEvent) m_PauseEvent->Raise();
    }
    bool isAway = false;
};

struct AudioSettings {
    bool EnableMusic = true, EnableSfx = true;
    float MasterVolume = 0.25f;
    FIELDS(EnableMusic, EnableSfx, MasterVolume)
};

}  // namespace Quarlo::Core

namespace Quarlo::Runner {

using Quarlo::Core::AudioSettings;

/// Saves directly in `Preferences`, not in the saved game.
class SaveManager final : public Component {
public:
    static Ref<SaveManager> Instance() { return instance; }
    void OnCreated() override { instance = this; }

    int LevelProgress() const;
    void SetLevelProgress(int value);
    int Currency() const;
    void SetCurrency(int value);
    float XP() const;
    void SetXP(float value);
    bool IsQualityLevelSaved() const;
    int QualityLevel() const;
    void SetQualityLevel(int value);
    AudioSettings LoadAudioSettings() const;
    void SaveAudioSettings(const AudioSettings& settings);

private:
    static inline Ref<SaveManager> instance;
};

/// Saves the chosen quality of the graphics. It has no effect, because the engine has only one.
class QualityManager final : public AbstractSingleton<QualityManager> {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    int QualityLevel() const { return m_QualityLevel; }
    void SetQualityLevel(int level) { m_QualityLevel = level; }

private:
    int m_QualityLevel = 2;
};

/// Plays music and sound effects. Effects that follow too soon after the last one are skipped.
class AudioManager final : public Component {
public:
    struct SoundIDClipPair {
        std::string m_SoundID;
        Ref<AudioClip> m_AudioClip;
        FIELDS(m_SoundID, m_AudioClip)
    };
    /// Does nothing when that clip is playing already.
    void PlayMusic(Ref<AudioClip> clip, bool looping = true);
    void PlayMusic(const std::string& soundId, bool looping = true) { PlayMusic(ClipOf(soundId), looping); }
    void PlayEffect(Ref<AudioClip> clip);
    void PlayEffect(const std::string& soundId) { PlayEffect(ClipOf(soundId)); }
    const AudioSettings& Settings() const { return settings; }
    void SetSettings(const AudioSettings& newSettings);

    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Set in the scene.
    std::vector<SoundIDClipPair> m_Sounds;
    float m_MinSoundInterval = 0.1f;  // seconds between effects
    FIELDS(m_Sounds, m_MinSoundInterval)

private:
    Ref<AudioClip> ClipOf(const std::string& soundId) const;
    std::map<std::string, Ref<AudioClip>> clips;
    AudioSettings settings;
    int music = -1;
    std::optional<double> lastEffect;
};

}  // namespace Quarlo::Runner
