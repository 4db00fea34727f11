/*
 * Reads animation clips from nodes and answers what a clip does at a given time. Read fills a clip
 * and prepares the slopes of its curves, which AnimationTrack::At needs later. The clips of the
 * content folder are read together on first use and kept in one store, where Find looks them up by
 * name. Names of animated nodes get numbers shared by all clips, so the same part can be
 * recognised in each of them.
 */
#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <unordered_map>

#include "engine/content/Content.h"

namespace engine {

REGISTER(AnimationClip)

// ---- curves ----

void AnimationTrack::FindSlopes(float length, bool loop) {
    // Gives each key the slope of the curve through it, for each of the four components, from the
    // straight rises before and after. Must run again whenever keys change.
    const size_t count = keys.size();
    const auto rise = [&](size_t from, size_t to, float seconds, int i) {
        // Keys at practically the same time count as flat, which avoids a division by zero.
        return seconds > 1e-6f ? (keys[to].value[i] - keys[from].value[i]) / seconds : 0;
    };
    // Only a loop whose last key lies within a millisecond of the clip's end is joined smoothly.
    const bool closes = loop && count > 2 && std::abs(keys.back().time - length) < 1e-3f;
    for (size_t k = 0; k < count; ++k)
        for (int i = 0; i < 4; ++i) {
            float before = 0, after = 0;
            if (k > 0) before = rise(k - 1, k, keys[k].time - keys[k - 1].time, i);
            if (k + 1 < count) after = rise(k, k + 1, keys[k + 1].time - keys[k].time, i);
            // A loop runs on across its end: the last key is the first one again.
            if (closes && k == 0) before = rise(count - 2, count - 1, keys[count - 1].time - keys[count - 2].time, i);
            if (closes && k == count - 1) after = rise(0, 1, keys[1].time - keys[0].time, i);
            // Where the curve changes direction or is flat on one side, the slope must be 0, or it
            // would swing past the key.
            const bool turns = before * after <= 0;  // also at the ends of a clip that does not loop
            const float flatter = std::min(std::abs(before), std::abs(after));
            // The mean of both rises, but at most three times the flatter one. Rises of 1 and 3
            // give 2; rises of 1 and 9 give 3 instead of 5.
            keys[k].slope[i] = turns ? 0 : std::copysign(std::min(std::abs(before + after) / 2, 3 * flatter), after);
        }
}

Vec4 AnimationTrack::At(float time, float, bool) const {
    // Outside the keys the first or last value holds. The keys must be in order of time, since the
    // search below halves the list.
    if (keys.empty()) return Vec4(0);
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    // The checks above leave a.time <= time < b.time, so both keys exist and the span is not zero.
    const Key &a = *(next - 1), &b = *next;
    const float span = b.time - a.time, t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
    // A cubic Hermite curve. Halfway, each value counts 0.5 and the slopes count 0.125 and -0.125
    // times the span. Components are mixed one by one, so a rotation does not come out normalised.
    return a.value * (2 * t3 - 3 * t2 + 1) + a.slope * ((t3 - 2 * t2 + t) * span) + b.value * (3 * t2 - 2 * t3) +
           b.slope * ((t3 - t2) * span);
}

static float StraightAt(const std::vector<Vec2>& keys, float time) {
    if (keys.empty()) return 0;
    if (time <= keys.front().x) return keys.front().y;
    for (size_t i = 1; i < keys.size(); ++i)
        if (time < keys[i].x)
            return Blend(keys[i - 1].y, keys[i].y, (time - keys[i - 1].x) / (keys[i].x - keys[i - 1].x));
    return keys.back().y;
}

Vec3 AnimationClip::RootAt(float time) const {
    // The steady speed is added to the curve: at 1.5 metres a second, 2 seconds add 3 metres.
    return {0, StraightAt(rootHeight, time), StraightAt(rootWay, time) + speed * time};
}

const AnimationEventKey* AnimationClip::FindEvent(std::string_view eventName) const {
    for (const AnimationEventKey& event : events)
        if (event.name == eventName) return &event;
    return nullptr;
}

// ---- reading ----

static std::vector<Vec2> ReadStraight(const Node& node) {
    std::vector<Vec2> keys;
    for (const Node& key : node.Items()) keys.push_back({key[0].AsFloat(), key[1].AsFloat()});
    return keys;
}

static std::unordered_map<std::string, int>& NodeNames() {
    // Never freed, so the numbers stay valid until the program ends.
    static auto* numbers = new std::unordered_map<std::string, int>;
    return *numbers;
}
size_t AnimationClip::CountNodeNames() { return NodeNames().size(); }

void AnimationClip::Read(const Node& node) {
    // The lower limit keeps divisions by the length valid, as in the animator's positions. Length
    // and loop are read before the tracks because FindSlopes needs them.
    length = std::max(node["length"].AsFloat(1), 0.01f);
    loop = node["loop"].AsBool();
    hand = node["hand"].AsString();
    speed = node["speed"].AsFloat();
    turnRate = node["turn_rate"].AsFloat();
    rootHeight = ReadStraight(node["root_y"]);
    rootWay = ReadStraight(node["root_z"]);
    // A clip may be read again, so the lists start empty.
    tracks.clear();
    nodeNumbers.clear();
    hasFields = false;
    for (const Node& written : node["tracks"].Items()) {
        AnimationTrack& track = tracks.emplace_back();
        track.node = written["node"].AsString();
        track.field = written["field"].AsString();
        const std::string& channel = written["channel"].AsString();
        // A field name wins over the channel, and any channel other than "pos" or "scale" means
        // rotation.
        track.channel = !track.field.empty() ? AnimationTrack::Channel::Field
                        : channel == "pos"   ? AnimationTrack::Channel::Position
                        : channel == "scale" ? AnimationTrack::Channel::Scale
                                             : AnimationTrack::Channel::Rotation;
        const bool isField = track.channel == AnimationTrack::Channel::Field;
        // A new name gets the count of names so far, a known one keeps its number. This list must
        // stay parallel to `tracks`.
        nodeNumbers.push_back(isField ? -1
                                      : NodeNames().try_emplace(track.node, int(NodeNames().size())).first->second);
        hasFields |= isField;
        for (const Node& key : written["keys"].Items()) {
            AnimationTrack::Key& read = track.keys.emplace_back();
            // A key is written as its time followed by four values.
            read.time = key[0].AsFloat();
            for (int i = 0; i < 4; ++i) read.value[i] = key[i + 1].AsFloat();
        }
        track.FindSlopes(length, loop);
    }
    events.clear();
    for (const Node& event : node["events"].Items()) {
        AnimationEventKey& read = events.emplace_back();
        // An event written after the end would not be reached in a clip that stops there, so it
        // moves to the end.
        read.time = std::min(event[0].AsFloat(), length);
        read.name = event[1].AsString();
        if (event.Size() > 2) read.method = event[2].AsString();
    }
    // Stable, so events at the same time keep the order in which they are written.
    std::stable_sort(events.begin(), events.end(), [](const auto& a, const auto& b) { return a.time < b.time; });
}

void AnimationClip::OnLoaded() { Read(data); }

// ---- the shared clips ----

namespace {

struct ClipStore {
    std::string readFrom;
    std::map<std::string, std::unique_ptr<AnimationClip>> clips;
    std::map<std::string, std::string> otherNames;
};

ClipStore& SharedClips() {
    static ClipStore* store = new ClipStore;
    // The store belongs to one content folder. When the folder changes, the old clips are
    // destroyed and everything is read anew.
    if (store->readFrom == Content::Root()) return *store;
    *store = ClipStore();
    // Noted before reading, so a missing or unreadable file leaves an empty store and is not tried
    // again on every call.
    store->readFrom = Content::Root();
    Node root;
    if (!Content::Exists("look/clips.json") || !Content::Read("look/clips.json", root)) return *store;
    for (const auto& [set, clips] : root.Entries()) {
        // Only maps that are also listed under "index" are sets of clips.
        if (!clips.IsMap() || !root["index"].Has(set)) continue;
        for (const auto& [name, node] : clips.Entries()) {
            auto clip = std::unique_ptr<AnimationClip>(static_cast<AnimationClip*>(ClassOf<AnimationClip>().Make()));
            clip->name = set + "/" + name;
            clip->Read(node);
            store->clips[clip->name] = std::move(clip);
        }
        for (const auto& [other, name] : root["also"][set].Entries())
            store->otherNames[set + "/" + other] = set + "/" + name.AsString();
    }
    return *store;
}

// Runs while the program starts, and lets the asset lookup find these clips by name.
[[maybe_unused]] const bool clipsAreAssets =
    (Assets::AddFinder([](const std::string& name) { return Ref<Asset>(AnimationClip::Find(name)); }), true);

}  // namespace

Ref<AnimationClip> AnimationClip::Find(const std::string& name) {
    ClipStore& store = SharedClips();
    // A second name is followed for one step only, and goes before a clip that has the same name
    // itself.
    const auto other = store.otherNames.find(name);
    const auto found = store.clips.find(other == store.otherNames.end() ? name : other->second);
    return found == store.clips.end() ? nullptr : found->second.get();
}

}  // namespace engine
