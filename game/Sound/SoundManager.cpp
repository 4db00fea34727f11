#include "game/Sound/SoundManager.h"

#include <algorithm>

#include "game/Saving/SaveHolder.h"
#include "game/Sound/AudioLibrary.h"

REGISTER(PlaySound)

namespace Purrwick::SoundSystem {

using Quarlo::Audio::AudioLibrary;

REGISTER(Purrwick::SoundSystem::SoundManager)

float SoundManager::SoundVolume() const { return SaveHolder::SaveService()->GetFloat(SOUND_VOLUME_VALUE, 1); }
float SoundManager::MusicVolume() const { return SaveHolder::SaveService()->GetFloat(MUSIC_VOLUME_VALUE, 1); }

void SoundManager::SetSoundVolume(float volume) {
    volume = Clamp01(volume);
    SaveHolder::SaveService()->SetFloat(SOUND_VOLUME_VALUE, volume);
    Audio::SetSoundVolume(volume);
    Audio::SetUiVolume(volume);
    onStateChanged();
}

void SoundManager::SetMusicVolume(float volume) {
    volume = Clamp01(volume);
    SaveHolder::SaveService()->SetFloat(MUSIC_VOLUME_VALUE, volume);
    Audio::SetMusicVolume(volume);
    onStateChanged();
}

Routine SoundManager::InitializeAsync() {
    InitializeInstance();
    Audio::SetGlobalVolume(1);
    Audio::SetSoundVolume(SoundVolume());
    Audio::SetUiVolume(SoundVolume());
    Audio::SetMusicVolume(MusicVolume());
    if (playMusicOnStart) PlayGameplayMusic(true);
    isInitialized = true;
    co_return;
}

int SoundManager::PlayGameplayMusic(bool loop) {
    musicId = Audio::PlayMusic(AudioLibrary::GetClip(AudioClipID::music_gameplay_loop), 1, loop, true);
    if (loop && musicId >= 0) repeatedPlayingSounds.push_back(musicId);
    return musicId;
}

int SoundManager::PlaySound(AudioClipID id, bool loop, Ref<Entity> source, float volume) {
    const Ref<AudioClip> clip = AudioLibrary::GetClip(id);
    if (clip) return PlaySound(clip, loop, source, volume);
    Log::Error(this, Format("Could not find audio clip with id {0}", AudioClipName(id)));
    return -1;
}

int SoundManager::PlaySound(Ref<AudioClip> clip, bool loop, Ref<Entity> source, float volume) {
    const int sound = Audio::Play(clip, volume, loop, source);
    if (loop && sound >= 0) repeatedPlayingSounds.push_back(sound);
    return sound;
}

void SoundManager::PlayUiSound(AudioClipID id) {
    const Ref<AudioClip> clip = AudioLibrary::GetClip(id);
    if (!clip) return Log::Error(this, "Clip is null " + AudioClipName(id));
    Audio::PlayUi(clip, 1);
}

float SoundManager::Duration(AudioClipID id) { return Duration(AudioLibrary::GetClip(id)); }

void SoundManager::StopSound(int soundId) {
    Playback* playback = Audio::Find(soundId);
    if (!playback) return;
    playback->Stop();
    std::erase(repeatedPlayingSounds, soundId);
}

void SoundManager::Stop(int& soundId) {
    const int playing = std::exchange(soundId, -1);
    if (const Ref<SoundManager> sounds = Present(); sounds && playing >= 0) sounds->StopSound(playing);
}

void SoundManager::QuietMusic(const void* who, float volume, float fadeSeconds) {
    quietFor[who] = volume;
    if (Playback* music = GetMusicAudio()) music->SetFadeTimes(fadeSeconds, fadeSeconds);
    LevelMusic();
}

void SoundManager::ReturnMusic(const void* who) {
    if (const Ref<SoundManager> sounds = Present(); sounds && sounds->quietFor.erase(who)) sounds->LevelMusic();
}

void SoundManager::LevelMusic() const {
    float volume = 1;
    for (const auto& [who, wanted] : quietFor) volume = std::min(volume, wanted);
    if (Playback* music = GetMusicAudio()) music->SetVolume(volume);
}

void SoundManager::OnDestroyed() {
    const std::vector<int> playing = repeatedPlayingSounds;
    for (const int sound : playing) StopSound(sound);
}

}  // namespace Purrwick::SoundSystem
