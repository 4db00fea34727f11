#pragma once

#include "game/Hud/Motions/LayerTracks.h"

/// Clips that are played one after another: some at the start, some over and over, some at the end.
class SkeletalAnimationSettings final : public Asset {
public:
    std::vector<std::string> clips;
    bool loop = false;
    float speed = 1;
    int loopFrom = -1, loopTo = -1;  // the clips that repeat; -1: all but the first and the last
    FIELDS(clips, loop, speed, loopFrom, loopTo)
    void Check(ContentCheck& check) const override;
};

/// A sequence that runs. Whoever started it may end its loop or begin it anew.
class SkeletalAnimation {
public:
    /// Ends the loop and goes on to the last clips.
    void Exit() { exitAction(); }
    void Restart() { restartAction(); }
    bool outdated() const { return isOutdated; }
    Event<> onFinish;
    Ref<SkeletalAnimationSettings> settings;

private:
    friend class SkeletalLayerAnimator;
    Event<> exitAction, restartAction;
    LayerTracks::Track track;
    int phase = 0, current = 0, last = 0;
    bool isOutdated = false;  // over, or replaced
};

/// Plays clips on a figure: a base, layers over it that are switched on and off, or a sequence in place of the base.
class SkeletalLayerAnimator final : public Component {
public:
    /// A clip that can be switched.
    struct Animation {
        void Init(LayerTracks& newTracks, int index, bool isLooping);
        bool isOn() const { return on; }
        void SetOn(bool value);
        std::string name;
        float speed = 1;
        bool loop = false;
        int TrackIndex = 0;
        LayerTracks::Track track;

    private:
        LayerTracks* tracks = nullptr;
        bool on = false;
    };
    using Layer = std::shared_ptr<Animation>;
    using Handle = std::shared_ptr<SkeletalAnimation>;

    /// Plays a clip over the others. One that does not loop is removed at its end.
    Layer AddLayer(const std::string& animation, bool loop, Callback<> onFinish = {});
    /// Plays a clip as the base. False while a sequence runs.
    bool Play(const std::string& animation, bool loop, Callback<> onFinish = {}, float speed = 1);
    /// Plays a sequence in place of the base, and replaces one that runs already. Null without a figure.
    Handle Play(Ref<SkeletalAnimationSettings> settings, Callback<> onFinish = {});
    /// Phase 0: start, 1: loop, 2: end. Answers the first clip.
    static int DefineRange(const SkeletalAnimationSettings& settings, int phase, int& start, int& end);
    /// A hidden part of the figure: a cup in its paw.
    void AttachmentState(const std::string& slotName, const std::string& attachmentName, bool flag);
    /// Ends the sequence at once.
    void Unfreeze();

    bool busy = false;
    Ref<SkeletalAnimationSettings> currSettings;
    Event<Handle> onPlayAnimation;

    void OnCreated() override;
    void OnFrame() override { tracks.Advance(Time::Delta()); }

    Ref<Entity> figure;  // with the model; itself when empty
    FIELDS(figure)

private:
    void StartPhase(const Handle& handle, int phase);
    void StartClip(const Handle& handle);
    void ClipFinished(const Handle& handle);
    void Finish(const Handle& handle);

    LayerTracks tracks;
    std::vector<Layer> animationsLayers;  // the base first
    Handle nowPlaying;
};

/// A layer that the interface can switch.
class AnimationLayer final : public Component {
public:
    bool isOn() const { return layer && layer->isOn(); }
    void SetOn(bool value) {
        if (layer) layer->SetOn(value);
    }
    METHODS(SetOn)
    void OnStart() override;
    std::string animation;
    FIELDS(animation)

private:
    SkeletalLayerAnimator::Layer layer;
};

/// Plays one clip whenever it is switched on.
class SkeletalAnimationUI final : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override { tracks.Advance(Time::RealDelta()); }
    Ref<Entity> figure;  // itself when empty
    std::string animationName;
    bool loop = false;
    FIELDS(figure, animationName, loop)

private:
    LayerTracks tracks;
};
