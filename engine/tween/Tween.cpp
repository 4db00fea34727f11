/*
 * Runs movements as shared states in one list that is stepped once a frame. Launch adds a state,
 * the option methods fill it in, and StepAll hands it the time that has passed, which MoveTo turns
 * into a round and an eased share for `apply`. A sequence is a state with parts: a joined tween is
 * marked as a part, leaves the list at the next step and is then driven by its sequence. Join
 * reads the part's whole length at once, so delay and repeats have to be set before joining.
 */
#include "engine/tween/Tween.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/scene/Frame.h"

namespace engine {

struct Tween::State {
    struct Part {
        float at;
        std::shared_ptr<State> tween;
    };

    Ref<const Object> target;  // not set for a movement without a target
    Callback<float> apply;
    RecycledList<Part> parts;  // only used by a sequence, like the next one
    float lastAppended = 0;    // when the last appended part begins

    float delay = 0, seconds = 0;
    Curve ease;
    int repeats = 1;
    bool isBackAndForth = false, isOnRealTime = false;
    Callback<> atStart, then;

    float time = 0;  // since it was launched, the delay included
    int round = 0;
    // isOver is taken back when a sequence repeats or runs backwards; isStopped is final.
    bool isPart = false, isStarted = false, isOver = false, isStopped = false;

    /// Stops this movement if it moves `object`, and those of its parts that do.
    void StopWhatMoves(Ref<const Object> object, bool atItsEnd) {
        // WasSet() keeps a null `object` from matching movements without a target. Finish has to
        // come before isStopped, because it does nothing once the movement is done.
        if (target.WasSet() && target == object) {
            if (atItsEnd) Finish();
            isStopped = true;
        }
        for (size_t i = 0; i < parts.size(); ++i) parts[i].tween->StopWhatMoves(object, atItsEnd);
    }
    void Finish() {
        if (IsDone()) return;
        // An endless movement has no finite end to move to, so the present round becomes its last:
        // in round 2, counted from 0, repeats becomes 3.
        if (repeats < 0) repeats = round + 1;
        MoveTo(Whole());
    }

    // A target that was set and is gone also counts as done, so no callback runs on a destroyed
    // object.
    bool IsDone() const { return isOver || isStopped || (target.WasSet() && !target); }
    float Whole() const { return repeats < 0 ? HUGE_VALF : delay + seconds * float(repeats); }

    /// Brings the target into its state at the time `now`. At the end of the movement this also calls `then`.
    void MoveTo(float now) {
        if (IsDone()) return;
        time = now;
        if (now < delay) return;
        if (!isStarted) {
            isStarted = true;
            atStart();
        }
        const bool atEnd = now >= Whole();
        const float rounds = seconds > 0 ? (now - delay) / seconds : float(repeats);
        // With 2 rounds of 1 s and no delay, now = 2 gives rounds = 2, but the last round is
        // number 1, with share 1.
        const int current = atEnd ? repeats - 1 : int(rounds);
        // A long frame may pass the end of a round. The parts are first brought to that end, which
        // is time 0 on a way back, so that none is left halfway.
        for (; round < current; ++round) {
            MoveParts(isBackAndForth && round % 2 ? 0 : seconds);
            if (!isBackAndForth) Rewind();
        }
        float share = atEnd ? 1 : rounds - float(current);
        // Odd rounds run backwards. Repeat(4, true) ends in round 3 with share 0, back where it
        // started.
        if (isBackAndForth && current % 2) share = 1 - share;
        const float eased = ease.At(share);
        apply(eased);
        // The ease of a sequence bends the time of its parts: at eased 0.5 of 2 s they stand at 1
        // s.
        MoveParts(eased * seconds);
        if (atEnd) {
            // Set before the call, so that a Finish() from within `then` does not call it again.
            isOver = true;
            then();
        }
    }

private:
    void MoveParts(float now) {
        for (size_t i = 0; i < parts.size(); ++i) {  // a callback may add some
            // Holds the part itself, because `parts` may move in memory when a callback adds to
            // it.
            const std::shared_ptr<State> part = parts[i].tween;
            const float partTime = now - parts[i].at;
            // Parts whose turn has not come are left alone, so they don't read their start value
            // too early. On the way back, one that has started is held at its time 0: with at = 2
            // and now = 1.5, partTime is -0.5 and becomes 0.
            if (partTime >= 0 || (isBackAndForth && part->isStarted)) part->MovePart(std::max(partTime, 0.0f));
        }
    }
    void MovePart(float now) {
        if (isOver && now >= Whole()) return;  // it has ended, and must not call its callback again
        if (now < Whole()) isOver = false;     // the sequence runs backwards
        MoveTo(now);
    }
    // Lets the parts call atStart and `then` again in the next round, nested sequences included.
    // Start values kept inside `apply` stay, so each round begins from the same place, and stopped
    // parts stay stopped.
    void Rewind() {
        for (Part& part : parts) {
            part.tween->isOver = part.tween->isStarted = false;
            part.tween->round = 0;
            part.tween->Rewind();
        }
    }
    friend class Tween;
};

namespace {

/// Moves from the value at the movement's start to `to`.
template <class T, class Get, class Set> auto FromNowTo(Ref<Entity> target, T to, Get get, Set set) {
    // `from` is empty until the first call and is then kept by the lambda, so later rounds don't
    // read a value that has already moved.
    return [target, to, get, set, from = std::optional<T>()](float share) mutable {
        if (!from) from = get(*target);
        set(*target, *from + (to - *from) * share);
    };
}

/// A swing between -1 and 1 that gets smaller until it ends at 0.
float Swing(float share, int swings) { return std::sin(share * float(swings) * 6.2831853f) * (1 - share); }

}  // namespace

std::vector<std::shared_ptr<Tween::State>>& Tween::All() {
    static std::vector<std::shared_ptr<State>> tweens;
    return tweens;
}

// The list shares ownership, so the movement runs on even if the caller drops the handle. A
// negative time becomes 0, which covers the whole way in one step.
Tween Tween::Launch(const Object* target, float seconds, Callback<float> apply) {
    const auto state = std::allocate_shared<State>(RecycledFor<State>());
    state->target = target;
    state->seconds = std::max(seconds, 0.0f);
    state->apply = std::move(apply);
    All().push_back(state);
    return Tween(state);
}

Color Tween::Between(const Color& from, const Color& to, float share) {
    const auto channel = [share](float a, float b) { return a + (b - a) * share; };
    return {channel(from.r, to.r), channel(from.g, to.g), channel(from.b, to.b), channel(from.a, to.a)};
}

Tween Tween::Move(Ref<Entity> target, Vec3 position, float seconds) {
    const auto get = [](Entity& entity) { return entity.Position(); };
    const auto set = [](Entity& entity, Vec3 place) { entity.SetPosition(place); };
    return Share(target.Get(), seconds, FromNowTo(target, position, get, set));
}
Tween Tween::MoveLocal(Ref<Entity> target, Vec3 position, float seconds) {
    const auto get = [](Entity& entity) { return entity.LocalPosition(); };
    const auto set = [](Entity& entity, Vec3 place) { entity.SetLocalPosition(place); };
    return Share(target.Get(), seconds, FromNowTo(target, position, get, set));
}
Tween Tween::Scale(Ref<Entity> target, Vec3 scale, float seconds) {
    const auto get = [](Entity& entity) { return entity.LocalScale(); };
    const auto set = [](Entity& entity, Vec3 size) { entity.SetLocalScale(size); };
    return Share(target.Get(), seconds, FromNowTo(target, scale, get, set));
}
Tween Tween::TurnLocal(Ref<Entity> target, Quat rotation, float seconds) {
    return Share(target.Get(), seconds, [target, rotation, from = std::optional<Quat>()](float share) mutable {
        if (!from) from = target->LocalRotation();
        target->SetLocalRotation(BlendTurnSpherical(*from, rotation, share));
    });
}

Tween Tween::Along(Ref<Entity> target, std::vector<Vec3> path, float seconds) {
    std::vector<float> distances{0};  // from the start to each point
    for (size_t i = 1; i < path.size(); ++i)
        distances.push_back(distances.back() + glm::distance(path[i - 1], path[i]));
    auto follow = [target, path = std::move(path), distances = std::move(distances)](float share) {
        if (path.empty()) return;
        // With legs of 3 m and 1 m, share 0.5 wants 2 m, which lies two thirds along the first
        // leg.
        const float wanted = share * distances.back();
        const size_t next = size_t(std::lower_bound(distances.begin(), distances.end(), wanted) - distances.begin());
        // A share below 0 or above 1 stops at the ends of the path, so an ease that overshoots
        // does not leave it.
        if (next == 0) return target->SetPosition(path.front());
        if (next == path.size()) return target->SetPosition(path.back());
        const float leg = distances[next] - distances[next - 1];
        target->SetPosition(Blend(path[next - 1], path[next], leg > 0 ? (wanted - distances[next - 1]) / leg : 1));
    };
    return Share(target.Get(), seconds, std::move(follow));
}

Tween Tween::PunchScale(Ref<Entity> target, Vec3 by, float seconds, int swings) {
    return Share(target.Get(), seconds, [target, by, swings, rest = std::optional<Vec3>()](float share) mutable {
        if (!rest) rest = target->LocalScale();
        // Swing is 0 at share 1, which brings the scale back to `rest`.
        target->SetLocalScale(*rest + by * Swing(share, swings));
    });
}
Tween Tween::Shake(Ref<Entity> target, float distance, float seconds, int swings) {
    return Share(target.Get(), seconds, [target, distance, swings, rest = std::optional<Vec3>()](float share) mutable {
        if (!rest) rest = target->LocalPosition();
        // The two directions swing at different rates, 10 and 13 times by default, so the shaking
        // does not follow one straight line.
        target->SetLocalPosition(*rest + distance * Vec3(Swing(share, swings), Swing(share, swings + 3), 0));
    });
}

// The options write straight into `state`, so they need a launched tween. Running, Stop and Finish
// also accept an empty handle.
Tween& Tween::With(Curve ease) { return state->ease = std::move(ease), *this; }
Tween& Tween::After(float seconds) { return state->delay = std::max(seconds, 0.0f), *this; }
Tween& Tween::OnRealTime(bool real) { return state->isOnRealTime = real, *this; }
Tween& Tween::Repeat(int times, bool backAndForth) {
    return state->repeats = times, state->isBackAndForth = backAndForth, *this;
}
Tween& Tween::AtStart(Callback<> call) { return state->atStart = std::move(call), *this; }
Tween& Tween::Then(Callback<> call) { return state->then = std::move(call), *this; }

bool Tween::Running() const { return state && !state->IsDone(); }
void Tween::Stop() {
    // Only a flag, so a callback may stop movements while StepAll walks the list; StepAll removes
    // them at its end.
    if (state) state->isStopped = true;
}
void Tween::Finish() {
    if (state) state->Finish();
}

void Tween::StopAllOf(const Object* target) {
    for (const std::shared_ptr<State>& one : All()) one->StopWhatMoves(target, false);
}

void Tween::FinishAllOf(const Object* target) {
    const Ref<const Object> object = target;                    // a callback may destroy the target
    const std::vector<std::shared_ptr<State>> running = All();  // a copy, because a callback may start other movements
    for (const std::shared_ptr<State>& one : running) one->StopWhatMoves(object, true);
}

void Tween::StepAll() {
    std::vector<std::shared_ptr<State>>& running = All();
    const size_t count = running.size();  // movements that callbacks start begin in the next frame
    // Goes by index and asks for the size again, because callbacks may add movements or clear the
    // list.
    for (size_t i = 0; i < count && i < running.size(); ++i) {
        const std::shared_ptr<State> state = running[i];
        if (state->IsDone() || state->isPart) continue;
        try {
            state->MoveTo(state->time + (state->isOnRealTime ? Time::RealDelta() : Time::Delta()));
        } catch (...) {
            // A callback that throws ends only its own movement; the others still get their step.
            state->isStopped = true;
            LogCurrentException(state->target.Get(), "tween");
        }
    }
    // Parts live on after this, because their sequence holds them.
    std::erase_if(running, [](const std::shared_ptr<State>& one) { return one->IsDone() || one->isPart; });
}
void Tween::Clear() { All().clear(); }

Sequence::Sequence() : Tween(Launch(nullptr, 0, {})) {}

Sequence& Sequence::Append(Tween next) {
    // Appending 0.2 s, waiting 1 s and appending 0.2 s puts the second part at 1.2 and makes the
    // sequence 1.4 s long.
    state->lastAppended = state->seconds;
    return Join(std::move(next));
}
Sequence& Sequence::Join(Tween beside) {
    if (!beside.state) return *this;
    beside.state->isPart = true;
    state->parts.push_back({state->lastAppended, beside.state});
    // A joined movement may be shorter than what is already there, so the length never shrinks.
    state->seconds = std::max(state->seconds, state->lastAppended + beside.state->Whole());
    return *this;
}
Sequence& Sequence::Wait(float seconds) {
    state->seconds += std::max(seconds, 0.0f);
    return *this;
}
// A part without length, so whatever is appended next begins at the same moment.
Sequence& Sequence::Call(Callback<> call) { return Append(Launch(nullptr, 0, {}).Then(std::move(call))); }

STAGE_HOOK(Stage::Tweens, Tween::StepAll)
STAGE_HOOK(Stage::Shutdown, Tween::Clear)

}  // namespace engine
