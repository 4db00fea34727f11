#pragma once
// Everything that can be heard: what plays, where, and how loud.

#include <functional>
#include <memory>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Math.h"
#include "engine/core/Recycled.h"

namespace engine {

class Entity;

/// How a positional sound gets quieter with distance.
enum class Rolloff {
    Logarithmic,  // beyond the minimum distance, twice the distance gives half the volume
    Linear,       // from the minimum down to silence at the maximum
    Custom,       // follows rolloffCurve, which gets distance / maximum
};

/// One sound that plays or has played. Its end depends only on the game's real clock, so it is the same with and
/// without a sound card.
class Playback final : public Object, public Recycled {
public:
    enum class Kind { Music, Sound, Ui };

    int Number() const { return number; }
    bool IsPlaying() const { return state == State::Playing; }
    const AudioClip* Clip() const { return clip.Get(); }
    float Position() const { return position; }  // seconds

    void Play();  // from the beginning, or on after a pause
    void Pause();
    void Stop();  // fades out first if a fade-out time is set. Afterwards Find() returns null for its number

    /// A higher volume is reached over the fade-in time, a lower one over the fade-out time.
    void SetVolume(float volume);
    float Volume() const { return volume; }
    void SetFadeTimes(float inSeconds, float outSeconds) { fadeIn = inSeconds, fadeOut = outSeconds; }

    Rolloff rolloff = Rolloff::Logarithmic;
    std::function<float(float)> rolloffCurve;  // for Custom
    float minDistance = 1;
    float maxDistance = 30;

private:
    friend struct Audio;
    friend struct AudioMixer;
    enum class State { Playing, Paused, Ended };

    Kind kind = Kind::Sound;
    int number = 0;
    State state = State::Playing;
    Ref<AudioClip> clip;
    Ref<Entity> source;
    bool positional = false, loops = false, survivesScenes = false, stopping = false;
    Vec3 place{0};  // the last known position of the source
    float position = 0;
    float volume = 1, heard = 1;  // the volume that was set, and the present one during a fade
    float fadeIn = 0, fadeOut = 0;
    unsigned voice = 0;  // on the sound card; 0: none
};

struct Audio {
    /// Without a sound card, or when headless, sounds are silent but still end on time.
    static void Start(bool headless);
    static void Stop();
    /// Whether there is a sound card that plays.
    static bool IsHeard();

    /// Returns the number of the new sound, or -1 without a clip.
    static int PlayMusic(Ref<AudioClip> clip, float volume = 1, bool loop = true, bool survivesScenes = false);
    /// The sound comes from the entity and follows it. Without an entity it is heard alike everywhere. Returns its
    /// number, or -1 without a clip.
    static int Play(Ref<AudioClip> clip, float volume = 1, bool loop = false, Ref<Entity> source = nullptr);
    static int PlayUi(Ref<AudioClip> clip, float volume = 1);
    /// The sound of that number; null when it has ended.
    static Playback* Find(int number);
    static void StopAll(bool alsoSurvivors = true);

    // Volumes from 0 to 1. The global one is a factor on all others.
    static float GlobalVolume();
    static float MusicVolume();
    static void SetGlobalVolume(float volume);
    static void SetMusicVolume(float volume);
    static void SetSoundVolume(float volume);
    static void SetUiVolume(float volume);

    /// Holds all sounds where they are, as also happens while the game is paused.
    static void SetPaused(bool paused);
    static bool IsPaused();

    /// Sets from where the player hears. The camera calls it in each frame.
    static void SetListener(Vec3 position, Quat rotation);
    /// Moves all sounds on. The frame loop calls it.
    static void Advance(float realSeconds);
    static std::vector<Playback*> Playing();
    /// To be called when the clip's samples change or are deleted. Sounds that play the clip go on with the new ones.
    static void Forget(const AudioClip& clip);
};

}  // namespace engine
