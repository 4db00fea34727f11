#pragma once
// The sound card.

#include <map>
#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/core/Math.h"

namespace engine {

class AudioDevice {
public:
    /// Null when there is no sound card.
    static std::unique_ptr<AudioDevice> Open();
    ~AudioDevice();

    /// A voice that plays the clip from there; 0 when all voices are taken.
    unsigned Start(const AudioClip& clip, bool loops, float fromSeconds);
    /// `direction` points from the listener to the sound, in the listener's own space. Zero: it comes from everywhere.
    void Place(unsigned voice, float loudness, Vec3 direction);
    void Hold(unsigned voice, bool held);
    void Stop(unsigned voice);
    /// Frees the card's copy of a clip's samples, because the clip changes or is deleted.
    void Forget(ObjectId clip);
    /// Frees the samples of all other clips.
    void ForgetAllBut(const std::vector<ObjectId>& clips);

private:
    AudioDevice() = default;
    void* device = nullptr;
    void* context = nullptr;
    std::map<std::pair<uint32_t, uint32_t>, unsigned> buffers;  // the key is the clip's id
};

}  // namespace engine
