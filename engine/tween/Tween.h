#pragma once
// Movements that run by themselves, after the frame callbacks:
//
//   Tween::Scale(card, Vec3(1), 0.5f).With(Ease::OutBack).Then(Callback<>(this, &Panel::Shown));
//   Tween::To(label, &Label::color, red, 0.2f).Repeat(4, true);
//   Sequence().Append(Tween::MoveLocal(lid, up, 0.2f)).Wait(1).Append(Tween::MoveLocal(lid, down, 0.2f));
//
// A movement reads its start value when it starts, not when it is made. When its target is destroyed it ends, without
// calling its callbacks.

#include <memory>
#include <optional>
#include <type_traits>
#include <vector>

#include "engine/scene/Entity.h"
#include "engine/tween/Curve.h"
#include "engine/tween/Spline.h"

namespace engine {

/// A handle of one movement. Copies refer to the same movement.
class Tween {
public:
    Tween() = default;

    // ---- what moves ----
    /// Calls `apply` in each frame with the eased share of the movement, from 0 to 1.
    template <class Apply> static Tween Share(const Object* target, float seconds, Apply apply) {
        return Launch(target, seconds, Callback<float>(target, std::move(apply)));
    }
    /// Changes a number, vector or colour of a component: To(image, &Image::color, ...), To(element, &Element::size,
    /// ...).
    template <class T, class Owner, class Value>
    static Tween To(Ref<T> target, Value Owner::*field, std::type_identity_t<Value> value, float seconds);
    static Tween Move(Ref<Entity> target, Vec3 position, float seconds);  // in the world
    static Tween MoveLocal(Ref<Entity> target, Vec3 position, float seconds);
    static Tween TurnLocal(Ref<Entity> target, Quat rotation, float seconds);
    static Tween Scale(Ref<Entity> target, Vec3 scale, float seconds);
    /// Moves in straight lines through all points (in the world), with constant speed.
    static Tween Along(Ref<Entity> target, std::vector<Vec3> path, float seconds);
    /// Lets the scale swing around its present value. The first swing is the largest, with up to `by`; each is smaller
    /// than the one before.
    static Tween PunchScale(Ref<Entity> target, Vec3 by, float seconds, int swings = 3);
    static Tween Shake(Ref<Entity> target, float distance, float seconds, int swings = 10);

    // ---- options; to be set before its first frame ----
    Tween& With(Curve ease);
    Tween& After(float seconds);
    Tween& OnRealTime(bool real = true);                  // goes on while the game is paused
    Tween& Repeat(int times, bool backAndForth = false);  // below 0: for ever
    Tween& AtStart(Callback<> call);
    Tween& Then(Callback<> call);

    // ---- while it runs ----
    bool Running() const;
    /// Stops it at its present place. The callback of Then() is not called.
    void Stop();
    /// Moves it to its end at once and calls the callback of Then().
    void Finish();
    // The same for all movements of a target. Those that are part of a sequence also end, but the sequence's other
    // parts go on.
    static void StopAllOf(const Object* target);
    static void FinishAllOf(const Object* target);

    static void StepAll();
    static void Clear();

private:
    friend class Sequence;
    struct State;
    explicit Tween(std::shared_ptr<State> state) : state(std::move(state)) {}
    /// `share` may be below 0 or above 1, because some eases go beyond the end.
    template <class Value> static Value Between(const Value& from, const Value& to, float share) {
        return from + (to - from) * share;
    }
    static Color Between(const Color& from, const Color& to, float share);
    static Tween Launch(const Object* target, float seconds, Callback<float> apply);
    static std::vector<std::shared_ptr<State>>& All();
    std::shared_ptr<State> state;  // null for a tween that was never launched
};

template <class T, class Owner, class Value>
Tween Tween::To(Ref<T> target, Value Owner::*field, std::type_identity_t<Value> value, float seconds) {
    return Share(target.Get(), seconds, [target, field, value, from = std::optional<Value>()](float share) mutable {
        Value& present = (*target).*field;
        if (!from) from = present;
        present = Between(*from, value, share);
    });
}

/// Several movements as one; each keeps its own ease and its waiting time.
class Sequence : public Tween {
public:
    Sequence();
    /// `next` starts after everything that was added so far.
    Sequence& Append(Tween next);
    /// `beside` starts together with the last appended movement.
    Sequence& Join(Tween beside);
    Sequence& Wait(float seconds);
    Sequence& Call(Callback<> call);
};

}  // namespace engine
