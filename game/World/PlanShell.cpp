#include "game/World/PlanShell.h"

#include <algorithm>
#include <cmath>

namespace plan {

namespace {

// Floors meet in the middle of the walls between them.
constexpr float FLOOR_THICKNESS = 0.2f, WALL_OVERLAP = 0.1f;
constexpr int ROUND_SIDES = 32;  // of hills and ponds

Node HoleNode(Vec2 low, Vec2 high) {
    Node hole = Node::Map();
    hole.Set("low", ToNode(low));
    hole.Set("high", ToNode(high));
    return hole;
}

Node& AddPiece(Node& entity, const char* type, const std::string& model, Vec2 size, Node holes = Node()) {
    Node& piece = AddComponent(entity, type);
    piece.Set("model", model);
    piece.Set("size", ToNode(size));
    if (holes.Size() > 0) piece.Set("holes", std::move(holes));
    return piece;
}

bool IsIndoors(const Node& room) { return room["size"][1].AsFloat() > 0; }
bool IsUpstairs(const Node& room) { return room["position"][1].AsFloat() > 0; }

bool IsAbove(const Node& upper, const Node& lower) {
    const Vec3 way = glm::abs(ToVec3(upper["position"]) - ToVec3(lower["position"])),
               reach = (ToVec3(upper["size"]) + ToVec3(lower["size"])) / 2.0f;
    return upper["position"][1].AsFloat() > lower["position"][1].AsFloat() && way.x < reach.x && way.z < reach.z;
}

}  // namespace

Node Shell::HolesIn(const Node& room) const {
    Node holes = Node::List();
    const Vec3 middle = ToVec3(room["position"]);
    for (const Node& object : plan["objects"].Items()) {
        if (object["room"].AsString() != room["id"].AsString() || !object["water"].AsBool()) continue;
        const Vec3 at = ToVec3(object["position"]) - middle, half = ToVec3(object["size"]) / 2.0f;
        holes.Add(HoleNode({at.x - half.x, at.z - half.z}, {at.x + half.x, at.z + half.z}));
    }
    return holes;
}

/// Adds the solid floor. Round its first hole it is made of four boxes.
void Shell::AddFloor(Node& entity, const Node& room) const {
    const Vec3 size = ToVec3(room["size"]);
    const float margin = IsUpstairs(room) || !IsIndoors(room) ? 0 : 2 * WALL_OVERLAP;
    const Node holes = HolesIn(room);
    AddPiece(entity, "FlatPiece", room["model"].AsString(), {size.x + margin, size.z + margin}, holes);
    AddComponent(entity, "NavigationGround");
    const Vec2 edge(size.x / 2 + WALL_OVERLAP, size.z / 2 + WALL_OVERLAP);
    const auto solid = [&](Vec2 from, Vec2 to) {
        AddBox(entity, {to.x - from.x, FLOOR_THICKNESS, to.y - from.y},
               {(from.x + to.x) / 2, -FLOOR_THICKNESS, (from.y + to.y) / 2});
    };
    if (holes.Size() == 0) {
        const float end = IsUpstairs(room) ? size.z / 2 : edge.y;
        return solid({-edge.x, -end}, {edge.x, end});
    }
    const Vec2 low = ToVec2(holes[0]["low"]), high = ToVec2(holes[0]["high"]);
    solid(-edge, {low.x, edge.y});
    solid({high.x, -edge.y}, edge);
    solid({low.x, -edge.y}, {high.x, low.y});
    solid({low.x, high.y}, {high.x, edge.y});
}

Node Shell::Ceiling(const Node& room) const {
    const Vec3 size = ToVec3(room["size"]);
    Node ceiling = EntityAt(room["id"].AsString() + "-ceiling", {0, size.y, 0});
    AddPiece(ceiling, "FlatPiece", "kit_ceiling", {size.x, size.z});
    AddBox(ceiling, {size.x, 0.1f, size.z});
    const std::vector<Node>& rooms = plan["rooms"].Items();
    const bool isRoof =
        std::none_of(rooms.begin(), rooms.end(), [&](const Node& other) { return IsAbove(other, room); });
    // Keeps the player from climbing onto the roof, or onto the walls round it.
    if (isRoof)
        AddPlayerBarrier(ceiling, {size.x + 4 * WALL_OVERLAP, HIGHER_THAN_HOPS, size.z + 4 * WALL_OVERLAP}, Vec3(0));
    return ceiling;
}

/// Covers the edges of floor and ceiling, which can be seen from a higher room beside them.
static void AddEdges(Node& entity, const Node& room) {
    const Vec3 size = ToVec3(room["size"]);
    const auto edge = [&](const char* name, float low, float height) {
        Node strip = EntityAt(room["id"].AsString() + name, {0, low, size.z / 2 - 0.085f});
        AddPiece(strip, "FlatPiece", "kit_core", {size.x, height});
        AddChild(entity, std::move(strip));
    };
    edge("-floor-edge", -FLOOR_THICKNESS, FLOOR_THICKNESS - 0.031f);
    edge("-ceiling-edge", size.y + 0.01f, 0.24f);  // behind the ceiling, not in its plane
}

Node Shell::Rooms() const {
    Node group = Group("Rooms");
    for (const Node& room : plan["rooms"].Items()) {
        Node entity = EntityOf(room);
        AddFloor(entity, room);
        if (IsIndoors(room)) AddChild(entity, Ceiling(room));
        if (IsUpstairs(room)) AddEdges(entity, room);
        AddChild(group, std::move(entity));
    }
    return group;
}

// ---- walls ----

std::vector<Shell::Opening> Shell::OpeningsOf(const Node& wall) const {
    std::vector<Opening> openings;
    const Vec3 foot = ToVec3(wall["position"]), right = RightOf(wall["facing"].AsFloat());
    const auto add = [&](const Node& entry, bool isPassage) {
        if (entry["wall"].AsString() != wall["id"].AsString() || entry.Has("standIn")) return;
        const Vec3 to = ToVec3(entry["position"]) - foot, size = ToVec3(entry["size"]);
        const float middle = glm::dot(to, right);
        openings.push_back({{middle - size.x / 2, to.y}, {middle + size.x / 2, to.y + size.y}, isPassage});
    };
    for (const Node& opening : plan["openings"].Items()) add(opening, opening["kind"].AsString() != "window");
    for (const Node& door : plan["doors"].Items()) add(door, true);
    std::sort(openings.begin(), openings.end(), [](const Opening& a, const Opening& b) { return a.low.x < b.low.x; });
    return openings;
}

/// Boxes beside, above and below the passages; windows are shut.
void Shell::AddSolids(Node& entity, const Node& wall, std::vector<Opening> openings) const {
    const Vec3 size = ToVec3(wall["size"]);
    std::erase_if(openings, [](const Opening& opening) { return !opening.isPassage; });
    float from = -size.x / 2;
    const auto fill = [&](Vec2 low, Vec2 high) {
        if (high.x - low.x > 0.01f && high.y - low.y > 0.01f)
            AddBox(entity, {high.x - low.x, high.y - low.y, size.z}, {(low.x + high.x) / 2, low.y, 0});
    };
    for (const Opening& opening : openings) {
        fill({from, 0}, {opening.low.x, size.y});
        fill({opening.low.x, 0}, {opening.high.x, opening.low.y});
        fill({opening.low.x, opening.high.y}, {opening.high.x, size.y});
        from = opening.high.x;
    }
    fill({from, 0}, {size.x / 2, size.y});
    AddComponent(entity, "NavigationObstacle");
}

/// The spans of a wall without the part that a room covers.
static std::vector<Vec2> Without(const std::vector<Vec2>& spans, float from, float until) {
    std::vector<Vec2> left;
    for (const Vec2& span : spans) {
        if (from > span.x) left.push_back({span.x, std::min(from, span.y)});
        if (until < span.y) left.push_back({std::max(until, span.x), span.y});
    }
    return left;
}

/// Covers each side of a wall like the other walls of the room that it faces, from that room's floor to its ceiling.
/// Outdoors the wall has a covering of its own.
void Shell::AddCoverings(Node& entity, const Node& wall, const std::vector<Opening>& openings) const {
    const Vec3 size = ToVec3(wall["size"]), foot = ToVec3(wall["position"]);
    const float facing = wall["facing"].AsFloat();
    for (const float side : {1.0f, -1.0f}) {
        const Vec3 ahead = FromEuler({0, facing, 0}) * FORWARD * side, right = RightOf(facing) * side;
        const auto cover = [&](const std::string& model, float from, float to, float low, float high) {
            if (to - from < 0.05f || high - low < 0.05f || model.empty()) return;
            const float middle = (from + to) / 2;
            Node holes = Node::List();
            for (const Opening& opening : openings) {
                const float a = side > 0 ? opening.low.x : -opening.high.x,
                            b = side > 0 ? opening.high.x : -opening.low.x;
                if (b > from && a < to && opening.high.y > low && opening.low.y < high)
                    holes.Add(HoleNode({a - middle, opening.low.y - low}, {b - middle, opening.high.y - low}));
            }
            Node piece = EntityAt("Covering", Vec3(side * middle, low, side * size.z / 2), side > 0 ? 0.0f : 180.0f);
            AddPiece(piece, "FlatPiece", model, {to - from, high - low}, std::move(holes));
            AddChild(entity, std::move(piece));
        };
        // The parts that face no room, which get the wall's own covering.
        std::vector<Vec2> outdoors{{-size.x / 2, size.x / 2}};
        for (const Node& room : plan["rooms"].Items()) {
            const Vec3 middle = ToVec3(room["position"]), half = ToVec3(room["size"]) / 2.0f, to = middle - foot;
            const float reach = std::abs(ahead.x) > 0.5f ? half.x : half.z,
                        along = std::abs(ahead.x) > 0.5f ? half.z : half.x;
            if (std::abs(glm::dot(to, ahead) - reach - size.z / 2) > 0.06f) continue;  // does not touch this side
            const float from = std::max(glm::dot(to, right) - along, -size.x / 2),
                        until = std::min(glm::dot(to, right) + along, size.x / 2);
            if (until - from < 0.05f) continue;
            const float low = std::max(to.y, 0.0f),
                        high = IsIndoors(room) ? std::min(to.y + half.y * 2, size.y) : size.y;
            cover(room["wallModel"].AsString(), from, until, low, high);
            outdoors = Without(outdoors, from, until);
        }
        for (const Vec2& span : outdoors) cover(wall["model"].AsString(), span.x, span.y, 0, size.y);
    }
}

/// Makes the railing beside the stairs solid in steps that follow the slope. With a single high box the player could
/// stand in the air above the lower steps.
void Shell::AddSlopingSolid(Node& entity, const Node& wall) const {
    constexpr int PARTS = 11;
    const Node& stairs = plan["stairs"].Items().front();
    const Vec3 size = ToVec3(wall["size"]), place = ToVec3(wall["position"]), bottom = ToVec3(stairs["bottom"]),
               way = ToVec3(stairs["top"]) - bottom;
    const Vec3 right = FromAxis(UP, wall["facing"].AsFloat()) * RIGHT, along = AlongGround(way);
    for (int i = 0; i < PARTS; ++i) {
        const float x = size.x * ((float(i) + 0.5f) / PARTS - 0.5f);
        const float share = Clamp01(glm::dot(place + right * x - bottom, along) / glm::dot(along, along));
        AddBox(entity, {size.x / PARTS, size.y - way.y * (1 - share), size.z}, {x, 0, 0});
    }
}

Node Shell::Wall(const Node& wall) const {
    const std::string& kind = wall["kind"].AsString();
    const Vec3 size = ToVec3(wall["size"]);
    Node entity = EntityOf(wall);
    if (kind == "wall") {
        const std::vector<Opening> openings = OpeningsOf(wall);
        Node holes = Node::List();
        for (const Opening& opening : openings) holes.Add(HoleNode(opening.low, opening.high));
        // A little shorter than the wall: where that meets another one, the core must not show on the far side.
        AddPiece(entity, "FlatPiece", "kit_core", {size.x - 0.06f, size.y}, std::move(holes));
        AddCoverings(entity, wall, openings);
        AddSolids(entity, wall, openings);
        return entity;
    }
    const std::string& model = wall["model"].AsString();
    if (model == "kit_stair_rail") {
        AddModel(entity, wall);
        AddSlopingSolid(entity, wall);
    } else {
        Node& row = AddComponent(entity, "PieceRow");
        row.Set("model", model);
        row.Set("length", size.x);
        AddBox(entity, size);
    }
    if (model == "kit_railing") {
        // The player is only stopped up to half the railing's height. Above it there is less room than the player is
        // tall, and a player who jumps must still get over it and down.
        entity.Set("layer", "PetBarrier");
        AddPlayerBarrier(entity, {size.x, size.y / 2, size.z}, Vec3(0));
    }
    AddComponent(entity, "NavigationObstacle");
    if (kind == "hedge" || kind == "fence") AddPlayerBarrier(entity, {size.x, HIGHER_THAN_HOPS, size.z}, Vec3(0));
    return entity;
}

Node Shell::Walls() const {
    Node group = Group("Walls");
    for (const Node& wall : plan["walls"].Items()) AddChild(group, Wall(wall));
    for (const Node& opening : plan["openings"].Items()) {
        Node entity = EntityOf(opening);
        AddModel(entity, opening);
        AddChild(group, std::move(entity));
    }
    return group;
}

// ---- what is not level ----

Node Shell::Stairs() const {
    Node group = Group("Stairs");
    for (const Node& stairs : plan["stairs"].Items()) {
        Node entity = EntityOf(stairs);
        AddModel(entity, stairs);
        AddChild(group, std::move(entity));

        // One smooth ramp; the steps are only drawn.
        const Vec3 bottom = ToVec3(stairs["bottom"]), top = ToVec3(stairs["top"]), way = top - bottom;
        Node ramp = Node::Map();
        ramp.Set("name", stairs["id"].AsString() + "-ramp");
        ramp.Set("position", ToNode((bottom + top) / 2.0f));
        ramp.Set("rotation", ToNode(ToEuler(LookRotation(way))));
        AddBox(ramp, {stairs["size"][0].AsFloat(), 0.2f, glm::length(way)}, {0, -0.2f, 0});
        AddComponent(ramp, "NavigationGround");
        AddChild(group, std::move(ramp));
    }
    return group;
}

/// An even slope from the flat top to the foot.
static void AddHill(Node& entity, Vec3 size, float topRadius) {
    AddRound(entity, 2 * topRadius, size.y, ROUND_SIDES);
    AddComponent(entity, "NavigationGround");
    for (int i = 0; i < ROUND_SIDES; ++i) {
        const Vec3 out = FromEuler({0, 360.0f * float(i) / ROUND_SIDES, 0}) * FORWARD;
        const Vec3 top = out * topRadius + Vec3(0, size.y, 0), foot = out * (size.x / 2);
        Node side = EntityAt("Side", (top + foot) / 2.0f);
        side.Set("rotation", ToNode(ToEuler(LookRotation(foot - top))));
        AddBox(side, {size.x * 0.105f, 0.4f, glm::length(foot - top)}, {0, -0.4f, 0});
        AddChild(entity, std::move(side));
    }
}

/// A pier that leads from the shore to the right. Everybody can walk on it, and nobody can step off it into the water.
static void AddPier(Node& entity, Vec3 size) {
    constexpr float RAIL = 0.18f;  // as far in as the posts reach
    AddBox(entity, size);
    AddComponent(entity, "NavigationGround");
    Node rails = Group("Rails");
    AddComponent(rails, "NavigationObstacle");
    AddPlayerBarrier(rails, {RAIL, HIGHER_THAN_HOPS, size.z}, {(size.x - RAIL) / 2, 0, 0});
    for (const float side : {-0.5f, 0.5f})
        AddPlayerBarrier(rails, {size.x, HIGHER_THAN_HOPS, RAIL}, {0, 0, side * (size.z - RAIL)});
    AddChild(entity, std::move(rails));
}

/// A low wall under the water stops walkers, except where a pier leads over it.
Node Shell::ShoreSide(Vec3 foot, float facing, Vec3 size, Vec3 pond) const {
    Node side = EntityAt("Side", foot, facing);
    AddComponent(side, "NavigationObstacle");
    const Vec3 right = RightOf(facing), ahead = FromEuler({0, facing, 0}) * FORWARD;
    Vec2 gap(size.x / 2);
    for (const Node& pier : plan["terrain"].Items()) {
        const Vec3 to = ToVec3(pier["position"]) - pond - foot, pierSize = ToVec3(pier["size"]);
        if (pier["kind"].AsString() != "pier" || std::abs(glm::dot(to, ahead)) > (pierSize.x + size.z) / 2) continue;
        const float middle = glm::dot(to, right);
        if (std::abs(middle) < (pierSize.z + size.x) / 2) gap = Vec2(middle) + Vec2(-0.5f, 0.5f) * pierSize.z;
    }
    const auto fill = [&](float from, float to) {
        if (to - from < 0.01f) return;
        AddBox(side, {to - from, size.y, size.z}, {(from + to) / 2, 0, 0});
        AddPlayerBarrier(side, {to - from, HIGHER_THAN_HOPS, size.z}, {(from + to) / 2, 0, 0});
    };
    fill(-size.x / 2, gap.x);
    fill(gap.y, size.x / 2);
    return side;
}

void Shell::AddPond(Node& entity, const Node& pond) const {
    constexpr float BANK = 0.7f;  // the sand round the water of `kit_pond`, on which everybody walks
    const Vec3 size = ToVec3(pond["size"]) - 2 * BANK * Vec3(1, 0, 1);
    const float width = size.x * 0.105f;
    for (int i = 0; i < ROUND_SIDES; ++i) {
        const Vec3 out = FromEuler({0, 360.0f * float(i) / ROUND_SIDES, 0}) * FORWARD,
                   shore(out.x * size.x / 2, 0, out.z * size.z / 2);
        const float facing = ToEuler(LookRotation({out.x / size.x, 0, out.z / size.z})).y;
        AddChild(entity, ShoreSide(shore, facing, {width, 1.2f, 0.4f}, ToVec3(pond["position"])));
        if (i >= ROUND_SIDES / 2) continue;
        // Fills the pond from shore to shore, so that nothing can be put down in it. Lower than the planks of a pier.
        Node bottom = EntityAt("Bottom", Vec3(0), ToEuler(LookRotation(shore)).y);
        AddBox(bottom, {width, 0.24f, 2 * glm::length(shore)});
        AddComponent(bottom, "NavigationObstacle");
        AddChild(entity, std::move(bottom));
    }
}

Node Shell::Terrain() const {
    Node group = Group("Terrain");
    for (const Node& land : plan["terrain"].Items()) {
        const std::string& kind = land["kind"].AsString();
        Node entity = EntityOf(land);
        AddModel(entity, land);
        if (kind == "hill") AddHill(entity, ToVec3(land["size"]), land["topRadius"].AsFloat());
        if (kind == "water") AddPond(entity, land);
        if (kind == "pier") AddPier(entity, ToVec3(land["size"]));
        AddChild(group, std::move(entity));
    }
    return group;
}

}  // namespace plan
