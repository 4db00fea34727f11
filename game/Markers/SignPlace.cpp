#include "game/Markers/SignPlace.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/render/ModelRenderer.h"
#include "engine/ui/Interface.h"

static float DistanceToLine(Vec2 point, Vec2 from, Vec2 to) {
    const Vec2 along = to - from;
    const float share = Clamp01(glm::dot(point - from, along) / std::max(glm::dot(along, along), 1.0f));
    return glm::distance(point, from + along * share);
}

Vec3 SignPlace::OverHead(const Entity& thing, Vec3 shift, Vec3 up) {
    constexpr float HEAD = 0.25f, HEIGHT = 0.5f;  // metres from a pet's neck to between its ears, and from its feet
    const Ref<ModelRenderer> body = thing.GetInChildren<ModelRenderer>();
    if (!body) return thing.Position() + AlongGround(shift) + up * shift.y;
    const LookBounds bounds = body->WorldBounds();
    const bool isPet = body->FindNode("Head") >= 0;
    const float size = std::max(bounds.Size().y / HEIGHT, 1.0f);  // guests are taller than pets
    const Vec3 top = isPet ? body->NodePosition("Head") : bounds.Center();
    const float over = isPet ? HEAD * size : glm::dot(glm::abs(up), bounds.Size()) / 2;
    return thing.Position() + AlongGround(shift) + up * std::min(shift.y, glm::dot(top - thing.Position(), up) + over);
}

// Compared for equality, because frames begin at 0 again in each test: `frame` may be from an earlier, longer one.
bool SignPlace::IsShown() const { return frame == Time::FrameCount() || frame == Time::FrameCount() - 1; }

bool SignPlace::GoesBefore(const SignPlace& other) const {
    return std::tie(rank, number) < std::tie(other.rank, other.number) && IsShown();
}

static bool IsUnderHud(Vec2 low, Vec2 high) {
    const float unit = Interface::Unit();
    return Interface::IsCovered(low * unit, high * unit);
}

bool SignPlace::IsFree(Vec2 at, Vec2 pointsAt, float spare) const {
    const float reach = radius + spare, slim = 0.71f * reach;
    const auto isOnOther = [&](const SignPlace* other) {
        return other->GoesBefore(*this) &&
               DistanceToLine(at, other->middle + Vec2(0, other->raised), other->thing) < reach + other->radius;
    };
    // The sign is round: between two buttons there is room for it where its corners would not fit.
    return std::none_of(all.begin(), all.end(), isOnOther) &&
           !IsUnderHud(at - Vec2(reach, slim), at + Vec2(reach, slim)) &&
           !IsUnderHud(at - Vec2(slim, reach), at + Vec2(slim, reach)) &&
           !IsUnderHud(glm::min(at, pointsAt), glm::max(at, pointsAt));
}

/// 0, 1, -1, 2, -2 and so on: the nearest places first.
static float ToBothSides(int step) { return float(step % 2 ? (step + 1) / 2 : -step / 2); }

template <class Path, class Test>
bool SignPlace::Take(bool atEdge, int steps, const Path& path, const Test& isFree, Vec2 weight) {
    constexpr float SPARE = 8, NEARER = 30;  // units: a new place has so much room, and is so much nearer to the best
                                             // one, or signs would jump to and fro
    constexpr float SPEED = 1500, GLIDES = 150;  // units a second; units: to a place that is farther away it jumps
    constexpr int LOOKS_EVERY = 6;  // frames between two searches of a sign that may stay beside its best place
    const bool wasThere = IsShown() && atEdge == isAtEdge;
    int next = wasThere ? step : 0;
    Vec2 place = path(next);
    if (!Interface::IsViewCovered()) {  // signs stay where they are while a window is open
        const Vec2 best = path(0), own = atEdge ? rest : place;
        const bool looks = step == 0 || (Time::FrameCount() + number) % LOOKS_EVERY == 0,
                   isBestFree = looks && isFree(best, SPARE), mayStay = !isBestFree && wasThere && isFree(own, 0);
        int found = mayStay && !looks ? steps : 0;
        while (!isBestFree && found < steps && !isFree(path(found), SPARE)) ++found;
        const auto far = [&](Vec2 at) { return glm::length((at - best) * weight); };
        const bool isNearer = far(path(found)) + NEARER < far(own);
        const bool moves = !mayStay || found == 0 || (found < steps && isNearer);
        if (moves && found == steps) return false;
        if (moves) next = found;
        place = moves ? path(found) : own;
    }
    // A sign over a thing moves with it and glides only to another place.
    Vec2 lag = middle - (wasThere && !atEdge && next == step ? rest : place);
    if (!IsShown() || glm::length(lag) > GLIDES) lag = Vec2(0);
    rest = place;
    middle = rest + Vec2(MoveTowards(Vec3(lag, 0), Vec3(0), SPEED * Time::RealDelta()));
    step = next;
    isAtEdge = atEdge;
    isOver = !atEdge && step == 0;
    frame = Time::FrameCount();
    return true;
}

bool SignPlace::Hang(const ScreenProjection& tip, const ScreenProjection& body, bool mayCrossHud) {
    constexpr float CLEAR = 24;  // units; so far from the HUD must a thing be before its sign leaves the edge, or it
                                 // would jump to and fro among buttons
    constexpr int ROUND = 24;    // places on a ring round the thing
    const int rings = mayCrossHud ? 12 : 3;  // as far as out from under the widest card
    const float room = IsShown() && isAtEdge ? CLEAR : 0;
    const auto isHidden = [&](Vec2 at) { return !Interface::IsViewCovered() && IsUnderHud(at - room, at + room); };
    // Of a sink before the player, the lower part is out of the picture or under the HUD, but the tap is seen.
    const bool isTopMeant = !body.IsInPicture() || (tip.IsInPicture() && isHidden(body.point));
    const Vec2 center = isTopMeant ? tip.point : body.point;
    const Vec2 top = glm::clamp(tip.IsBeside() ? center : tip.point, Vec2(0), tip.size);
    if (top.y + toTip < lowest) return false;  // the sign would hang over the floor before the paws
    if (!mayCrossHud && isHidden(center)) return false;
    // Over the thing, else beside or below it, else farther away.
    const Vec2 shoulders = Blend(top, center, 0.25f);  // things are about half as wide as they are high
    const Vec2 over = top + Vec2(0, toTip) - shoulders, low(radius, lowest + radius), high = tip.size - radius;
    const auto path = [&](int step) {
        const Quat turn = FromAxis(FORWARD, 360.0f / ROUND * ToBothSides(step % ROUND));
        return glm::clamp(shoulders + Vec2(turn * Vec3(over, 0)) * (1 + 0.5f * float(step / ROUND)), low, high);
    };
    const auto isFree = [&](Vec2 at, float spare) {
        return DistanceToLine(at, center, shoulders) > 0.95f * glm::length(over) &&
               IsFree(at, mayCrossHud ? at : center, spare);
    };
    if (!Take(false, ROUND * rings, path, isFree)) return false;
    thing = center;
    way = isOver ? Vec2(0, -1) : Normalized(center - middle);
    return true;
}

bool SignPlace::Wait(const ScreenProjection& body) {
    constexpr float STEP = 20, COLUMN = 100;  // units between two places along the edge and away from it
    constexpr float ACROSS = 20;              // units; more than the room between two buttons, through which
                                              // no tail may point
    constexpr int COLUMNS = 5;
    constexpr float INWARDS = 10;  // so much worse is it to stand away from the edge than elsewhere along it
    // A turn is easier than a look up or down.
    const Vec2 half = body.size / 2.0f, away = half - glm::abs(body.offset);
    const bool isSideways = body.IsAside() || away.x < 4 * away.y;
    const Vec2 out = isSideways ? Vec2(body.side, 0) : Vec2(0, body.offset.y < 0 ? -1 : 1);
    const auto isThere = [&](const SignPlace* other) {
        return other->GoesBefore(*this) && other->isAtEdge && other->way == out;
    };
    const auto saysSame = [&](const SignPlace* other) { return isThere(other) && other->says == says; };
    if (std::any_of(all.begin(), all.end(), saysSame)) return false;

    const auto atEdge = [&](Vec2 at) { return at * (1.0f - glm::abs(out)) + (half + out * half) * glm::abs(out); };
    const auto inside = [&](Vec2 at) { return glm::clamp(at, Vec2(toTip), body.size - toTip); };
    const Vec2 best = inside(atEdge(half + Vec2(body.offset.x, body.HeightAtEdge()))),
               along = glm::abs(Vec2(out.y, out.x));
    // At the edge, and when all of it is full, as by the cards of many wishes, the first sign stands beside what fills
    // it; farther in, others would lie over things that they do not mean. These places do not move with the best one,
    // or a sign between two buttons would be pushed to and fro by each nod.
    const Vec2 next = best + (glm::round(best / STEP) * STEP - best) * along;
    const int rows = 2 * int(glm::dot(body.size, along) / STEP);
    const auto path = [&](int step) {
        return step == 0 ? best : next + STEP * ToBothSides(step % rows) * along - COLUMN * float(step / rows) * out;
    };
    const auto isFree = [&](Vec2 at, float spare) {
        const bool isBeside = glm::distance(at, atEdge(at)) > COLUMN;
        return at == inside(at) && IsFree(at, isBeside ? at : atEdge(at) + ACROSS * along, spare);
    };
    const int columns = std::any_of(all.begin(), all.end(), isThere) ? 1 : COLUMNS;
    if (!Take(true, rows * columns, path, isFree, along + INWARDS * glm::abs(out))) return false;
    thing = atEdge(middle);
    way = out;
    return true;
}
