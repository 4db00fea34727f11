#pragma once
// Key poses of named parts over time, and events at certain times. Clips live in content/look/clips.json and are named
// "set/clip" ("cat/walk"); a .asset file of this type describes one of its own.

#include <optional>
#include <string>
#include <vector>

#include "engine/content/Assets.h"

namespace engine {

/// Values of one part over time: a smooth curve through the keys that never swings beyond them.
struct AnimationTrack {
    enum class Channel { Position, Rotation, Scale, Field };

    std::string node;
    Channel channel = Channel::Rotation;
    std::string field;  // "Light.power": a described field of a component on the node's entity
    struct Key {
        float time = 0;
        Vec4 value{0}, slope{0};
    };
    std::vector<Key> keys;

    Vec4 At(float time, float length, bool loop) const;
    void FindSlopes(float length, bool loop);
};

struct AnimationEventKey {
    float time = 0;
    std::string name;
    std::string method = "OnAnimationEvent";  // called with the name on the components beside the animator
};

class AnimationClip final : public Asset {
public:
    float length = 1;
    bool loop = false;
    std::vector<AnimationTrack> tracks;
    std::vector<int> nodeNumbers;  // per track: its node's name as a number, the same in all clips; -1 for a field
    bool hasFields = false;        // whether any track moves a field
    std::vector<AnimationEventKey> events;  // in order of time
    std::string hand;                       // which hand a clip for the paws moves: Right, Left or Both

    // How the clip moves the whole body.
    float speed = 0;                        // metres a second, forward
    float turnRate = 0;                     // degrees a second, to the right
    std::vector<Vec2> rootHeight, rootWay;  // metres over seconds, straight between the keys
    Vec3 RootAt(float time) const;          // x unused, y height, z way, from the clip's start
    bool HasRoot() const { return speed != 0 || turnRate != 0 || !rootHeight.empty() || !rootWay.empty(); }

    const AnimationEventKey* FindEvent(std::string_view eventName) const;

    /// How many names of nodes have a number so far.
    static size_t CountNodeNames();
    /// "walk" or "cat/walk"; null when there is none.
    static Ref<AnimationClip> Find(const std::string& name);

    Node data;  // a clip written as an asset: the same form as in clips.json
    FIELDS(data)
    void OnLoaded() override;
    void Read(const Node& node);
};

}  // namespace engine
