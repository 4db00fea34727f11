#include "game/Hud/Motions/LayerTracks.h"

#include <algorithm>

#include "engine/render/ModelRenderer.h"

LayerTracks::Track LayerTracks::SetAnimation(int index, const std::string& clip, bool loop) {
    const Ref<AnimationClip> found = mix.Model() ? dynamic_cast<AnimationClip*>(Assets::Find(clip).Get()) : nullptr;
    if (!found) return nullptr;
    const Track track = std::make_shared<Playback>();
    track->clip = found;
    track->loop = loop;
    tracks[index] = track;
    return track;
}

void LayerTracks::Clear(int index, float mixDuration) {
    const auto found = tracks.find(index);
    if (found == tracks.end()) return;
    if (mixDuration <= 0) {
        tracks.erase(found);
        return;
    }
    found->second->isFading = true;
    found->second->fade = mixDuration;
}

void LayerTracks::Advance(float seconds) {
    for (const auto& [index, track] : std::map(tracks)) {  // listeners may change them
        Playback& playing = *track;
        playing.time += seconds * timeScale * playing.timeScale;
        const float length = std::max(playing.clip->length, 1e-3f);
        while (playing.time >= length && !playing.isOver) {
            playing.isOver = !playing.loop;
            playing.time = playing.loop ? playing.time - length : length;
            playing.Complete.Raise();
        }
        if (playing.isFading && (playing.faded += seconds) >= playing.fade)
            if (const auto found = tracks.find(index); found != tracks.end() && found->second == track)
                tracks.erase(found);
    }
    if (!mix.Model()) return;
    mix.Begin();
    for (const auto& [index, track] : tracks) {
        const float left = track->isFading ? 1 - Clamp01(track->faded / track->fade) : 1;
        mix.Add(*track->clip, std::min(track->time, track->clip->length), track->weight * left, index == 0);
    }
    mix.End(nullptr);
}
