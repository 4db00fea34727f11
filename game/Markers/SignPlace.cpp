#include "game/Markers/SignPlace.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/ui/Interface.h"

static Vec2 ScreenUnits() { return ScreenSize::Get() / Interface::Unit(); }

/// The direction after a turn to the left, in degrees.
static Vec2 Turned(Vec2 way, float angle) { return Vec2(FromAxis(FORWARD, angle) * Vec3(way, 0)); }

/// 0, 1, -1, 2, -2 and so on.
static float ToEitherSide(int number) { return float(number % 2 ? number / 2 + 1 : -number / 2); }

// ---- choosing a place ----

// Compared for equality, because frames begin at 0 again in each test: `frame` may be from an earlier, longer one.
bool SignPlace::IsShown() const { return frame == Time::FrameCount() || frame == Time::FrameCount() - 1; }

bool SignPlace::GoesBefore(const SignPlace& other) const {
    return IsShown() && std::tie(rank, number) < std::tie(other.rank, other.number);
}

bool SignPlace::IsFree(Vec2 at, float spare) const {
    const Vec2 screen = ScreenUnits();
    if (at.x < radius || at.x > screen.x - radius || at.y < lowest + radius || at.y > screen.y - radius) return false;
    const float reach = radius + spare, unit = Interface::Unit();
    if (Interface::IsCovered((at - reach) * unit, (at + reach) * unit)) return false;
    return std::none_of(all.begin(), all.end(), [&](const SignPlace* other) {
        return other->GoesBefore(*this) && other->DistanceTo(at) < reach + other->radius;
    });
}

float SignPlace::DistanceTo(Vec2 point) const {
    const Vec2 from = middle + Vec2(0, raised), along = thing - from;
    const float share = glm::dot(point - from, along) / std::max(glm::dot(along, along), 1.0f);
    return glm::distance(point, from + along * Clamp01(share));
}

template <class Place> Vec2 SignPlace::Choose(bool atEdge, int count, Place place) {
    // Units of free room round a sign. A new place needs more than the present one, so that signs do not jump back and
    // forth.
    constexpr float GAP = 2, SPARE = 8;
    // Units a second, and units: a sign glides to its new place, or jumps when that is farther away.
    constexpr float SPEED = 1500, FARTHEST_WAY = 250;
    if (atEdge != isAtEdge || !IsShown()) chosen = -1;
    int next = std::max(chosen, 0);
    if (!Interface::IsViewCovered()) {  // signs stay where they are while a window is open
        // The first free place. At the edge a sign rather stays on its side of a button: it would jump to and fro
        // across the button while the player turns.
        const float before = ToEitherSide(next);
        float least = INFINITY;
        next = 0;
        for (int number = 0; number < count && float(number / 2) < least; ++number) {
            const float turn = ToEitherSide(number);
            const float cost = atEdge ? std::abs(turn) + std::abs(turn - before) / 2 : float(number / 2);
            if (cost >= least || !IsFree(place(number), number == chosen ? GAP : SPARE)) continue;
            least = cost;
            next = number;
        }
    }
    const Vec2 at = place(next);
    if (next != chosen) lag = middle - at;
    if (!IsShown() || glm::length(lag) > FARTHEST_WAY) lag = Vec2(0);
    lag = Vec2(MoveTowards(Vec3(lag, 0), Vec3(0), SPEED * Time::RealDelta()));
    chosen = next;
    isAtEdge = atEdge;
    return glm::clamp(at + lag, Vec2(radius), ScreenUnits() - radius);
}

void SignPlace::Take(Vec2 at, Vec2 ofThing, Vec2 toThing) {
    middle = at;
    thing = ofThing;
    way = Normalized(toThing);
    frame = Time::FrameCount();
}

// ---- the possible places ----

void SignPlace::Hang(const ScreenProjection& tip, const ScreenProjection& body) {
    constexpr int STEPS = 72, ROUNDS = 16;
    const Vec2 center = body.IsInPicture() ? body.point : tip.point;
    const Vec2 top = tip.IsBeside() ? center : glm::clamp(tip.point, Vec2(0), tip.size);
    const Vec2 over = glm::clamp(top + Vec2(0, toTip), Vec2(radius, lowest + radius), tip.size - radius);
    const Vec2 arm(0, toTip + glm::distance(top, center) / 2);
    const auto round = [&](int number) {  // places in circles round the thing, each circle larger than the one before
        const float angle = ToEitherSide(number % STEPS) * 360 / STEPS;
        return number == 0 ? over : center + Turned(arm, angle) * (1 + 0.25f * float(number / STEPS));
    };
    const Vec2 at = Choose(false, ROUNDS * STEPS, round);
    isOver = chosen == 0;
    Take(at, center, isOver ? Vec2(0, -1) : center - at);
}

void SignPlace::Wait(Vec2 direction) {
    const Vec2 screen = ScreenUnits();
    const auto along = [&](int number) {  // in steps of a degree
        const Vec2 out = Turned(direction, ToEitherSide(number)), share = glm::abs(out) / (screen / 2.0f - toTip);
        const Vec2 at = screen / 2.0f + out / std::max(share.x, share.y);
        return Vec2(at.x, std::max(at.y, lowest + toTip));
    };
    const Vec2 at = Choose(true, 360, along);
    isOver = false;
    Take(at, at, direction);
}
