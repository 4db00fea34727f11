#pragma once
#include <algorithm>
#include <vector>

#include "game/Markers/ScreenProjection.h"

/// Finds a free place on the screen for a round sign: over its thing, else the nearest one beside it, and when the
/// thing is out of view, at the edge of the screen. Who gives way to whom: everything to the HUD, less important signs
/// to more important ones, and the names of things to all of these (see WorldSigns). Nothing of the HUD lies between a
/// sign and what it points at, because the sign would seem to point at a button. Everything is in units from the lower
/// left corner.
class SignPlace {
public:
    /// The kinds of signs, the most important first: the white paw, signs of things such as a new friend's box, signs
    /// of wishes, offers.
    enum class Rank { Paw, Thing, Wish, Offer };

    /// Over a thing, the sign never goes below `lowest`, where the player's paws are.
    SignPlace(Rank rank, float lowest) : rank(rank), lowest(lowest) { all.push_back(this); }
    ~SignPlace() { std::erase(all, this); }
    SignPlace(const SignPlace&) = delete;
    SignPlace& operator=(const SignPlace&) = delete;

    /// What the tip of a thing's sign touches: the place at `shift` from it, but of a pet never higher than its head,
    /// or the sign would seem to belong to whoever sits behind. `up` is the camera's up direction. With the world's,
    /// the sign would cover the pet's face when the player looks down on it.
    static Vec3 OverHead(const Entity& thing, Vec3 shift, Vec3 up);

    /// Places the sign for a thing that is on the screen. `tip` is the point that the sign touches from above, `body`
    /// the middle of the thing. False when there is no room: the thing is behind the HUD, and is as good as out of
    /// view.
    bool Hang(const ScreenProjection& tip, const ScreenProjection& body);
    /// Places the sign at the edge where its thing will come into the picture, see ScreenProjection::WayIn(). When only
    /// the HUD hides the thing, that is the edge nearest to it. False when a more important sign there says the same: a
    /// row of them would look like buttons.
    bool Wait(Vec2 thingIn);
    /// To be called when the sign is used for another thing: it will be there at once and not glide from the last one.
    void Forget() { frame = -1; }
    /// Whether the sign, with `spare` round it, covers no more important one there, and nothing of the HUD is there or
    /// between the sign and `pointsAt`.
    bool IsClear(Vec2 at, Vec2 pointsAt, float spare) const;

    /// Whether any sign of that kind is on the screen.
    static bool IsAnyShown(Rank rank) {
        return std::any_of(all.begin(), all.end(),
                           [=](const SignPlace* one) { return one->rank == rank && one->IsShown(); });
    }

    Rank rank;
    std::string says;  // the name of its picture
    float radius = 46, toTip = 58;
    float raised = 0;  // set by the owner when it draws the sign so much higher

    Vec2 middle{0}, way{0, -1};  // `way` is the direction from there to its thing
    bool isOver = true, isAtEdge = false;

private:
    struct Place {
        Vec2 at, thing;  // of the sign's middle, and what it points at there
        float cost = 0;  // units; counts like a longer way. It never falls from one place to the next
    };

    bool IsShown() const;
    bool GoesBefore(const SignPlace& other) const;
    bool IsInPicture(Vec2 at) const;
    /// The distance from the point to the line between the sign and its thing.
    float DistanceTo(Vec2 point) const;
    /// Takes the free place that is nearest to the one with the number `first`. `places(i)` returns the place number i
    /// of `count`. False when none is free.
    template <class Places> bool Choose(bool atEdge, int first, int count, Places places);
    void Take(int place, const Place& taken, bool atEdge);

    static inline std::vector<const SignPlace*> all;
    static inline int64_t made = 0;
    const int64_t number = made++;  // within one rank, signs that were made earlier are more important
    const float lowest;
    Vec2 thing{0}, lag{0};  // lag: how far it still has to glide to its new place
    int chosen = -1;        // number of the chosen place; -1: none
    int64_t frame = -1;     // in which it was last shown
};
