#pragma once
#include <vector>

#include "game/Markers/ScreenProjection.h"

/// Finds a place on the screen for a round sign: the free one that is nearest to its best place. That is right over its
/// thing or, while the thing is out of the picture, at the edge by which a turn brings it in. Free is where the sign
/// covers neither the HUD nor a more important sign, and where nothing of the HUD lies between it and what it points
/// at, or it would seem to point at a button. Only when there is no such place near the thing may it do that. Names of
/// things give way to signs (see WorldSigns), but offers and, right over the named thing, the signs of
/// AnimationPointerView move up for the name. Everything is in units from the lower left corner.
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

    /// What the tip of a thing's sign touches: the place at `shift` from it, but never higher than its top, which of a
    /// pet is the head, or the sign would seem to belong to whoever sits behind. `up` is the camera's up direction.
    /// With the world's, the sign would cover the pet's face when the player looks down on it.
    static Vec3 OverHead(const Entity& thing, Vec3 shift, Vec3 up);

    /// Places the sign over or beside a thing that is in the picture. `tip` is the point that the sign touches from
    /// above, `body` the middle of the thing. False when there is no room, as for a thing under the HUD, unless the
    /// sign `mayCrossHud`, that is point at the thing through a button.
    bool Hang(const ScreenProjection& tip, const ScreenProjection& body, bool mayCrossHud = false);
    /// Places the sign at the edge. False when a more important sign there says the same: a row of them would look like
    /// buttons.
    bool Wait(const ScreenProjection& thing);
    /// To be called when the sign is used for another thing: it will be there at once and not glide from the last one.
    void Forget() { frame = -1; }
    /// Whether the place is free, with `spare` round the sign.
    bool IsFree(Vec2 at, Vec2 pointsAt, float spare) const;

    Rank rank;
    std::string says;  // the name of its picture
    float radius = 46, toTip = 58;
    float raised = 0;  // set by the owner when it draws the sign so much higher

    Vec2 middle{0}, way{0, -1};  // `way` is the direction from there to its thing
    bool isOver = true, isAtEdge = false;

private:
    bool IsShown() const;
    bool GoesBefore(const SignPlace& other) const;
    /// Takes the first place on a path for which `isFree(place, spare)` holds: `path(0)` is the best one, `path(1)` the
    /// next best. False when there is none among so many `steps`. `weight` is how much it counts that a place lies
    /// beside the best one, and how much that it lies above or below.
    template <class Path, class Test>
    bool Take(bool atEdge, int steps, const Path& path, const Test& isFree, Vec2 weight = Vec2(1));

    static inline std::vector<const SignPlace*> all;
    static inline int64_t made = 0;
    const int64_t number = made++;  // within one rank, signs that were made earlier are more important
    const float lowest;
    Vec2 thing{0};
    int step = 0;        // on its path
    Vec2 rest{0};        // where it glides to
    int64_t frame = -1;  // in which it was last shown
};
