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
    float head = shift.y;
    if (body && body->FindNode("Head") >= 0) {
        const float size = std::max(body->WorldBounds().Size().y / HEIGHT, 1.0f);  // guests are taller than pets
        head = glm::dot(body->NodePosition("Head") - thing.Position(), up) + HEAD * size;
    }
    return thing.Position() + AlongGround(shift) + up * std::min(shift.y, head);
}

// Compared for equality, because frames begin at 0 again in each test: `frame` may be from an earlier, longer one.
bool SignPlace::IsShown() const { return frame == Time::FrameCount() || frame == Time::FrameCount() - 1; }

bool SignPlace::GoesBefore(const SignPlace& other) const {
    return std::tie(rank, number) < std::tie(other.rank, other.number) && IsShown();
}

static bool IsUnderHud(Vec2 low, Vec2 high) {
    return Interface::IsCovered(low * Interface::Unit(), high * Interface::Unit());
}

bool SignPlace::IsFree(Vec2 at, Vec2 pointsAt, float spare) const {
    const float reach = radius + spare, slim = 0.71f * reach;
    const auto isOnOther = [&](const SignPlace* other) {
        return DistanceToLine(at, other->middle + Vec2(0, other->raised), other->thing) < reach + other->radius &&
               other->GoesBefore(*this);
    };
    // The sign is round: between two buttons there is room for it where its corners would not fit.
    return std::none_of(all.begin(), all.end(), isOnOther) &&
           !IsUnderHud(at - Vec2(reach, slim), at + Vec2(reach, slim)) &&
           !IsUnderHud(at - Vec2(slim, reach), at + Vec2(slim, reach)) &&
           !IsUnderHud(glm::min(at, pointsAt), glm::max(at, pointsAt));
}

/// The steps on a grid, the shortest first.
static std::vector<Vec2> ShortestFirst() {
    constexpr int MOST = 64;
    constexpr float STEP = 10;  // units
    std::vector<Vec2> steps;
    for (int x = -MOST; x <= MOST; ++x)
        for (int y = -MOST; y <= MOST; ++y) steps.push_back(STEP * Vec2(x, y));
    std::stable_sort(steps.begin(), steps.end(), [](Vec2 a, Vec2 b) { return glm::dot(a, a) < glm::dot(b, b); });
    return steps;
}

template <class Test> bool SignPlace::Take(Vec2 best, bool atEdge, float far, const Test& isFree) {
    constexpr float SPARE = 8;                   // units of room round a new place, or signs would jump to and fro
    constexpr float SPEED = 1500, GLIDES = 150;  // units a second; units: to a place that is farther away it jumps
    constexpr int SEARCHES_EVERY = 6;            // frames
    static const std::vector<Vec2> STEPS = ShortestFirst();
    const Vec2 screen = ScreenSize::Get() / Interface::Unit(), low(radius), high = screen - radius;
    const auto placeAt = [&](Vec2 step) { return glm::clamp(best + step, low, high); };
    const bool isNew = !IsShown() || atEdge != isAtEdge;
    Vec2 step = isNew ? Vec2(0) : aside;
    if (Interface::IsViewCovered()) {  // signs stay where they are while a window is open
        if (isNew && IsShown()) return false;
    } else {
        const bool mayStay = !isNew && isFree(placeAt(aside), 0);
        // The search is slow: a sign that is well where it is, or that found no place, looks again only now and then.
        const bool searches = (Time::FrameCount() + number) % SEARCHES_EVERY == 0;
        if (Time::FrameCount() > lostIn && Time::FrameCount() < lostIn + SEARCHES_EVERY) return false;
        const float enough = !mayStay ? far : searches ? glm::length(aside) - SPARE : -1;
        const auto nearest = std::find_if(STEPS.begin(), STEPS.end(), [&](Vec2 one) {
            return glm::length(one) > enough || isFree(placeAt(one), SPARE);
        });
        const bool isFound = nearest != STEPS.end() && glm::length(*nearest) <= enough;
        lostIn = isFound || mayStay ? NEVER : Time::FrameCount();
        if (lostIn != NEVER) return false;
        if (isFound) step = *nearest;
    }
    if (isNew || step != aside) lag = middle - placeAt(step);
    if (!IsShown() || glm::length(lag) > GLIDES) lag = Vec2(0);
    lag = Vec2(MoveTowards(Vec3(lag, 0), Vec3(0), SPEED * Time::RealDelta()));
    aside = step;
    middle = placeAt(step + lag);
    isAtEdge = atEdge;
    isOver = !atEdge && step == Vec2(0);
    frame = Time::FrameCount();
    return true;
}

bool SignPlace::Hang(const ScreenProjection& tip, const ScreenProjection& body) {
    constexpr float FAR = 200;   // units; farther away, the sign would seem to belong to something else
    constexpr float CLEAR = 24;  // units; so far from the HUD must a thing be before its sign leaves the edge, or it
                                 // would jump to and fro among buttons
    const Vec2 center = body.IsInPicture() ? body.point : tip.point;
    const Vec2 top = glm::clamp(tip.IsBeside() ? center : tip.point, Vec2(0), tip.size);
    if (top.y + toTip < lowest) return false;  // the sign would hang over the floor before the paws
    const float room = IsShown() && isAtEdge ? CLEAR : 0;
    if (!Interface::IsViewCovered() && IsUnderHud(center - room, center + room)) return false;
    const Vec2 shoulders = Blend(top, center, 0.25f);  // things are about half as wide as they are high
    const float clear = toTip + glm::distance(top, shoulders) - 1;
    const auto isFree = [&](Vec2 at, float spare) {
        return at.y >= lowest + radius && DistanceToLine(at, center, shoulders) > clear && IsFree(at, center, spare);
    };
    if (!Take(top + Vec2(0, toTip), false, FAR, isFree)) return false;
    thing = center;
    way = isOver ? Vec2(0, -1) : Normalized(center - middle);
    return true;
}

bool SignPlace::Wait(const ScreenProjection& body) {
    constexpr float ACROSS = 20;  // units; more than the room between two buttons, through which no tail may point
    constexpr float ALONG = 300;  // units; a sign that finds no room there looks again in each frame, which is slow
    // A turn is easier than a look up or down.
    const Vec2 half = body.size / 2.0f, away = half - glm::abs(body.offset);
    const bool isSideways = body.IsAside() || away.x < 4 * away.y;
    const Vec2 out = isSideways ? Vec2(body.side, 0) : Vec2(0, body.offset.y < 0 ? -1 : 1);
    const auto saysSame = [&](const SignPlace* other) {
        return other->GoesBefore(*this) && other->isAtEdge && other->way == out && other->says == says;
    };
    if (std::any_of(all.begin(), all.end(), saysSame)) return false;

    const auto atEdge = [&](Vec2 at) { return at * (1.0f - glm::abs(out)) + (half + out * half) * glm::abs(out); };
    const auto inside = [&](Vec2 at) { return glm::clamp(at, Vec2(toTip), body.size - toTip); };
    const auto isFreeToEdge = [&](Vec2 at, float spare) {
        return IsFree(at, atEdge(at) + ACROSS * Vec2(out.y, out.x), spare);
    };
    const auto isFreeAtEdge = [&](Vec2 at, float spare) {
        return at == inside(at) && glm::distance(at, atEdge(at)) < toTip + 1 && isFreeToEdge(at, spare);
    };
    const auto isFree = [&](Vec2 at, float spare) { return IsFree(at, at, spare); };
    const Vec2 best = inside(atEdge(half + Vec2(body.offset.x, body.sideHeight)));
    // At the edge, else beside another sign there, else beside the cards of many wishes, which can fill the left edge.
    if (!Take(best, true, ALONG, isFreeAtEdge) && !Take(best, true, INFINITY, isFreeToEdge) &&
        !Take(best, true, INFINITY, isFree))
        return false;
    thing = atEdge(middle);
    way = out;
    return true;
}
