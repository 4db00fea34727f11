#pragma once
// An animation: key poses of named parts over time, and events at certain times. Clips are written in
// content/look/clips.json and named "set/clip" ("cat/walk"). A single clip can also be an .asset file.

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
    /// Called with the event's name on all components of the animator's entity that have this method.
    std::string method = "OnAnimationEvent";
};

class AnimationClip final : public Asset {
public:
    float length = 1;
    bool loop = false;
    std::vector<AnimationTrack> tracks;
    /// For each track, the number of its node's name, which is the same in all clips; -1 for a field.
    std::vector<int> nodeNumbers;
    bool hasFields = false;                 // whether any track moves a field
    std::vector<AnimationEventKey> events;  // in order of time
    std::string hand;                       // which hand a clip for the paws moves: Right, Left or Both

    // How the clip moves the whole body.
    float speed = 0;                        // metres a second, forward
    float turnRate = 0;                     // degrees a second, to the right
    std::vector<Vec2> rootHeight, rootWay;  // x is the time in seconds, y the metres; linear between the keys
    Vec3 RootAt(float time) const;          // since the clip's start: y is the height, z the way forward; x is 0
    bool HasRoot() const { return speed != 0 || turnRate != 0 || !rootHeight.empty() || !rootWay.empty(); }

    const AnimationEventKey* FindEvent(std::string_view eventName) const;

    /// How many names of nodes have a number so far.
    static size_t CountNodeNames();
    /// "walk" or "cat/walk"; null when there is none.
    static Ref<AnimationClip> Find(const std::string& name);

    Node data;  // the clip itself when it is an .asset file, written as in clips.json
    FIELDS(data)
    void OnLoaded() override;
    void Read(const Node& node);
};

}  // namespace engine
