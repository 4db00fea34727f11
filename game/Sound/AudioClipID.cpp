#include "game/Sound/AudioClipID.h"

namespace Quarlo::Audio {

// Not `DESCRIBE_ENUM`, because there are more values than that macro accepts.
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
