#include "engine/audio/Audio.h"

#include <algorithm>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/SoundMemory.h"
#include "engine/core/Log.h"
#include "engine/scene/Entity.h"
#include "engine/scene/Frame.h"

namespace engine {

struct AudioMixer {
    std::unique_ptr<AudioDevice> device;
    std::vector<std::unique_ptr<Playback>> playbacks;
    int lastNumber = 0;
    float global = 1, music = 1, sound = 1, ui = 1;
    bool paused = false;
    Vec3 earsAt{0};
    Quat earsTurned = NO_TURN;

    static AudioMixer& Get() {
        static AudioMixer& mixer = *new AudioMixer;  // never destroyed, because clips call Forget() at exit
        return mixer;
    }

    Playback* Add(Ref<AudioClip> clip, Playback::Kind kind, float volume, bool loops) {
        if (!clip) return nullptr;
        auto playback = std::make_unique<Playback>();
        playback->kind = kind;
        playback->number = ++lastNumber;
        playback->clip = clip;
        playback->loops = loops;
        playback->volume = playback->heard = volume;
        playbacks.push_back(std::move(playback));
        return playbacks.back().get();
    }

    void Silence(Playback& playback) {
        if (playback.voice) device->Stop(playback.voice);
        playback.voice = 0;
    }

    float LoudnessAt(const Playback& playback, float distance) const {
        const float nearest = std::max(playback.minDistance, 0.01f), farthest = std::max(playback.maxDistance, nearest);
        switch (playback.rolloff) {
            case Rolloff::Logarithmic:
                return distance > farthest ? 0 : std::min(1.0f, nearest / std::max(distance, 0.01f));
            case Rolloff::Linear: return 1 - Clamp01((distance - nearest) / std::max(farthest - nearest, 0.01f));
            case Rolloff::Custom:
                return playback.rolloffCurve ? Clamp01(playback.rolloffCurve(Clamp01(distance / farthest))) : 1;
        }
        return 1;
    }

    /// Brings the voice on the sound card in agreement with the playback.
    void Mirror(Playback& playback) {
        if (!device || !playback.clip) return;
        const bool sounds = playback.IsPlaying() && !paused;
        if (!playback.voice) {
            if (!sounds || playback.clip->Data().empty()) return;
            playback.voice = device->Start(*playback.clip, playback.loops, playback.position);
            if (!playback.voice) return;
        }
        Vec3 direction(0);
        const float ofItsKind = playback.kind == Playback::Kind::Music ? music
                                : playback.kind == Playback::Kind::Ui  ? ui
                                                                       : sound;
        float loudness = playback.heard * global * ofItsKind;
        if (playback.positional) {
            const Vec3 away = playback.place - earsAt;
            const float distance = glm::length(away);
            loudness *= LoudnessAt(playback, distance);
            // Within a metre of the head a sound has less and less direction. Otherwise it would jump from ear to ear.
            direction = glm::inverse(earsTurned) * Normalized(away) * Clamp01(distance);
        }
        device->Place(playback.voice, loudness, direction);
    }

    void Move(Playback& playback, float seconds) {
        if (playback.source) playback.place = playback.source->Position();
        // The source of an endless sound was destroyed. Nobody could stop the sound any more, so it ends here.
        const bool isForsaken = playback.loops && playback.source.WasSet() && !playback.source;
        if (!playback.clip || isForsaken) playback.state = Playback::State::Ended;
        if (!playback.IsPlaying()) return;

        const bool rises = playback.volume > playback.heard;
        const float fade = rises ? playback.fadeIn : playback.fadeOut;
        playback.heard = MoveTowards(playback.heard, playback.volume, fade > 0 ? seconds / fade : 1e9f);
        if (playback.stopping && playback.heard <= 0) playback.state = Playback::State::Ended;

        playback.position += seconds;
        const float length = playback.clip->Length();
        if (playback.position >= length) {
            if (playback.loops && length > 0)
                playback.position = std::fmod(playback.position, length);
            else
                playback.state = Playback::State::Ended;
        }
    }
};

void Playback::Play() {
    if (state == State::Ended) return;
    if (state == State::Playing) position = 0;
    state = State::Playing;
    if (voice && !AudioMixer::Get().paused) AudioMixer::Get().device->Hold(voice, false);
}

void Playback::Pause() {
    if (state != State::Playing) return;
    state = State::Paused;
    if (voice) AudioMixer::Get().device->Hold(voice, true);
}

void Playback::Stop() {
    if (fadeOut > 0 && IsPlaying() && heard > 0) {
        stopping = true;
        volume = 0;
        return;
    }
    state = State::Ended;
    AudioMixer::Get().Silence(*this);
}

void Playback::SetVolume(float wanted) {
    if (!stopping) volume = std::max(0.0f, wanted);
}

bool Audio::IsHeard() { return bool(AudioMixer::Get().device); }

void Audio::Start(bool headless) {
    Stop();
    Application::OnPause().Add(&Audio::SetPaused);  // or sounds would go on while the window is minimised
    if (headless) return;
    AudioMixer::Get().device = AudioDevice::Open();
    if (!AudioMixer::Get().device) Log::Warning("[Audio] no sound card found: playing silently");
}

void Audio::Stop() {
    Application::OnPause().RemoveAll(&Audio::SetPaused);
    StopAll();
    AudioMixer::Get().device.reset();
}

int Audio::PlayMusic(Ref<AudioClip> clip, float volume, bool loop, bool survivesScenes) {
    Playback* playback = AudioMixer::Get().Add(clip, Playback::Kind::Music, volume, loop);
    if (!playback) return -1;
    playback->survivesScenes = survivesScenes;
    return playback->number;
}

int Audio::Play(Ref<AudioClip> clip, float volume, bool loop, Ref<Entity> source) {
    Playback* playback = AudioMixer::Get().Add(clip, Playback::Kind::Sound, volume, loop);
    if (!playback) return -1;
    if (source) {
        playback->source = source;
        playback->positional = true;
        playback->place = source->Position();
    }
    return playback->number;
}

int Audio::PlayUi(Ref<AudioClip> clip, float volume) {
    Playback* playback = AudioMixer::Get().Add(clip, Playback::Kind::Ui, volume, false);
    return playback ? playback->number : -1;
}

Playback* Audio::Find(int number) {
    for (const auto& playback : AudioMixer::Get().playbacks)
        if (playback->number == number && playback->state != Playback::State::Ended) return playback.get();
    return nullptr;
}

void Audio::StopAll(bool alsoSurvivors) {
    AudioMixer& mixer = AudioMixer::Get();
    for (const auto& playback : mixer.playbacks)
        if (alsoSurvivors || !playback->survivesScenes) {
            playback->state = Playback::State::Ended;
            mixer.Silence(*playback);
        }
}

float Audio::GlobalVolume() { return AudioMixer::Get().global; }
float Audio::MusicVolume() { return AudioMixer::Get().music; }
void Audio::SetGlobalVolume(float volume) { AudioMixer::Get().global = Clamp01(volume); }
void Audio::SetMusicVolume(float volume) { AudioMixer::Get().music = Clamp01(volume); }
void Audio::SetSoundVolume(float volume) { AudioMixer::Get().sound = Clamp01(volume); }
void Audio::SetUiVolume(float volume) { AudioMixer::Get().ui = Clamp01(volume); }

void Audio::SetPaused(bool paused) {
    AudioMixer& mixer = AudioMixer::Get();
    if (mixer.paused == paused) return;
    mixer.paused = paused;
    for (const auto& playback : mixer.playbacks)
        if (playback->voice && playback->IsPlaying()) mixer.device->Hold(playback->voice, paused);
}
bool Audio::IsPaused() { return AudioMixer::Get().paused; }

void Audio::SetListener(Vec3 position, Quat rotation) {
    AudioMixer::Get().earsAt = position;
    AudioMixer::Get().earsTurned = rotation;
}

void Audio::Advance(float realSeconds) {
    AudioMixer& mixer = AudioMixer::Get();
    for (const auto& playback : mixer.playbacks) {
        if (!mixer.paused) mixer.Move(*playback, realSeconds);
        if (playback->state == Playback::State::Ended)
            mixer.Silence(*playback);
        else
            mixer.Mirror(*playback);
    }
    std::erase_if(mixer.playbacks, [](const auto& playback) { return playback->state == Playback::State::Ended; });
}

void Audio::Forget(const AudioClip& clip) {
    AudioMixer& mixer = AudioMixer::Get();
    if (!mixer.device) return;
    for (const auto& playback : mixer.playbacks)
        if (playback->clip == &clip) mixer.Silence(*playback);
    mixer.device->Forget(clip.Id());
}

void ForgetIdleSounds() {
    AudioMixer& mixer = AudioMixer::Get();
    if (!mixer.device) return;
    std::vector<ObjectId> used;
    for (const auto& playback : mixer.playbacks)
        if (const AudioClip* clip = playback->Clip()) used.push_back(clip->Id());
    mixer.device->ForgetAllBut(used);
}

std::vector<Playback*> Audio::Playing() {
    std::vector<Playback*> playing;
    for (const auto& playback : AudioMixer::Get().playbacks)
        if (playback->IsPlaying()) playing.push_back(playback.get());
    return playing;
}

}  // namespace engine
