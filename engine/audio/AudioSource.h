#pragma once
// For things that make a sound, such as a brook or a radio.

#include "engine/audio/Audio.h"
#include "engine/scene/Entity.h"

namespace engine {

class AudioSource final : public Component {
public:
    /// From the beginning.
    void Play();
    void Stop();
    void Pause();
    void Resume();
    bool IsPlaying() const;
    void SetVolume(float volume);

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

    // Set in the scene.
    Ref<AudioClip> clip;
    float volume = 1;
    bool loops = false;
    bool playsAtOnce = true;   // plays as soon as it is switched on
    bool isPositional = true;  // otherwise heard alike everywhere
    float minDistance = 1, maxDistance = 30;
    FIELDS(clip, volume, loops, playsAtOnce, isPositional, minDistance, maxDistance)
    METHODS(Play, Stop, Pause, Resume, SetVolume)

private:
    int number = -1;
};

}  // namespace engine
