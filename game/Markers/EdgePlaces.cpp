#include "game/Markers/EdgePlaces.h"

#include <algorithm>

#include "game/Markers/FrameMark.h"

namespace {

constexpr int AT_EACH_EDGE = 2;

/// Who has one of the places.
struct EdgePlace {
    bool Take(bool isPaw) {
        if (!isPaw && paw.Holds()) return false;
        if (isPaw) paw.Tell();
        return sign.Tell();
    }
    /// Not when it is only kept clear of a paw.
    bool HoldsThing() const { return sign.Holds() && !paw.Holds(); }

    FrameMark sign, paw;
};

EdgePlace& PlaceNumber(float side, int number) {
    static EdgePlace places[2][AT_EACH_EDGE];
    return places[side > 0][number];
}

// The left ones lie between the HUD's cards and the stick, the right ones between its round buttons and those of the
// paws. From the first to the second: on the left a thumb lies below it, on the right buttons lie beside it.
Vec2 Middle(Vec2 screen, float side, float inwards, int number = 0) {
    const Vec2 first = side < 0 ? Vec2(inwards, screen.y * 0.368f) : Vec2(screen.x - inwards, screen.y * 0.461f);
    return first + float(number) * (side < 0 ? Vec2(106, 0) : Vec2(0, -100));
}

}  // namespace

Vec2 EdgePlaces::Take(Vec2 screen, float side, float inwards, Who who) {
    constexpr float OUTSIDE = 200;
    const int open = who == Who::Thing ? AT_EACH_EDGE : 1;
    for (int i = 0; i < open; ++i)
        if (PlaceNumber(side, i).Take(who == Who::Paw)) return Middle(screen, side, inwards, i);
    return Middle(screen, side, -OUTSIDE);
}

void EdgePlaces::KeepClearOf(Vec2 paw, Vec2 screen) {
    constexpr float REACH = 80;
    for (const float side : {-1.0f, 1.0f})
        for (int i = 0; i < AT_EACH_EDGE; ++i)
            if (glm::distance(paw, Middle(screen, side, TO_MIDDLE, i)) < REACH) PlaceNumber(side, i).Take(true);
}

bool EdgePlaces::IsTaken(Vec2 screen, Vec2 middle, float width) {
    const float side = middle.x < screen.x / 2 ? -1.0f : 1.0f;
    for (int i = 0; i < AT_EACH_EDGE; ++i) {
        const Vec2 way = glm::abs(middle - Middle(screen, side, TO_MIDDLE, i));
        if ((i == 0 || PlaceNumber(side, i).HoldsThing()) && std::max(way.x, way.y) < width) return true;
    }
    return false;
}
