#include "engine/audio/AudioSource.h"

namespace engine {

REGISTER(AudioSource)

void AudioSource::Play() {
    Stop();
    number = Audio::Play(clip, volume, loops, isPositional ? EntityRef() : nullptr);
    if (Playback* playback = Audio::Find(number))
        playback->minDistance = minDistance, playback->maxDistance = maxDistance;
}

void AudioSource::Stop() {
    if (Playback* playback = Audio::Find(number)) playback->Stop();
}

void AudioSource::Pause() {
    if (Playback* playback = Audio::Find(number)) playback->Pause();
}

void AudioSource::Resume() {
    if (Playback* playback = Audio::Find(number); playback && !playback->IsPlaying()) playback->Play();
}

bool AudioSource::IsPlaying() const {
    const Playback* playback = Audio::Find(number);
    return playback && playback->IsPlaying();
}

void AudioSource::SetVolume(float wanted) {
    volume = wanted;
    if (Playback* playback = Audio::Find(number)) playback->SetVolume(wanted);
}

void AudioSource::OnEnabled() {
    if (playsAtOnce && clip) Play();
}

}  // namespace engine
