#pragma once
#include <vector>

#include "game/Markers/ScreenProjection.h"

/// Finds a free place on the screen for a round sign. If possible that is over the sign's thing, otherwise somewhere
/// round it. When the thing is outside of the screen, the sign is at the edge. A place is free when neither the HUD nor
/// a more important sign covers it. Everything is in units from the lower left corner.
class SignPlace {
public:
    /// The kinds of signs, the most important first: the white paw, signs of things such as a new friend's box, signs
    /// of wishes. Less important signs make room.
    enum class Rank { Paw, Thing, Wish };

    /// The sign never goes below `lowest`, where the advert banner and the player's paws are.
    SignPlace(Rank rank, float lowest) : rank(rank), lowest(lowest) { all.push_back(this); }
    ~SignPlace() { std::erase(all, this); }
    SignPlace(const SignPlace&) = delete;
    SignPlace& operator=(const SignPlace&) = delete;

    /// Places the sign for a thing that is on the screen. `tip` is the point that the sign touches from above, `body`
    /// the middle of the thing.
    void Hang(const ScreenProjection& tip, const ScreenProjection& body);
    /// Places the sign at the edge, in that direction from the screen's middle.
    void Wait(Vec2 direction);

    Rank rank;
    float radius = 46, toTip = 58;
    float raised = 0;  // set by the owner when it draws the sign so much higher

    Vec2 middle{0}, way{0, -1};  // `way` is the direction from there to its thing
    bool isOver = true, isAtEdge = false;

private:
    bool IsShown() const;
    bool GoesBefore(const SignPlace& other) const;
    bool IsFree(Vec2 at, float spare) const;
    /// The distance from the point to the line between the sign and its thing.
    float DistanceTo(Vec2 point) const;
    /// The first free one of `count` places; place(i) returns the place number i.
    template <class Place> Vec2 Choose(bool atEdge, int count, Place place);
    void Take(Vec2 at, Vec2 ofThing, Vec2 toThing);

    static inline std::vector<const SignPlace*> all;
    static inline int64_t made = 0;
    const int64_t number = made++;  // within one rank, signs that were made earlier are more important
    const float lowest;
    Vec2 thing{0}, lag{0};  // lag: how far it still has to glide to its new place
    int chosen = -1;        // number of the chosen place; -1: none
    int64_t frame = -1;     // in which it was last shown
};
