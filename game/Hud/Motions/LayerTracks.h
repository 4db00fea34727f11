#pragma once
#include <map>
#include <memory>

#include "engine/Prelude.h"
#include "engine/animation/PoseMix.h"

/// Clips that lie over each other on one figure, each on a track of its own:
/// the higher the number, the later it is laid.
class LayerTracks {
public:
    /// A clip on its track.
    struct Playback {
        Ref<AnimationClip> clip;
        bool loop = false;
        float weight = 1, timeScale = 1;
        Event<> Complete;  // at the end of every pass

    private:
        friend class LayerTracks;
        float time = 0, fade = 0, faded = 0;  // seconds
        bool isOver = false, isFading = false;
    };
    using Track = std::shared_ptr<Playback>;

    void Bind(Entity& root) { mix.Bind(root); }
    /// None without a figure, or when there is no such clip.
    Track SetAnimation(int index, const std::string& clip, bool loop);
    /// Fades its clip out, or takes it away at once.
    void Clear(int index, float mixDuration);
    void Advance(float seconds);

    float timeScale = 1;

private:
    std::map<int, Track> tracks;
    PoseMix mix;
};
