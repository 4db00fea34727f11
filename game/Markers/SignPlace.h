#pragma once
#include <vector>

#include "game/Markers/ScreenProjection.h"

/// Where a round sign lies on the screen: over its thing, or turned about it until the sign lies free. Only what leads
/// out of the picture waits at the edge. Free is where neither the HUD lies nor a sign that goes before this one. All
/// in units from the lower left corner.
class SignPlace {
public:
    /// Who goes first: the white paw, the sign of a thing such as a new friend's box, that of a wish.
    enum class Rank { Paw, Thing, Wish };

    /// `lowest`: below lie the banner or the player's paws.
    SignPlace(Rank rank, float lowest) : rank(rank), lowest(lowest) { all.push_back(this); }
    ~SignPlace() { std::erase(all, this); }
    SignPlace(const SignPlace&) = delete;
    SignPlace& operator=(const SignPlace&) = delete;

    /// `tip`: what it touches from above; `body`: the middle of what it belongs to.
    void Hang(const ScreenProjection& tip, const ScreenProjection& body);
    /// At the edge, in that direction from the screen's middle. False for a wish where another sign waits on that side:
    /// a row of them looks like buttons.
    bool Wait(Vec2 direction);

    Rank rank;
    float radius = 46, toTip = 58;
    float raised = 0;  // its owner shows it so much higher

    Vec2 middle{0}, way{0, -1};  // and from there to its thing
    bool isOver = true, isAtEdge = false;

private:
    bool IsShown() const;
    bool GoesBefore(const SignPlace& other) const;
    bool IsFree(Vec2 at, float spare) const;
    /// From the sign, or from between it and its thing.
    float DistanceTo(Vec2 point) const;
    /// The first of its places that is free.
    template <class Place> Vec2 Choose(bool atEdge, int count, Place place);
    void Take(Vec2 at, Vec2 ofThing, Vec2 toThing);

    static inline std::vector<const SignPlace*> all;
    static inline int64_t made = 0;
    const int64_t number = made++;  // of one rank the first goes before the others
    const float lowest;
    Vec2 thing{0}, lag{0};  // behind its place
    int chosen = -1;        // of its places
    int64_t frame = -1;     // when it was shown last
};
