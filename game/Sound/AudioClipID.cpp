#include "game/Sound/AudioClipID.h"

namespace Quarlo::Audio {

// A list of its own: there are more values than one description takes.
#define ENTRY(name) {#name, int(AudioClipID::name)},
static constexpr engine::EnumEntry CLIP_IDS[] = {AUDIO_CLIPS(ENTRY)};
#undef ENTRY

std::span<const engine::EnumEntry> DescribeEnum(const AudioClipID*) { return CLIP_IDS; }

const std::string& AudioClipName(AudioClipID id) {
    static const std::vector<std::string> names = [] {
        std::vector<std::string> all;
        for (const engine::EnumEntry& entry : CLIP_IDS) all.push_back(entry.name);
        return all;
    }();
    return names[size_t(id)];
}

}  // namespace Quarlo::Audio
