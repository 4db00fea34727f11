#pragma once
// Plays the states of an AnimatorGraph on a model. PlayClip() plays any clip, also without a graph.

#include <array>
#include <string>
#include <vector>

#include "engine/animation/AnimatorGraph.h"
#include "engine/animation/PoseMix.h"

namespace engine {

struct AnimatorStateInfo {
    int layer = 0;
    std::string_view name;
    float position = 0;                   // in lengths of the clip: 1 after the first pass, 2 after the second
    float length = 1;                     // seconds of one pass
    const AnimationClip* clip = nullptr;  // null when the state's slot is empty
};

/// How far the clip moves the whole body in this frame. The animator does not move the entity; game code decides that.
struct RootMotion {
    Vec3 position{0};
    Quat rotation = NO_TURN;
    Vec3 delta{0};   // in the world
    float turn = 0;  // degrees to the right
};

class Animator final : public Component {
public:
    // ---- states ----
    /// Starts the state at `position`, even when it is already running. False when there is no such state.
    bool Play(std::string_view state, int layer = 0, float position = 0, float fade = 0);
    /// Plays any clip, as if it were a state with the clip's name. Null stops the layer.
    void PlayClip(Ref<AnimationClip> clip, float fade = 0.18f, int layer = 0, float playSpeed = 1);
    bool IsIn(std::string_view state, int layer = 0) const;
    bool IsInTransition(int layer = 0) const;
    /// The running state; during a transition, the new one.
    AnimatorStateInfo State(int layer = 0) const;
    /// True when the clip has ended, or there is none. Never true for clips that loop.
    bool IsAtEnd(int layer = 0) const;

    // ---- parameters ----
    void SetFloat(std::string_view name, float value);
    void SetInt(std::string_view name, int value) { SetFloat(name, float(value)); }
    void SetBool(std::string_view name, bool value) { SetFloat(name, value ? 1.0f : 0.0f); }
    void SetTrigger(std::string_view name) { SetFloat(name, 1); }
    float GetFloat(std::string_view name) const;

    // ---- clips and layers ----
    /// Replaces the clip of all states that use the slot. With null they have none.
    void SetSlot(std::string_view slot, Ref<AnimationClip> clip);
    int FindLayer(std::string_view name) const;
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight);

    // ---- events ----
    Event<const AnimatorStateInfo&> onStateEnter, onStateRun, onStateExit;
    /// Raised with the name of each clip event, after the components on the same entity were called.
    Event<const std::string&> onClipEvent;
    /// In every step, also when the clip stays on the spot.
    Event<const RootMotion&> onRootMotion;

    float speed = 1;      // may be negative
    float bodyScale = 1;  // factor on the distance that a clip moves the body
    bool unscaledTime = false;
    Ref<AnimatorGraph> graph;
    Ref<AnimationClip> clip;  // plays at start when there is no graph
    FIELDS(speed, bodyScale, unscaledTime, graph, clip)

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    /// Moves the animation on by one frame. Called by Stage::Animators.
    void Advance(float seconds);
    static void AdvanceAll();

private:
    struct Playing {
        const AnimatorGraph::State* state = nullptr;
        Ref<AnimationClip> loose;  // the clip of PlayClip(), which belongs to no state of the graph
        float looseSpeed = 1;
        bool keepsClip = false;  // it fades out with `loose`, whatever its slot plays next
        float position = 0;
        bool fresh = true;  // the events at position 0 are not raised yet
    };
    struct LayerRun {
        float weight = 1, seenWeight = 1;  // the second as of the last frame
        Playing now, before;               // `before` fades out
        float fadeLength = 0, fadeTime = 0;
        int switches = 0;  // how often another state has begun
        bool IsFading() const { return fadeTime < fadeLength; }
    };
    /// What a state plays just now: one clip, or two of which `high` has the share.
    struct Mixture {
        Ref<AnimationClip> low, high;
        float share = 0;
        const Ref<AnimationClip>& Main() const { return share < 0.5f ? low : high; }
        float Length() const { return low && high ? Blend(low->length, high->length, share) : 1; }
    };
    struct DueEvent {
        Ref<AnimationClip> clip;
        size_t event;
    };

    void EnsureReady();
    const AnimatorGraph::State* FindState(std::string_view name, int layer) const;
    void Switch(int layer, Playing next, float fade);
    bool TryTransitions(int layer);
    bool Holds(const AnimatorGraph::Condition& condition) const;
    void EndTriggers(const AnimatorGraph::Transition& transition);
    AnimatorStateInfo InfoOf(const Playing& playing, int layer) const;
    float Step(Playing& playing, const Mixture& mixture, float seconds, bool collectEvents);
    Mixture MixtureOf(const Playing& playing) const;
    float SpeedOf(const Playing& playing) const;
    void CollectEvents(const Ref<AnimationClip>& source, float from, float to, bool fromStart);
    void FireEvents();
    void LayPose(const Playing& playing, const Mixture& mixture, float weight, bool whole);
    void MoveRoot(const Playing& playing, const Ref<AnimationClip>& main, float from);
    std::string_view NameOf(const Playing& playing) const;
    void WritePose() { mix.Write(); }

    std::vector<LayerRun> layers;
    std::vector<float> parameters;  // in the graph's order
    std::vector<std::pair<std::string, Ref<AnimationClip>>> slots;
    std::vector<DueEvent> due;
    PoseMix mix;
    Callback<> writePose;  // kept, because it is passed on in every frame and making it would allocate
    bool isReady = false;
};

}  // namespace engine
