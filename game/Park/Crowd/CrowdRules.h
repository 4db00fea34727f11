#pragma once
// The rules by which visitors get their names and likes, and are moved to where the player can meet them.

#include "engine/Prelude.h"

/// Hands out the numbers of nicknames, so that no two visitors have the same.
class Nicknames {
public:
    static constexpr int COUNT = 60;
    /// A random free number; `old` becomes free (0: there was none). If none is free, any number.
    int Draw(int old);

private:
    std::vector<int> inUse;
};

/// One class of visitors by how well liked they are.
struct LikesSettings {
    float chance = 0;  // weight relative to the other classes
    Vec2 range{5, 5};  // smallest and largest number, both included
    FIELDS(chance, range)
};
int GenerateNumLikes(const std::vector<LikesSettings>& settings);

/// The park has few visitors, so those far away and out of sight are moved to where the player may meet them.
class Circulation {
public:
    static constexpr float NEARBY = 20;  // metres

    /// Whether the place is well behind the camera.
    static bool IsOutOfSight(Vec3 eye, Vec3 ahead, Vec3 place);
    /// Where the visitor would appear: nearer to the player, on the side where it is now.
    static Vec3 PlaceNear(Vec3 player, Vec3 visitor);
    /// False when another visitor has appeared near that place a moment ago.
    bool CanBeTeleportTo(Vec3 place) const;
    bool WasCirculated(ObjectId visitor) const;
    void Add(ObjectId visitor, Vec3 place) { justCirculated.push_back({visitor, 0, place}); }
    void Tick(float seconds);

private:
    struct CirculateData {
        ObjectId npc;
        float timer = 0;
        Vec3 position{0};
    };
    std::vector<CirculateData> justCirculated;
};

/// Knows which visitors have just liked somebody and must wait before they do so again.
class LikeCooldowns {
public:
    bool Has(ObjectId visitor) const;
    void Start(ObjectId visitor) { justLiked.push_back({visitor, SECONDS}); }
    void Tick(float seconds);

private:
    static constexpr float SECONDS = 10;
    struct LikeData {
        ObjectId npc;
        float timer = 0;
    };
    std::vector<LikeData> justLiked;
};
