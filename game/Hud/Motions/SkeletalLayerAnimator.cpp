#include "game/Hud/Motions/SkeletalLayerAnimator.h"

#include <algorithm>

#include "engine/render/ModelRenderer.h"

REGISTER(SkeletalAnimationSettings)
REGISTER(SkeletalLayerAnimator)
REGISTER(AnimationLayer)
REGISTER(SkeletalAnimationUI)

void SkeletalAnimationSettings::Check(ContentCheck& check) const {
    check.That(std::max(loopFrom, loopTo) < int(clips.size()), "loopFrom and loopTo are places in clips");
}

void SkeletalLayerAnimator::OnCreated() { tracks.Bind(figure ? *figure : GetEntity()); }

// ---- layers ----

void SkeletalLayerAnimator::Animation::Init(LayerTracks& newTracks, int index, bool isLooping) {
    tracks = &newTracks;
    TrackIndex = index;
    loop = isLooping;
    if (std::exchange(on, false)) SetOn(true);
}

void SkeletalLayerAnimator::Animation::SetOn(bool value) {
    if (value == on) return;
    on = value;
    if (!tracks) return;
    if (on) {
        track = tracks->SetAnimation(TrackIndex, name, loop);
        if (track) track->timeScale = speed;
    } else {
        tracks->Clear(TrackIndex, 0);
        track = nullptr;
    }
}

SkeletalLayerAnimator::Layer SkeletalLayerAnimator::AddLayer(const std::string& animation, bool loop,
                                                             Callback<> onFinish) {
    const Layer layer = std::make_shared<Animation>();
    layer->name = animation;
    if (animationsLayers.empty()) animationsLayers.push_back(std::make_shared<Animation>());  // the base's place
    animationsLayers.push_back(layer);
    layer->Init(tracks, int(animationsLayers.size()), loop);
    layer->SetOn(true);
    if (!layer->track) return layer;
    const auto finished = [this, key = layer.get(), loop, onFinish] {
        onFinish();
        if (loop) return;
        const Layer* const found = FindFirst(animationsLayers, [key](const Layer& one) { return one.get() == key; });
        if (!found) return;
        tracks.Clear((*found)->TrackIndex, 0);
        std::erase_if(animationsLayers, [key](const Layer& one) { return one.get() == key; });
    };
    layer->track->Complete.Add({this, finished});
    return layer;
}

bool SkeletalLayerAnimator::Play(const std::string& animation, bool loop, Callback<> onFinish, float speed) {
    if (busy) return false;
    const Layer base = std::make_shared<Animation>();
    base->name = animation;
    base->speed = speed;
    if (animationsLayers.empty()) animationsLayers.emplace_back();
    animationsLayers.front() = base;
    base->Init(tracks, 0, loop);
    base->SetOn(true);
    const auto finished = [this, loop, onFinish] {
        if (!loop) tracks.Clear(0, 0.2f);
        onFinish();  // the callback may play the next clip
    };
    if (base->track) base->track->Complete.Add({this, finished});
    return true;
}

// ---- sequences ----

int SkeletalLayerAnimator::DefineRange(const SkeletalAnimationSettings& settings, int phase, int& start, int& end) {
    const int count = int(settings.clips.size()), from = settings.loopFrom, to = settings.loopTo;
    if (phase < 0 || phase > 2) return 0;
    const auto range = [&](int first, int last) {
        start = first;
        end = last;
        return first;
    };
    if (!settings.loop) return range(0, count - 1);
    if (from < 0 && to < 0) {
        if (phase == 0 || (phase == 1 && count < 3)) return range(0, 0);
        return phase == 1 ? range(1, count - 2) : range(std::max(1, count - 1), count - 1);
    }
    if (phase == 0) return range(0, from < 0 ? 0 : from - 1);
    if (phase == 1) return range(from >= 0 ? from : count > 1 ? 1 : 0, to >= 0 ? to : count >= 2 ? count - 2 : 0);
    return range(to >= 0 ? to + 1 : count - 1, count - 1);
}

SkeletalLayerAnimator::Handle SkeletalLayerAnimator::Play(Ref<SkeletalAnimationSettings> settings,
                                                          Callback<> onFinish) {
    const Handle handle = std::make_shared<SkeletalAnimation>();
    handle->settings = settings;
    onPlayAnimation(handle);
    if (nowPlaying) nowPlaying->isOutdated = true;
    nowPlaying = handle;
    handle->onFinish.Add(onFinish);
    if (!settings || settings->clips.empty()) {
        busy = false;
        return handle;
    }
    currSettings = settings;
    busy = true;
    const std::weak_ptr<SkeletalAnimation> weak = handle;
    const auto leave = [this, weak] {
        const Handle running = weak.lock();
        if (!running || running->isOutdated) return;
        const int count = int(running->settings->clips.size());
        int first = 0;
        running->phase = 2;
        running->current = DefineRange(*running->settings, 2, first, running->last);
        if (running->current < count)
            StartClip(running);
        else if (count == 1)
            Finish(running);  // else the clip that runs is the last one
    };
    const auto restart = [this, weak] {
        if (const Handle running = weak.lock(); running && !running->isOutdated) StartPhase(running, 0);
    };
    handle->exitAction.Add({this, leave});
    handle->restartAction.Add({this, restart});
    tracks.timeScale = settings->speed;
    handle->Restart();
    if (handle->track) return handle;
    Finish(handle);
    return nullptr;
}

void SkeletalLayerAnimator::StartPhase(const Handle& handle, int phase) {
    int first = 0;
    handle->phase = phase;
    handle->current = DefineRange(*handle->settings, phase, first, handle->last);
    StartClip(handle);
}

void SkeletalLayerAnimator::StartClip(const Handle& handle) {
    handle->track = tracks.SetAnimation(0, handle->settings->clips[size_t(handle->current)], false);
    const std::weak_ptr<SkeletalAnimation> weak = handle;
    const auto finished = [this, weak] {
        if (const Handle running = weak.lock()) ClipFinished(running);
    };
    if (handle->track) handle->track->Complete.Add({this, finished});
}

void SkeletalLayerAnimator::ClipFinished(const Handle& handle) {
    if (handle->isOutdated) return;
    if (++handle->current <= handle->last) return StartClip(handle);
    if (handle->phase == 2 || !handle->settings->loop) return Finish(handle);
    StartPhase(handle, 1);
}

void SkeletalLayerAnimator::Finish(const Handle& handle) {
    busy = false;
    tracks.Clear(0, 0);
    tracks.timeScale = 1;
    handle->isOutdated = true;
    handle->onFinish();
}

void SkeletalLayerAnimator::Unfreeze() {
    if (const Handle running = nowPlaying; running && !running->isOutdated) {
        running->isOutdated = true;
        running->onFinish();
    }
    busy = false;
    tracks.Clear(0, 0);
}

void SkeletalLayerAnimator::AttachmentState(const std::string& slotName, const std::string& attachmentName, bool flag) {
    const Ref<ModelRenderer> model = (figure ? *figure : GetEntity()).GetInChildren<ModelRenderer>();
    if (model && model->FindNode(slotName) >= 0) model->SetNodeShown(attachmentName, flag);
}

// ---- for the interface ----

void AnimationLayer::OnStart() {
    const Ref<SkeletalLayerAnimator> player = Get<SkeletalLayerAnimator>();
    if (!player) return;
    layer = player->AddLayer(animation, true);
    layer->SetOn(false);
}

void SkeletalAnimationUI::OnEnabled() {
    tracks.Bind(figure ? *figure : GetEntity());
    tracks.SetAnimation(0, animationName, loop);
}
