#include "game/Sound/AudioLibrary.h"

namespace Quarlo::Audio {

REGISTER(Quarlo::Audio::AudioLibrary)

void AudioLibrary::OnFrame() {
    if (numReady >= EnumEntries<AudioClipID>().size()) return;
    if (const Ref<AudioClip> clip = GetClip(AudioClipID(numReady++))) clip->Data();
}

}  // namespace Quarlo::Audio
