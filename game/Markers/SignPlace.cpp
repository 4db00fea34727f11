#include "game/Markers/SignPlace.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/render/ModelRenderer.h"
#include "engine/ui/Interface.h"

static Vec2 ScreenUnits() { return ScreenSize::Get() / Interface::Unit(); }

static Vec2 NearestOnLine(Vec2 point, Vec2 from, Vec2 to) {
    const Vec2 along = to - from;
    return from + along * Clamp01(glm::dot(point - from, along) / std::max(glm::dot(along, along), 1.0f));
}

/// 0, 1, -1, 2, -2 and so on.
static float ToEitherSide(int number) { return float(number % 2 ? number / 2 + 1 : -number / 2); }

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

// ---- choosing a place ----

// Compared for equality, because frames begin at 0 again in each test: `frame` may be from an earlier, longer one.
bool SignPlace::IsShown() const { return frame == Time::FrameCount() || frame == Time::FrameCount() - 1; }

bool SignPlace::GoesBefore(const SignPlace& other) const {
    return IsShown() && std::tie(rank, number) < std::tie(other.rank, other.number);
}

bool SignPlace::IsInPicture(Vec2 at) const {
    const Vec2 high = ScreenUnits() - radius;
    return at.x >= radius && at.x <= high.x && at.y >= lowest + radius && at.y <= high.y;
}

bool SignPlace::IsClear(Vec2 at, Vec2 pointsAt, float spare) const {
    const float reach = radius + spare, slim = 0.71f * reach, unit = Interface::Unit();
    const auto isCovered = [&](Vec2 low, Vec2 high) { return Interface::IsCovered(low * unit, high * unit); };
    // The sign is round: between two buttons there is room for it where its corners would not fit.
    for (const Vec2 half : {Vec2(reach, slim), Vec2(slim, reach)})
        if (isCovered(at - half, at + half)) return false;
    if (isCovered(glm::min(at, pointsAt), glm::max(at, pointsAt))) return false;
    return std::none_of(all.begin(), all.end(), [&](const SignPlace* other) {
        return other->GoesBefore(*this) && other->DistanceTo(at) < reach + other->radius;
    });
}

float SignPlace::DistanceTo(Vec2 point) const {
    return glm::distance(point, NearestOnLine(point, middle + Vec2(0, raised), thing));
}

template <class Places> bool SignPlace::Choose(bool atEdge, int first, int count, Places places) {
    // Units of free room round a sign. A new place needs more than the present one, so that signs do not jump back and
    // forth.
    constexpr float GAP = 2, SPARE = 8;
    constexpr int SEARCHES_EVERY = 6;  // frames
    constexpr float SLOW = 0.05f;      // seconds; when frames take longer, the player would see the delay
    const bool isNew = !IsShown() || atEdge != isAtEdge;
    const int present = isNew ? -1 : chosen;
    if (Interface::IsViewCovered()) {  // signs stay where they are while a window is open
        if (IsShown() && isNew) return false;
        const int place = present >= 0 && IsInPicture(places(present).at) ? present : first;
        Take(place, places(place), atEdge);
        return true;
    }
    const auto isFree = [&](const Place& place, float spare) {
        return IsInPicture(place.at) && IsClear(place.at, place.thing, spare);
    };
    // The search is slow, so a sign that is well where it is looks for a better place only now and then. None is better
    // than the first.
    if (present >= 0 &&
        (present == first || ((Time::FrameCount() + number) % SEARCHES_EVERY != 0 && Time::RealDelta() < SLOW)) &&
        isFree(places(present), GAP)) {
        Take(present, places(present), atEdge);
        return true;
    }
    const Vec2 wanted = places(first).at, before = present < 0 ? wanted : middle;
    int best = -1;
    float least = INFINITY;
    for (int i = 0; i < count && best != first; ++i) {
        // The nearest free place, but a sign rather stays on its side of a button: it would jump to and fro across the
        // button while the player turns.
        const Place place = places(i);
        if (place.cost > least) break;
        const float cost = glm::distance(place.at, wanted) + glm::distance(place.at, before) / 2 + place.cost;
        if (cost >= least || !isFree(place, i == present ? GAP : SPARE)) continue;
        least = cost;
        best = i;
    }
    if (best >= 0) Take(best, places(best), atEdge);
    return best >= 0;
}

void SignPlace::Take(int place, const Place& taken, bool atEdge) {
    // Units a second, and units: a sign glides to its new place, or jumps when that is farther away or the HUD is
    // between.
    constexpr float SPEED = 1500, FARTHEST_WAY = 250;
    if (place != chosen || atEdge != isAtEdge) {
        const Vec2 low = glm::min(middle, taken.at) * Interface::Unit(),
                   high = glm::max(middle, taken.at) * Interface::Unit();
        lag = Interface::IsCovered(low, high) ? Vec2(0) : middle - taken.at;
    }
    if (!IsShown() || glm::length(lag) > FARTHEST_WAY) lag = Vec2(0);
    lag = Vec2(MoveTowards(Vec3(lag, 0), Vec3(0), SPEED * Time::RealDelta()));
    chosen = place;
    isAtEdge = atEdge;
    middle = glm::clamp(taken.at + lag, Vec2(radius), ScreenUnits() - radius);
    thing = taken.thing;
    frame = Time::FrameCount();
}

// ---- the possible places ----

bool SignPlace::Hang(const ScreenProjection& tip, const ScreenProjection& body) {
    // Of the way round the thing: over its top in steps of 5 degrees, down its side, and a little way below.
    constexpr int SIDE = 18, BELOW = 28, STEPS = 2 * 37 + 1, ROUNDS = 6;
    const Vec2 center = body.IsInPicture() ? body.point : tip.point, top = tip.IsBeside() ? center : tip.point;
    if (top.y + toTip < lowest) return false;  // the sign would hang over the floor before the paws
    const Vec2 seenTop = glm::clamp(top, Vec2(0), tip.size), low(radius, lowest + radius), high = tip.size - radius;
    const float width = glm::distance(top, center) / 4;  // things are about half as wide as they are high
    // It may lie over the upper end of a thing that reaches out of the picture, but no lower, where a face may be.
    const Vec2 over = glm::clamp(top + Vec2(0, toTip), low, {high.x, std::max(high.y, top.y + toTip - width)});
    const auto places = [&](int number) -> Place {
        if (number == 0) return {over, over - Vec2(0, toTip)};
        const float step = ToEitherSide(number % STEPS), way = std::abs(step);
        const float angle = std::min<float>(way, SIDE) + std::max<float>(way - BELOW, 0);
        const Vec2 beside = Blend(seenTop, center, (way - SIDE) / (BELOW - SIDE));
        const float turn = glm::radians(std::copysign(5 * angle, step));  // to the left
        const Vec2 out(-std::sin(turn), std::cos(turn));
        return {beside + out * (toTip + width) * (1 + 0.25f * float(number / STEPS)), beside + out * width};
    };
    if (!Choose(false, 0, ROUNDS * STEPS, places)) return false;
    isOver = chosen == 0;
    thing = center;
    way = isOver ? Vec2(0, -1) : Normalized(center - middle);
    return true;
}

bool SignPlace::Wait(Vec2 thingIn) {
    constexpr int ROWS = 6;
    constexpr Vec2 OUT[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};
    constexpr float STEP = 6, ROW_COST = 1000;  // units
    constexpr float UP_OR_DOWN = 150;           // for what is nearer to the left or right edge
    const Vec2 screen = ScreenUnits(), half = screen / 2.0f, inner = half - toTip;
    const int steps = int(2 * std::max(screen.x, screen.y) / STEP);
    constexpr float TURN = 0.5f;  // a turn is easier than a look up, which also seems to mean upstairs
    // Any edge on the thing's side may do, but looking up or down does not bring in what is beside the picture.
    const bool isAside = std::abs(thingIn.x) > half.x - 1;
    const auto leadsThere = [&](int edge) { return glm::dot(thingIn, OUT[edge]) >= 0 && !(isAside && edge > 1); };
    int nearest = thingIn.x < 0 ? 0 : 1;
    for (int edge = 2; edge < 4; ++edge)
        if (leadsThere(edge) && half.y - std::abs(thingIn.y) < TURN * (half.x - std::abs(thingIn.x))) nearest = edge;
    isOver = false;
    if (std::any_of(all.begin(), all.end(), [&](const SignPlace* other) {
            return other->GoesBefore(*this) && other->isAtEdge && other->way == OUT[nearest] && other->says == says;
        }))
        return false;

    // First all places along the edges, then those beside another sign there. The last ones are beside the HUD, because
    // the cards of many wishes leave no room at the left edge. Of each row, the left and right edge come first.
    const auto edgeOf = [=](int number) { return number % 2 + number / 2 / steps % 2 * 2; };
    const Vec2 start = glm::clamp(thingIn, -inner, inner);
    const auto places = [&](int number) -> Place {
        const int edge = edgeOf(number), step = number / 2 % steps, row = number / 4 / steps;
        const float cost = ROW_COST * float(row) + (edge > 1 && nearest < 2 ? UP_OR_DOWN : 0);
        if (!leadsThere(edge)) return {ScreenProjection::FarAway(screen), Vec2(0), cost};
        const Vec2 out = OUT[edge], along = Vec2(out.y, out.x) * STEP * ToEitherSide(step);
        const Vec2 onEdge = half + glm::clamp(start * (1.0f - glm::abs(out)) + along + out * half, -inner, inner);
        const Vec2 at = onEdge - out * (2.2f * radius * float(row % ROWS));
        return {at, row < ROWS ? onEdge + out * toTip : at, cost};
    };
    const int first = nearest % 2 + nearest / 2 * 2 * steps;
    if (!Choose(true, first, 2 * ROWS * steps * 4, places)) Take(first, places(first), true);
    way = OUT[edgeOf(chosen)];
    return true;
}
