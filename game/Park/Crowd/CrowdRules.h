#pragma once
// By which rules visitors get their names and likes, and turn up near the player.

#include "engine/Prelude.h"

/// Numbers of nicknames, so that no two visitors bear the same.
class Nicknames {
public:
    static constexpr int COUNT = 60;
    /// A free one in place of the old (0: none). Once all are taken, any.
    int Draw(int old);

private:
    std::vector<int> inUse;
};

/// One class of visitors by how well liked they are.
struct LikesSettings {
    float chance = 0;  // against the other classes
    Vec2 range{5, 5};  // smallest and largest number, both included
    FIELDS(chance, range)
};
int GenerateNumLikes(const std::vector<LikesSettings>& settings);

/// Moves those that are far away and out of sight to where the player may meet them.
class Circulation {
public:
    static constexpr float NEARBY = 20;  // metres

    /// Well behind the back.
    static bool IsOutOfSight(Vec3 eye, Vec3 ahead, Vec3 place);
    /// Where it would turn up: on its own side of the player.
    static Vec3 PlaceNear(Vec3 player, Vec3 visitor);
    /// Nobody else has turned up there just now.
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

/// Knows who has just liked somebody and rests from that.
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
