#include "game/SceneFlow/Runner.h"

#include "engine/audio/Audio.h"
#include "engine/platform/Preferences.h"
#include "game/Saving/PrefsUtils.h"

REGISTER(Quarlo::Core::AppPauseDetector)
REGISTER(Quarlo::Runner::SaveManager)
REGISTER(Quarlo::Runner::QualityManager)
REGISTER(Quarlo::Runner::AudioManager)

namespace Quarlo::Runner {

using Quarlo::Core::PrefsUtils;

// ---- saving ----

static constexpr const char *k_LevelProgress = "LevelProgress", *k_Currency = "Currency", *k_Xp = "Xp",
                            *k_AudioSettings = "AudioSettings", *k_QualityLevel = "QualityLevel";

int SaveManager::LevelProgress() const { return Preferences::GetInt(k_LevelProgress); }
void SaveManager::SetLevelProgress(int value) { Preferences::SetInt(k_LevelProgress, value); }
int SaveManager::Currency() const { return Preferences::GetInt(k_Currency); }
void SaveManager::SetCurrency(int value) { Preferences::SetInt(k_Currency, value); }
float SaveManager::XP() const { return Preferences::GetFloat(k_Xp); }
void SaveManager::SetXP(float value) { Preferences::SetFloat(k_Xp, value); }
bool SaveManager::IsQualityLevelSaved() const { return Preferences::Has(k_QualityLevel); }
int SaveManager::QualityLevel() const { return Preferences::GetInt(k_QualityLevel); }
void SaveManager::SetQualityLevel(int value) { Preferences::SetInt(k_QualityLevel, value); }
AudioSettings SaveManager::LoadAudioSettings() const { return PrefsUtils::Read<AudioSettings>(k_AudioSettings); }
void SaveManager::SaveAudioSettings(const AudioSettings& settings) { PrefsUtils::Write(k_AudioSettings, settings); }

// ---- quality ----

void QualityManager::OnEnabled() {
    const SaveManager& saves = *SaveManager::Instance();
    SetQualityLevel(saves.IsQualityLevelSaved() ? saves.QualityLevel() : 2);
}
void QualityManager::OnDisabled() {
    if (SaveManager::Instance()) SaveManager::Instance()->SetQualityLevel(m_QualityLevel);
}

// ---- sound ----

void AudioManager::OnStart() {
    for (const SoundIDClipPair& pair : m_Sounds) clips[pair.m_SoundID] = pair.m_AudioClip;
}

void AudioManager::OnEnabled() {
    SetSettings(SaveManager::Instance() ? SaveManager::Instance()->LoadAudioSettings() : AudioSettings());
}

void AudioManager::OnDisabled() {
    if (SaveManager::Instance()) SaveManager::Instance()->SaveAudioSettings(settings);
}

void AudioManager::SetSettings(const AudioSettings& newSettings) {
    settings = newSettings;
    Audio::SetMusicVolume(settings.EnableMusic ? 1 : 0);
    Audio::SetSoundVolume(settings.EnableSfx ? 1 : 0);
    Audio::SetGlobalVolume(settings.MasterVolume);
}

Ref<AudioClip> AudioManager::ClipOf(const std::string& soundId) const {
    const auto known = clips.find(soundId);
    return known == clips.end() ? nullptr : known->second;
}

void AudioManager::PlayMusic(Ref<AudioClip> clip, bool looping) {
    const Playback* playing = Audio::Find(music);
    if (playing && playing->Clip() == clip.Get()) return;
    if (Playback* before = Audio::Find(music)) before->Stop();
    music = Audio::PlayMusic(clip, 1, looping);
}

void AudioManager::PlayEffect(Ref<AudioClip> clip) {
    if (lastEffect && Time::Now() - *lastEffect < double(m_MinSoundInterval)) return;
    lastEffect = Time::Now();
    Audio::Play(clip);
}

}  // namespace Quarlo::Runner
