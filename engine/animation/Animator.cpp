/*
 * Plays clips and state graphs, and moves all active animators once a frame. For each layer,
 * Advance first tries the transitions, then moves the time, collects the clip events passed on the
 * way and lays the poses into the mix. When all layers are done the pose is written, and only then
 * are the events raised, so that callbacks may start other clips. Positions are counted in passes
 * through a clip: 0.5 is its middle, and 2.25 is a quarter into the third pass of a loop.
 * Listeners can change states and layers during the work, which is why much here is looked up
 * again by index.
 */
#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Content.h"
#include "engine/scene/Frame.h"

namespace engine {

REGISTER(Animator)
REGISTER(AnimatorGraph)

STAGE_HOOK(Stage::Animators, Animator::AdvanceAll)

static std::vector<Animator*>& ActiveAnimators() {
    // May contain null entries, left by animators that were disabled; AdvanceAll skips and removes
    // them.
    static std::vector<Animator*> all;
    return all;
}

void AnimatorGraph::Check(ContentCheck& check) const {
    for (const Layer& layer : layers)
        for (const Transition& transition : layer.transitions)
            for (const std::string& name : {transition.from, transition.to}) {
                const auto isMeant = [&](const State& state) { return state.name == name; };
                // An empty name is allowed, because a transition with an empty `from` starts from
                // any state.
                check.That(name.empty() || std::any_of(layer.states.begin(), layer.states.end(), isMeant),
                           "layer '" + layer.name + "' has no state '" + name + "'");
            }
}

// ---- life ----

void Animator::OnCreated() { EnsureReady(); }
// When this happens during AdvanceAll, the new entry lies beyond the count taken there, so the
// animator first moves in the next frame.
void Animator::OnEnabled() { ActiveAnimators().push_back(this); }
void Animator::OnDisabled() {
    for (Animator*& entry : ActiveAnimators())
        if (entry == this) entry = nullptr;  // the gap is removed after the loop over the list
}

void Animator::EnsureReady() {
    // Other methods call this too, so that an animator can be used before OnCreated has run.
    if (isReady) return;
    isReady = true;
    mix.Bind(GetEntity());
    writePose = Callback<>(this, &Animator::WritePose);
    if (graph) {
        // Keeps the order of the graph's parameters; the same index is used for both lists from
        // here on.
        for (const AnimatorGraph::Parameter& parameter : graph->parameters) parameters.push_back(parameter.value);
        for (const AnimatorGraph::Layer& layer : graph->layers) {
            LayerRun& run = layers.emplace_back();
            run.weight = layer.weight;
            // The first state of a layer is the one it starts in. The pointer leads into the
            // graph, so the graph's states must stay where they are while it plays.
            if (!layer.states.empty()) run.now.state = &layer.states.front();
            for (const AnimatorGraph::State& state : layer.states)
                if (!state.slot.empty()) slots.reserve(slots.capacity() + 1);
        }
    }
    due.reserve(4);  // clip events of one frame; there are hardly ever more
    // Without a graph there is still one layer, which `clip` can play on.
    if (layers.empty()) layers.emplace_back();
    // The single clip is used only when the graph gives the first layer no state.
    if (clip && !layers[0].now.state) layers[0].now.loose = clip;
}

// ---- parameters, slots, layers ----

void Animator::SetFloat(std::string_view name, float value) {
    // The parameters get their places there; before that, the index below would lie outside the
    // list. An unknown name is ignored.
    EnsureReady();
    for (size_t i = 0; graph && i < graph->parameters.size(); ++i)
        if (graph->parameters[i].name == name) parameters[i] = value;
}

float Animator::GetFloat(std::string_view name) const {
    // Goes by the animator's own list, so before EnsureReady the answer is 0, as for an unknown
    // name.
    for (size_t i = 0; graph && i < parameters.size(); ++i)
        if (graph->parameters[i].name == name) return parameters[i];
    return 0;
}

void Animator::SetSlot(std::string_view slot, Ref<AnimationClip> newClip) {
    // MixtureOf looks the slot up each time, so a state that is playing changes its clip at once.
    for (auto& [name, present] : slots)
        if (name == slot) {
            present = newClip;
            return;
        }
    slots.emplace_back(slot, newClip);
}

int Animator::FindLayer(std::string_view name) const {
    for (size_t i = 0; graph && i < graph->layers.size(); ++i)
        if (graph->layers[i].name == name) return int(i);
    return -1;
}
float Animator::LayerWeight(int layer) const {
    // A negative layer becomes a huge number when cast, so this one comparison also rejects the -1
    // of FindLayer.
    return size_t(layer) < layers.size() ? layers[size_t(layer)].weight : 0;
}
void Animator::SetLayerWeight(int layer, float weight) {
    EnsureReady();
    if (size_t(layer) < layers.size()) layers[size_t(layer)].weight = Clamp01(weight);
}

// ---- states ----

Animator::Mixture Animator::MixtureOf(const Playing& playing) const {
    // Clips played without a state, and clips held for fading out, come first. Then a filled slot
    // goes before the state's own clip, and that is used when there is no list to blend.
    if (!playing.state || playing.keepsClip) return {playing.loose, playing.loose};
    const AnimatorGraph::State& state = *playing.state;
    if (!state.slot.empty())
        for (const auto& [name, replacement] : slots)
            if (name == state.slot) return {replacement, replacement};
    if (state.clips.empty()) return {state.clip, state.clip};
    const float value = GetFloat(state.blend);
    Mixture mixture{state.clips.front().clip, state.clips.front().clip};
    for (size_t i = 1; i < state.clips.size(); ++i) {
        const AnimatorGraph::BlendClip &from = state.clips[i - 1], &to = state.clips[i];
        if (value <= from.at) break;
        // The clips must be in rising order of `at`. With clips at 0, 2 and 6, a value of 3 mixes
        // the second and third with a share of 0.25. Below the first or above the last, that one
        // plays alone. The small minimum guards against two equal places.
        mixture = {from.clip, to.clip, Clamp01((value - from.at) / std::max(to.at - from.at, 1e-6f))};
    }
    return mixture;
}

float Animator::SpeedOf(const Playing& playing) const {
    if (!playing.state) return playing.looseSpeed * speed;
    const std::string& parameter = playing.state->speedParameter;
    // The factors multiply: 2 for the state, 0.5 for the animator and 1.5 from the parameter give
    // 1.5. A parameter name that is not in the graph gives 0, and the state stands still.
    return playing.state->speed * speed * (parameter.empty() ? 1 : GetFloat(parameter));
}

std::string_view Animator::NameOf(const Playing& playing) const {
    return playing.state   ? std::string_view(playing.state->name)
           : playing.loose ? std::string_view(playing.loose->name)
                           : std::string_view();
}

AnimatorStateInfo Animator::InfoOf(const Playing& playing, int layer) const {
    const Mixture mixture = MixtureOf(playing);
    return {layer, NameOf(playing), playing.position, mixture.Length(), mixture.Main().Get()};
}

AnimatorStateInfo Animator::State(int layer) const {
    return size_t(layer) < layers.size() ? InfoOf(layers[size_t(layer)].now, layer) : AnimatorStateInfo{layer};
}
bool Animator::IsIn(std::string_view state, int layer) const { return State(layer).name == state; }
bool Animator::IsInTransition(int layer) const {
    return size_t(layer) < layers.size() && layers[size_t(layer)].IsFading();
}
bool Animator::IsAtEnd(int layer) const {
    const AnimatorStateInfo info = State(layer);
    if (!info.clip) return true;
    // A loop never ends. Played backwards, a clip ends at position 0.
    return !info.clip->loop && (SpeedOf(layers[size_t(layer)].now) >= 0 ? info.position >= 1 : info.position <= 0);
}

void Animator::Switch(int layer, Playing next, float fade) {
    LayerRun& run = layers[size_t(layer)];
    const Playing old = run.now;
    run.before = old;
    // Holds on to the clip that was in the slot, so that filling the slot for the next state does
    // not change the pose that is fading out.
    if (old.state && !old.state->slot.empty()) run.before.loose = MixtureOf(old).Main(), run.before.keepsClip = true;
    if (run.seenWeight <= 0) run.before = Playing();  // what nobody saw does not fade out
    run.now = next;
    run.fadeLength = fade;
    run.fadeTime = 0;
    // Counts the switches of this layer, to notice below whether a listener made another one.
    const int own = ++run.switches;
    // The new state is already in place, so a listener that asks sees it. Listeners may also add
    // layers through PlayClip, so `run` must not be used after this call.
    onStateExit(InfoOf(old, layer));
    // A listener of onStateExit may have started another state. That one has been reported already.
    if (layers[size_t(layer)].switches == own) onStateEnter(InfoOf(layers[size_t(layer)].now, layer));
}

const AnimatorGraph::State* Animator::FindState(std::string_view name, int layer) const {
    if (!graph || size_t(layer) >= graph->layers.size()) return nullptr;
    for (const AnimatorGraph::State& known : graph->layers[size_t(layer)].states)
        if (known.name == name) return &known;
    return nullptr;
}

bool Animator::Play(std::string_view state, int layer, float position, float fade) {
    EnsureReady();
    Playing next;
    next.state = FindState(state, layer);
    next.position = position;
    // An unknown state changes nothing; what is playing goes on, and the caller gets false.
    if (next.state) Switch(layer, next, fade);
    return next.state != nullptr;
}

void Animator::PlayClip(Ref<AnimationClip> newClip, float fade, int layer, float playSpeed) {
    EnsureReady();
    while (size_t(layer) >= layers.size()) layers.emplace_back();
    Playing next;
    next.loose = newClip;
    next.looseSpeed = playSpeed;
    // Played backwards, it starts at its end. Both speeds count, so two negative ones play
    // forwards.
    if (playSpeed * speed < 0) next.position = 1;
    Switch(layer, next, fade);
}

bool Animator::Holds(const AnimatorGraph::Condition& condition) const {
    // A parameter that is not in the graph is compared as 0.
    const float value = GetFloat(condition.parameter);
    switch (condition.test) {
        case AnimatorTest::Is: return value == condition.value;
        case AnimatorTest::Not: return value != condition.value;
        case AnimatorTest::Above: return value > condition.value;
        case AnimatorTest::Below: return value < condition.value;
    }
    return false;
}

void Animator::EndTriggers(const AnimatorGraph::Transition& transition) {
    // Sets the triggers that the transition asked for back to 0, so that each pull leads to one
    // transition only.
    for (const AnimatorGraph::Condition& condition : transition.when)
        for (size_t i = 0; i < graph->parameters.size(); ++i)
            if (graph->parameters[i].name == condition.parameter &&
                graph->parameters[i].kind == AnimatorParameterKind::Trigger)
                parameters[i] = 0;
}

bool Animator::TryTransitions(int layer) {
    const Playing& now = layers[size_t(layer)].now;
    // The first transition that fits wins, so their order in the graph matters. A layer makes at
    // most one in a frame.
    for (const AnimatorGraph::Transition& transition : graph->layers[size_t(layer)].transitions) {
        const std::string_view here = NameOf(now);
        // An empty `from` fits every state except the target itself, which would otherwise start
        // anew each frame while the conditions hold.
        if (transition.from.empty() ? transition.to == here : transition.from != here) continue;
        // A state without a clip is over at once, so that code that waits for its end goes on.
        const float passed = SpeedOf(now) < 0 ? 1 - now.position : now.position;
        // A negative `after` means no waiting. In a loop the position runs on, so 2.5 waits for
        // two and a half passes. Backwards the way is counted from the end: position 0.1 has
        // passed 0.9.
        if (transition.after >= 0 && MixtureOf(now).Main() && passed < transition.after) continue;
        const auto holds = [&](const auto& condition) { return Holds(condition); };
        if (!std::all_of(transition.when.begin(), transition.when.end(), holds)) continue;
        // Before the switch, so that a trigger pulled again by one of its listeners is kept for
        // the next frame.
        EndTriggers(transition);
        Playing next;
        next.state = FindState(transition.to, layer);
        if (!next.state) return false;
        if (SpeedOf(next) < 0) next.position = 1;  // with a negative speed it starts from the clip's end
        Switch(layer, next, transition.fade);
        return true;
    }
    return false;
}

// ---- a frame ----

void Animator::CollectEvents(const Ref<AnimationClip>& source, float from, float to, bool fromStart) {
    // When the position has not moved, there is nothing to report, except for the event at the
    // very start of a fresh clip.
    if (!source || source->events.empty() || (from == to && !fromStart)) return;
    // A long frame may contain several passes through the clip. Each is handled in turn, so that no event is skipped.
    const bool forward = to >= from;
    // From here `begin` is the smaller position, whatever the direction.
    const float begin = forward ? from : to, end = forward ? to : from;
    const size_t first = due.size();
    // A whole position is both the end of one pass and the start of the next. Forwards it counts as the start,
    // backwards as the end.
    const auto passAt = [&](float position) {
        return !source->loop ? 0 : forward ? int(std::floor(position)) : int(std::ceil(position)) - 1;
    };
    // For a step from 0.9 to 2.3 in a loop, these are the passes 0 to 2.
    const int firstPass = passAt(begin), lastPass = passAt(end);
    for (int pass = firstPass; pass <= lastPass; ++pass)
        for (size_t i = 0; i < source->events.size(); ++i) {
            // An event at 0.5 seconds of a 2 second clip lies at 0.25, 1.25, 2.25 and so on. A
            // step from 0.9 to 2.3 finds the last two.
            const float at = float(pass) + source->events[i].time / source->length;
            // The position where the step began is left out, because the step before has already
            // reported it, and the one where it ends is included. Only a fresh clip includes both.
            const bool isDue = forward ? (at > begin || (fromStart && at >= begin)) && at <= end
                                       : at >= begin && (at < end || (fromStart && at <= end));
            if (isDue) due.push_back({source, i});
        }
    // Backwards, the later events are met first. Only the entries of this call are turned round,
    // since `due` may already hold those of other layers.
    if (!forward) std::reverse(due.begin() + long(first), due.end());
}

float Animator::Step(Playing& playing, const Mixture& mixture, float seconds, bool collectEvents) {
    const Ref<AnimationClip>& main = mixture.Main();
    const float from = playing.position;
    // Seconds become passes: 0.1 seconds at speed 2 in a 4 second clip are 0.05.
    playing.position += seconds * SpeedOf(playing) / mixture.Length();
    // A clip that does not loop stays at its end. The next steps then start and end at the same
    // position and report no event twice.
    if (main && !main->loop) playing.position = Clamp01(playing.position);
    if (collectEvents) CollectEvents(main, from, playing.position, playing.fresh);
    playing.fresh = false;
    return from;
}

void Animator::LayPose(const Playing& playing, const Mixture& mixture, float weight, bool whole) {
    const auto lay = [&](const Ref<AnimationClip>& one, float share) {
        if (!one) return;
        // In a loop only the part after the whole passes counts, also below zero: -0.25 becomes
        // 0.75. Otherwise position 1 must show the last pose, not the first.
        const float pass = one->loop ? playing.position - std::floor(playing.position) : Clamp01(playing.position);
        mix.Add(*one, pass * one->length, share, whole);
    };
    lay(mixture.low, weight);
    // The second clip is laid over the first by its share of the blend.
    if (mixture.share > 0) lay(mixture.high, weight * mixture.share);
}

void Animator::MoveRoot(const Playing& playing, const Ref<AnimationClip>& main, float from) {
    // This only reports the movement to the listeners; it does not move the entity itself.
    if (!onRootMotion.HasListeners()) return;
    const Entity& body = GetEntity();
    RootMotion motion;
    if (main && main->HasRoot()) {
        const auto way = [&](float position) {
            const float passes = main->loop ? std::floor(position) : 0;
            // The whole way since position 0: full passes times the way of one, plus the way
            // within the current pass. With 2 metres a pass, a step from 0.9 to 1.1 thus goes on
            // forwards instead of jumping back to the clip's start.
            return main->RootAt(main->length) * passes + main->RootAt((position - passes) * main->length);
        };
        motion.delta = body.Rotation() * ((way(playing.position) - way(from)) * bodyScale);
        // The step counts in seconds of the clip: at 90 degrees a second, 0.1 of a 2 second clip
        // turns by 18 degrees.
        motion.turn = main->turnRate * (playing.position - from) * main->length;
    }
    motion.position = body.Position() + motion.delta;
    motion.rotation = body.Rotation() * FromAxis(UP, motion.turn);
    onRootMotion(motion);
}

void Animator::Advance(float seconds) {
    EnsureReady();
    mix.Begin();
    for (int i = 0; i < int(layers.size()); ++i) {
        // Before the time moves, so that a new state takes its first step in this frame. It may
        // also add layers, so `run` is fetched only afterwards.
        if (graph && size_t(i) < graph->layers.size()) TryTransitions(i);
        LayerRun& run = layers[size_t(i)];
        const Mixture now = MixtureOf(run.now), before = run.IsFading() ? MixtureOf(run.before) : Mixture();
        // Only the current state reports events; the one that fades out moves on silently.
        const float from = Step(run.now, now, seconds, true);
        float fade = 1;
        if (run.IsFading()) {
            Step(run.before, before, seconds, false);
            run.fadeTime += seconds;
            fade = Clamp01(run.fadeTime / run.fadeLength);
        }
        // Switch reads this to tell whether the layer was visible when its state changed.
        run.seenWeight = run.weight;
        const bool whole = i == 0;
        // With weight 0.8 and a fade of 0.25, the new state should get 0.2 and the old one 0.6.
        // The old one is laid with 0.6 / 0.8 = 0.75, and the new one on top leaves 0.8 of that,
        // which is 0.6.
        const float next = run.weight * fade, last = run.weight * (1 - fade);
        if (whole) {
            // On the first layer the old pose is laid in full and the new one covers it step by
            // step.
            if (fade < 1) LayPose(run.before, before, 1, true);
            LayPose(run.now, now, fade, true);
        } else {
            // Layers are mixed one after the other. This weight gives the old and the new state their right shares in
            // the end, also for parts that only one of them moves.
            if (last > 0 && next < 1) LayPose(run.before, before, last / (1 - next), false);
            LayPose(run.now, now, next, false);
        }
        // Only the first layer moves the body, and during a fade only its new state does.
        if (i == 0) MoveRoot(run.now, now.Main(), from);
        // The layer is looked up again, because the listeners of the root motion may have added
        // layers.
        if (onStateRun.HasListeners()) onStateRun(InfoOf(layers[size_t(i)].now, i));
    }
    mix.End(writePose);
    FireEvents();
}

void Animator::FireEvents() {
    // By index and with a fixed count, because a callback may play another clip. The first events of that one are
    // raised in the next frame.
    const size_t count = due.size();
    for (size_t i = 0; i < count; ++i) {
        // The entry's clip may be gone by now, because an earlier callback can change what is
        // loaded.
        if (!due[i].clip) continue;
        const AnimationEventKey& event = due[i].clip->events[due[i].event];
        const std::vector<Component*>& beside = GetEntity().Components();
        // By index with the size read each time, since a called method may add components.
        for (size_t k = 0; k < beside.size(); ++k) {
            const ClassInfo* info = beside[k]->Class();
            const Method* method = info ? info->FindMethod(event.method) : nullptr;
            if (!method) continue;
            try {
                method->call(beside[k], MethodArg(event.name));
            } catch (...) {
                // A failing component is logged, and the others still get the event.
                LogCurrentException(beside[k], "clip event");
            }
        }
        onClipEvent.RaiseGuarded(event.name);
    }
    // Only the handled entries go; any that were added meanwhile wait for the next call.
    due.erase(due.begin(), due.begin() + long(count));
}

void Animator::AdvanceAll() {
    std::vector<Animator*>& all = ActiveAnimators();
    const size_t count = all.size();
    // By index, because enabling an animator in a callback can move the list in memory.
    for (size_t i = 0; i < count; ++i) {
        if (!all[i]) continue;
        Animator& animator = *all[i];
        try {
            animator.Advance(animator.unscaledTime ? Time::RealDelta() : Time::Delta());
        } catch (...) {
            // An exception ends only this animator's frame; the others still move.
            LogCurrentException(&animator, "animator");
        }
    }
    // Nothing walks through the list any more, so the gaps can be closed.
    std::erase(all, nullptr);
}

}  // namespace engine
