#include "engine/audio/AudioClip.h"

#include <algorithm>

#include "engine/audio/Audio.h"
#include "engine/content/Content.h"

namespace engine {

REGISTER(AudioClip)

AudioClip::AudioClip(std::string clipName, int samples, int channels, int frequency)
    : isMade(true), data(size_t(std::max(samples, 0)) * size_t(std::max(channels, 1))), channels(std::max(channels, 1)),
      frequency(std::max(frequency, 1)) {
    name = std::move(clipName);
}

AudioClip::~AudioClip() { Audio::Forget(*this); }

void AudioClip::Check(ContentCheck& check) const {
    if (like.empty()) return check.That(!layers.empty(), "needs layers, or another sound that it is \"like\"");
    const Ref<AudioClip> other = Assets::Load<AudioClip>(like);
    check.That(other && other->like.empty(), "'" + like + "' is no sound that can be varied");
    check.That(speed > 0, "speed must be above 0");
}

void AudioClip::Made() const {
    if (isMade) return;
    isMade = true;
    if (const Ref<AudioClip> other = like.empty() ? nullptr : Assets::Load<AudioClip>(like)) {
        SoundRecipe varied = *other;
        varied.speed = speed;
        data = Synthesize(varied);
    } else {
        data = Synthesize(*this);
    }
}

void AudioClip::SetData(std::vector<int16_t> interleaved, int newChannels, int newFrequency) {
    Audio::Forget(*this);
    isMade = true;
    data = std::move(interleaved);
    channels = std::max(newChannels, 1);
    frequency = std::max(newFrequency, 1);
}

}  // namespace engine
