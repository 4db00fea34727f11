#pragma once
// Plays the states of an AnimatorGraph on a model. Also without a graph: PlayClip plays any clip.

#include <array>
#include <string>
#include <vector>

#include "engine/animation/AnimatorGraph.h"
#include "engine/animation/PoseMix.h"

namespace engine {

struct AnimatorStateInfo {
    int layer = 0;
    std::string_view name;
    float position = 0;                   // 1 = once through; goes on counting in loops
    float length = 1;                     // seconds of one pass
    const AnimationClip* clip = nullptr;  // none when nothing is in the slot
};

/// Where the whole body would be after this frame; only the game moves the entity.
struct RootMotion {
    Vec3 position{0};
    Quat rotation = NO_TURN;
    Vec3 delta{0};   // in the world
    float turn = 0;  // degrees to the right
};

class Animator final : public Component {
public:
    // ---- states ----
    /// From `position` on, also when it runs already. False when there is no such state.
    bool Play(std::string_view state, int layer = 0, float position = 0, float fade = 0);
    /// Plays any clip, as a state that is named like the clip. Null empties the layer.
    void PlayClip(Ref<AnimationClip> clip, float fade = 0.18f, int layer = 0, float playSpeed = 1);
    bool IsIn(std::string_view state, int layer = 0) const;
    bool IsInTransition(int layer = 0) const;
    /// What the running state does; during a transition, the new state.
    AnimatorStateInfo State(int layer = 0) const;
    /// A clip that does not loop has come to its end, or there is none.
    bool IsAtEnd(int layer = 0) const;

    // ---- parameters ----
    void SetFloat(std::string_view name, float value);
    void SetInt(std::string_view name, int value) { SetFloat(name, float(value)); }
    void SetBool(std::string_view name, bool value) { SetFloat(name, value ? 1.0f : 0.0f); }
    void SetTrigger(std::string_view name) { SetFloat(name, 1); }
    float GetFloat(std::string_view name) const;

    // ---- clips and layers ----
    /// Replaces the clip of every state with that slot; null empties it.
    void SetSlot(std::string_view slot, Ref<AnimationClip> clip);
    int FindLayer(std::string_view name) const;
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight);

    // ---- what it tells ----
    Event<const AnimatorStateInfo&> onStateEnter, onStateRun, onStateExit;
    /// Every clip event by name; components beside the animator are called first.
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
    /// One frame; the frame's animator stage calls it.
    void Advance(float seconds);
    static void AdvanceAll();

private:
    struct Playing {
        const AnimatorGraph::State* state = nullptr;
        Ref<AnimationClip> loose;  // the clip of PlayClip(), which belongs to no state of the graph
        float looseSpeed = 1;
        float position = 0;
        bool fresh = true;  // events at its very start have not been raised yet
    };
    struct LayerRun {
        float weight = 1;
        Playing now, before;  // `before` fades out
        float fadeLength = 0, fadeTime = 0;
        int switches = 0;  // how often another state has begun
        bool IsFading() const { return fadeTime < fadeLength; }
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
    float Step(Playing& playing, float seconds, bool collectEvents);
    Ref<AnimationClip> MainClip(const Playing& playing) const;
    float LengthOf(const Playing& playing) const;
    float SpeedOf(const Playing& playing) const;
    void CollectEvents(const Ref<AnimationClip>& source, float from, float to, bool fromStart);
    void FireEvents();
    void LayPose(const Playing& playing, float weight, bool whole);
    void BlendClips(const AnimatorGraph::State& state, Ref<AnimationClip>& low, Ref<AnimationClip>& high,
                    float& share) const;
    void MoveRoot(const Playing& playing, float from);
    std::string_view NameOf(const Playing& playing) const;
    void WritePose() { mix.Write(); }

    std::vector<LayerRun> layers;
    std::vector<float> parameters;  // in the graph's order
    std::vector<std::pair<std::string, Ref<AnimationClip>>> slots;
    std::vector<DueEvent> due;
    PoseMix mix;
    Callback<> writePose;  // made once, because it is passed on in every frame
    bool isReady = false;
};

}  // namespace engine
