#include "game/Sound/AudioLibrary.h"

#include "engine/audio/Audio.h"

namespace Quarlo::Audio {

REGISTER(Quarlo::Audio::AudioLibrary)

void AudioLibrary::OnFrame() {
    if (!engine::Audio::IsHeard()) return;  // without sound output only the length of a sound may be needed
    while (numReady < EnumEntries<AudioClipID>().size()) {
        const Ref<AudioClip> clip = GetClip(AudioClipID(numReady));
        if (clip && !clip->Prepare()) return;
        ++numReady;
    }
}

}  // namespace Quarlo::Audio
