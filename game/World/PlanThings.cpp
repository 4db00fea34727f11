/*
 * Turns sections of the plan into groups of entity nodes for the scene. The constructor first
 * indexes which entries play a role for which others and checks ids and references; the methods
 * that build groups read that index and must come after it. An entry typically becomes an entity,
 * gets its model and boxes, then goes through AddClasses, which makes its components from the
 * words of the entry and reports words that nothing reads. Whatever a method derives for a
 * component is therefore written into a copy of the entry before that call. Faults from these
 * steps collect in `faults`, and building a group twice reports them twice.
 */
#include "game/World/PlanThings.h"

#include <algorithm>
#include <set>

#include "engine/scene/SceneBuilder.h"

namespace plan {

namespace {

/// Words that the plan itself understands. Every other word of an entry must be a field of one of its components.
constexpr std::string_view OWN_WORDS[] = {
    "id",      "class",  "position", "facing", "size",     "model",    "modelScale", "modelOffset", "modelTurn",
    "variant", "show",   "room",     "of",     "role",     "on",       "note",       "layer",       "kind",
    "sceneId", "hidden", "wall",     "solid",  "inactive", "optional", "points",     "decoration"};
/// Words that the shapes here, the keys and tools/check-plans read. A component with such a field gets it, too.
constexpr std::string_view SHARED_WORDS[] = {"areaName", "closed", "crown",   "group",      "hinge",    "hopFrom",
                                             "inWater",  "jumped", "label",   "leafLength", "onObject", "radius",
                                             "rewardId", "ring",   "roomKey", "round",      "seat",     "skin",
                                             "standIn",  "tops",   "tree",    "water",      "width"};

/// What only tools/check-plans asks for; all other roles are fields of the thing that wants them.
constexpr std::string_view PLAN_ROLES[] = {"ChildbirthViewPoint", "obstacle", "shot"};

// Tells ComponentOf when a single value or id must be wrapped in a list.
bool IsList(const Field& field) { return std::string_view(field.type->kind) == "list"; }

Node ListOf(const std::vector<Node>& items) {
    Node list = Node::List();
    list.Items() = items;
    return list;
}

// The class may be written as one word or as a list of words. The order is kept, and AddClasses
// adds the components in that order.
std::vector<std::string> ClassesOf(const Node& entry) {
    const Node& classes = entry["class"];
    if (classes.IsString()) return {classes.AsString()};
    std::vector<std::string> names;
    for (const Node& name : classes.Items()) names.push_back(name.AsString());
    return names;
}

/// Lays the entity over its template, templates/things/ID.template, if a designer has written one.
Node Dressed(Node entity) {
    // An entity called "sofa" looks for templates/things/sofa.template and then gets the template
    // "things/sofa". Without such a file it stays as the plan built it.
    const std::string name = "things/" + entity["name"].AsString();
    if (Content::Exists("templates/" + name + ".template")) entity.Set("template", name);
    return entity;
}

/// The term under which the translations name the thing.
std::string TermOf(const Node& entry) {
    // The id "toy-ball" becomes "Interactive_Items/toy_ball".
    std::string id = entry["id"].AsString();
    std::replace(id.begin(), id.end(), '-', '_');
    return "Interactive_Items/" + id;
}

// Shared by AddSceneObjects and SetSwitchedOff, so that both ways of switching off agree on which
// entries they concern.
bool StartsSwitchedOff(const Node& entry) { return entry["hidden"].AsBool() || entry["inactive"].AsBool(); }

/// Adds the surfaces of furniture on which pets can stand, one above the other, with room between them.
void AddTops(Node& entity, const Node& tops, Vec3 size) {
    // `tops` needs at least one height, the lowest first. With tops 0.4 and 0.9 a full block
    // reaches from the ground to 0.4, and a board lies from 0.86 to 0.9, so that its upper face is
    // at the height written.
    constexpr float board = 0.04f;
    const float lowest = tops[0].AsFloat();
    AddBox(entity, {size.x, lowest, size.z});
    for (size_t i = 1; i < tops.Items().size(); ++i)
        AddBox(entity, {size.x, board, size.z}, {0, tops[i].AsFloat() - board, 0});
    // The boards leave gaps that the player could get into, so the player is stopped from the
    // lowest top up to the full height. Where the block already reaches that height, nothing is
    // added.
    if (size.y > lowest + 0.01f) AddPlayerBarrier(entity, {size.x, size.y - lowest, size.z}, {0, lowest, 0});
}

/// Adds water that notices what falls in, and a floor under it. The player is kept out, and is pushed out when a wish
/// ends that has held the player over the water.
void AddBasin(Node& entity, Vec3 size) {
    // The trigger has the size of the water and stops nothing by itself.
    AddBox(entity, size).Set("isTrigger", true);
    // Shell cuts water objects out of the floor of their room, so what falls in needs a floor
    // here. Its upper face is at the entity's own height.
    Node floor = EntityAt("Floor", Vec3(0));
    AddBox(floor, {size.x, 0.1f, size.z}, {0, -0.1f, 0});
    AddChild(entity, std::move(floor));
    // Reaches 0.05 beyond the water on each side, so the player is stopped just before the edge.
    AddPlayerBarrier(entity, {size.x + 0.1f, HIGHER_THAN_HOPS, size.z + 0.1f}, Vec3(0));
}

}  // namespace

Things::Things(const Node& plan) : plan(plan) {
    // An entry with `of: chest` and `role: lid` is filed as roles["chest"]["lid"]. Several entries
    // may hold the same role; they keep the order of these sections and, within one, of the plan.
    // Entries of other sections, such as doors, can have roles filled but cannot fill one.
    for (const char* section : {"objects", "items", "points", "places", "zones", "tracks"})
        for (const Node& entry : plan[section].Items())
            if (entry.Has("of") && entry.Has("role"))
                roles[entry["of"].AsString()][entry["role"].AsString()].push_back(entry["id"].AsString());
    CheckNames();
}

/// Reports ids that are used twice or missing: a search by id would find the wrong thing, or none.
void Things::CheckNames() {
    // Maps each id to the line where it is first used. It is filled completely before references
    // are checked, so an entry may name one that is written further down.
    std::map<std::string, int> lines;
    const auto forEach = [this](const auto& look) {
        for (const auto& [section, entries] : plan.Entries())
            for (const Node& entry : entries.Items())
                if (entry.Has("id")) look(entry, entry["id"].AsString());
    };
    forEach([&](const Node& entry, const std::string& id) {
        const auto [first, isNew] = lines.try_emplace(id, entry.line);
        if (!isNew)
            faults.emplace_back(entry.line, id + ": so is called line " + std::to_string(first->second) + ", too");
    });
    std::vector<std::string> ids;
    for (const auto& [id, line] : lines) ids.push_back(id);
    forEach([&](const Node& entry, const std::string& id) {
        // These words hold the id of another entry. Only its existence is checked, in any section:
        // a `room` that names a wall passes. An empty word counts as not written.
        for (const char* word : {"room", "wall", "of", "on", "onObject", "standIn"}) {
            const std::string named = entry[word].AsString();
            if (!named.empty() && !lines.contains(named))
                faults.emplace_back(entry.line, id + ": nothing is called '" + named + "'" + DidYouMean(named, ids));
        }
    });
}

// The entry's own layer wins, then the one that the plan's `layers` gives for the section, then
// "Default".
std::string Things::LayerOf(const Node& entry, const char* section) const {
    return entry.Has("layer") ? entry["layer"].AsString() : plan["layers"][section].AsString("Default");
}

/// Reports words that nothing reads. They are misspelt, and the field would silently keep its default.
void Things::CheckWords(const Node& entry, const std::vector<std::string>& fields) const {
    // `fields` holds the fields of all the entry's classes together, so a word is accepted if just
    // one of them has it. A class that could not be found adds none, and its words are then
    // reported as well.
    const std::string& id = entry["id"].AsString();
    std::vector<std::string> words(std::begin(OWN_WORDS), std::end(OWN_WORDS));
    words.insert(words.end(), std::begin(SHARED_WORDS), std::end(SHARED_WORDS));
    words.insert(words.end(), fields.begin(), fields.end());
    for (const auto& [key, value] : entry.Entries())
        if (!Contains(words, key))
            faults.emplace_back(value.line, id + ": nothing reads '" + key + "'" + DidYouMean(key, words));
    // Roles are written on other entries but end up as fields of this one, so they are checked
    // against its fields. Shared words do not count here. The fault stands at this entry's line
    // and names the first holder of the role.
    for (const auto& [role, names] : RolesAt(entry))
        if (!Contains(fields, role) && !Contains(PLAN_ROLES, role))
            faults.emplace_back(entry.line,
                                names.front() + ": " + id + " has no '" + role + "'" + DidYouMean(role, fields));
}

// Looks up without inserting, and returns a reference. An entry without roles therefore needs an
// empty map that outlives the call.
const Things::Roles& Things::RolesAt(const Node& entry) const {
    static const Roles NOBODY;
    const auto own = roles.find(entry["id"].AsString());
    return own == roles.end() ? NOBODY : own->second;
}

// Makes one component from the entry. Words that this class has no field for are passed over in
// silence, since they may belong to another class of the same entry; CheckWords judges them
// afterwards.
Node Things::ComponentOf(const Node& entry, const std::string& name, const ClassInfo& info) const {
    Node component = Node::Map();
    component.Set("type", name);
    component.line = entry.line;
    // The plan's own words are never copied, even if the class has a field of that name. A single
    // value for a list field is wrapped, so `sounds: purr` arrives as a list with one element.
    for (const auto& [key, value] : entry.Entries())
        if (const Field* field = Contains(OWN_WORDS, key) ? nullptr : info.FindField(key))
            component.Set(key, IsList(*field) && !value.IsList() ? ListOf({value}) : value);
    // Comes after the copying, so that a term written in the entry is kept and the derived one
    // only fills the gap.
    for (const char* term : {"itemName", "interactableName"})
        if (info.FindField(term) && !component.Has(term)) component.Set(term, TermOf(entry));
    // A list field gets the ids of everyone who holds the role; any other field gets the first one
    // only.
    for (const auto& [role, names] : RolesAt(entry))
        if (const Field* field = info.FindField(role))
            component.Set(role, IsList(*field) ? ListOf({names.begin(), names.end()}) : Node(names.front()));
    return component;
}

/// Registers the thing under its id, so that code finds it as an entity and as each of its classes.
static void AddSceneObjects(Node& entity, const Node& entry, const std::vector<std::string>& classes) {
    // A thing with a sceneId and the classes A and B gets three SceneObjects with the same id: one
    // without `obj` for the entity itself, one with ".@A" and one with ".@B".
    const auto registerAs = [&](const std::string& object) {
        Node& sceneObject = AddComponent(entity, "SceneObject");
        sceneObject.Set("id", entry["sceneId"]);
        if (!object.empty()) sceneObject.Set("obj", object);
        if (StartsSwitchedOff(entry)) sceneObject.Set("disableAfterCreation", true);
    };
    if (!entry["sceneId"].AsString().empty()) registerAs("");
    for (const std::string& name : classes) registerAs(".@" + name);
}

void Things::AddClasses(Node& entity, const Node& entry) const {
    std::vector<std::string> known, fields;
    for (const std::string& name : ClassesOf(entry)) {
        const ClassInfo* info = ClassInfo::Find(name);
        // A class without `make` cannot be created, so it is treated like an unknown one. The
        // entity is still built with its other classes.
        if (!info || !info->make) {
            faults.emplace_back(entry.line, "no class '" + name + "'" + NearestClass(name));
            continue;
        }
        known.push_back(name);
        for (const std::string& field : info->FieldNames()) fields.push_back(field);
        // The assignment replaces the whole node that AddComponent returns, which is why
        // ComponentOf sets the type itself.
        AddComponent(entity, name) = ComponentOf(entry, name, *info);
    }
    // Runs once after the loop, when the fields of all the classes are known, and also for entries
    // without a class.
    CheckWords(entry, fields);
    if (entry.Has("sceneId")) AddSceneObjects(entity, entry, known);
}

static void SetSwitchedOff(Node& entity, const Node& entry) {
    // An entity that registers an id must start switched on, because its components are only created then. Its
    // SceneObject switches it off afterwards.
    if (StartsSwitchedOff(entry) && !entry.Has("sceneId")) entity.Set("active", false);
}

/// The leaf turns about its hinge, away from whoever opens it, and carries the lock.
static void AddLeaf(Node& entity, Node& door) {
    // The entity stands in the middle of the doorway and the hinge at x = -toHinge. With a size of
    // 1 and a leafLength of 0.9, toHinge is 0.4: the leaf's box is 0.8 wide and reaches from the
    // hinge to 0.4 on the other side of the middle. Without a leafLength it fills the full width.
    const Vec3 size = ToVec3(door["size"]);
    const bool isTurned = door["modelTurn"][1].AsFloat() != 0;
    const float leafLength = door["leafLength"].AsFloat(size.x), toHinge = leafLength - size.x / 2;

    Node leaf = EntityAt("Leaf", {-toHinge, 0, 0});
    // Doors must have set the entity's layer before this.
    leaf.Set("layer", entity["layer"]);
    AddBox(leaf, {2 * toHinge, size.y, 0.08f}, {toHinge, 0, 0});
    Node& part = AddComponent(leaf, "ModelNode");
    part.Set("node", "Leaf");
    part.Set("mode", "Drive");

    // Turning the frame by 180 degrees would make the same angle open to the other side of the
    // wall. The signs are swapped for a turned model, so that openedRot1 keeps its side. The pivot
    // is found by the names of the child entities below, so those must not change alone.
    Node swing = Node::Map();
    swing.Set("_pivot", "./Frame/Leaf");
    swing.Set("openedRot1", ToNode(Vec3(0, isTurned ? -100 : 100, 0)));
    swing.Set("openedRot2", ToNode(Vec3(0, isTurned ? 100 : -100, 0)));
    Node leaves = Node::List();
    leaves.Add(std::move(swing));
    // Written into the entry, not into a component: AddClasses copies these fields from there, so
    // it must run after AddLeaf.
    door.Set("_doors", std::move(leaves));
    door.Set("_doorState", 0);

    if (!door["roomKey"].AsString().empty()) {  // closed until its key is won
        Node lock = Group("Lock");
        for (const char* side : {"LockF", "LockB"}) {
            Node half = Group(side);
            Node& shown = AddComponent(half, "ModelNode");
            shown.Set("node", side);
            shown.Set("mode", "Drive");
            AddChild(lock, std::move(half));
        }
        // As a child of the leaf, the lock swings with it.
        AddChild(leaf, std::move(lock));
        door.Set("disable", true);
        door.Set("disableIcon", "./Frame/Leaf/Lock");
    }
    // The frame carries the model's turn, so everything inside it is laid out as if the door were
    // not turned.
    Node frame = EntityAt("Frame", Vec3(0), door["modelTurn"][1].AsFloat());
    AddChild(frame, std::move(leaf));
    AddChild(entity, std::move(frame));
}

Node Things::Doors() const {
    Node group = Group("Doors");
    for (const Node& written : plan["doors"].Items()) {
        // A copy, because AddLeaf adds fields to the entry and the plan itself must stay as it is.
        Node door = written;
        Node entity = EntityOf(door);
        entity.Set("layer", LayerOf(door, "doors"));
        AddModel(entity, door);
        // Only the exact class Door gets a leaf; a class that stands on it does not.
        if (door["class"].AsString() == "Door") {
            AddLeaf(entity, door);
        } else {  // leads out of the house, and never opens here
            const Vec3 size = ToVec3(door["size"]);
            AddBox(entity, {size.x, size.y, 0.08f});
        }
        AddClasses(entity, door);
        SetSwitchedOff(entity, door);
        AddChild(group, Dressed(std::move(entity)));
    }
    return group;
}

Node Things::Objects() const {
    Node group = Group("Furniture");
    for (const Node& object : plan["objects"].Items()) {
        Node entity = EntityOf(object);
        const std::string layer = LayerOf(object, "objects");
        entity.Set("layer", layer);
        const Vec3 size = ToVec3(object["size"]);
        // Things are solid unless the plan says otherwise, but without a model they never are.
        const bool isSolid = object["solid"].AsBool(true) && !object["model"].AsString().empty();
        if (object["model"].AsString() == "kit_paving") {
            Node& paving = AddComponent(entity, "FlatPiece");
            paving.Set("model", "kit_paving");
            paving.Set("size", ToNode(Vec2(size.x, size.z)));
            // Lifts paving that is written at floor height out of the plane of the floor.
            entity.Set("position", ToNode(ToVec3(object["position"]) + Vec3(0, 0.012f, 0)));
        } else {
            AddModel(entity, object);
        }
        // Tops count only in the default layer; in another one the thing is a plain solid shape. A
        // thing that is neither solid nor in a special layer gets no shape here.
        if (isSolid) {
            if (object.Has("tops") && layer == "Default")
                AddTops(entity, object["tops"], size);
            else if (object["round"].AsBool() && size.x > 2)  // large: the player walks on it or along its edge
                AddRound(entity, size.x, size.y, 16);
            else
                AddBox(entity, size);
            AddComponent(entity, "NavigationObstacle");
        } else if (layer != "Default") {  // can be pointed at, and walked through
            AddBox(entity, size).Set("isTrigger", true);
        }
        // Comes on top of the shape above. Water with a model must say `solid: false`, or a solid
        // box of the same size would fill the basin.
        if (object["water"].AsBool()) AddBasin(entity, size);
        AddClasses(entity, object);
        SetSwitchedOff(entity, object);
        AddChild(group, Dressed(std::move(entity)));
    }
    return group;
}

/// Whether one of the thing's own classes is the named one or stands on it.
static bool IsA(const Node& item, const char* base) {
    // Unknown classes are passed over, as AddClasses reports them. `base` must name a registered
    // class, because the result of its lookup is used directly.
    for (const std::string& name : ClassesOf(item))
        if (const ClassInfo* info = ClassInfo::Find(name); info && info->Is(*ClassInfo::Find(base))) return true;
    return false;
}

Node Things::Items() const {
    Node group = Group("Items");
    for (const Node& item : plan["items"].Items()) {
        Node entity = EntityOf(item);
        entity.Set("layer", LayerOf(item, "items"));
        AddModel(entity, item);
        AddBox(entity, ToVec3(item["size"]));
        AddClasses(entity, item);
        // Added only if no class of the item already is one or stands on it, so that it does not
        // get two.
        if (!IsA(item, "ReturnToPosition")) AddComponent(entity, "ReturnToPosition");
        if (IsA(item, "Item")) AddComponent(entity, "RigidBody");  // falls when it is thrown
        SetSwitchedOff(entity, item);
        AddChild(group, Dressed(std::move(entity)));
    }
    return group;
}

Node Things::Decor() const {
    Node group = Group("Decor");
    for (const Node& decor : plan["decor"].Items()) {
        // Serves as the pattern for the copies below. Decor does not go through AddClasses, so it
        // gets no components from classes and its words are not checked.
        Node entity = EntityOf(decor);
        AddModel(entity, decor);
        if (!decor.Has("spots")) {
            AddChild(group, std::move(entity));
            continue;
        }
        const float height = decor["position"][1].AsFloat();
        // With a height of 0.5, the spot 2, 3, 90 stands at (2, 0.5, 3) and is turned by 90
        // degrees; a fourth number would replace the 0.5. The entry's own x, z and facing are not
        // used then.
        for (const Node& spot : decor["spots"].Items()) {  // x, z, facing and, if it differs, the height
            Node copy = entity;
            copy.Set("position", ToNode(Vec3(spot[0].AsFloat(), spot[3].AsFloat(height), spot[1].AsFloat())));
            copy.Set("rotation", ToNode(Vec3(0, spot[2].AsFloat(), 0)));
            AddChild(group, std::move(copy));
        }
    }
    return group;
}

static Node WishCalled(const Node& id) {
    // The id "feed" becomes "template:wishes/feed". The line is carried over, so that faults about
    // the new value still point into the plan.
    Node wish = "template:wishes/" + id.AsString();
    wish.line = id.line;
    return wish;
}

Node Things::PointAreas() const {
    // `high` collects the free points above level 0 from the whole plan, whatever their room.
    Node areas = Node::List(), high = Node::List();
    for (const Node& point : plan["points"].Items())
        if (point["kind"].AsString() == "free" && point["level"].AsInt() > 0) high.Add(point["id"]);
    // Each room gets an area, even without points. A point that names no room is in none of them.
    for (const Node& room : plan["rooms"].Items()) {
        Node points = Node::List();
        for (const Node& point : plan["points"].Items())
            if (point["room"].AsString() == room["id"].AsString()) points.Add(point["id"]);
        Node area = Node::Map();
        area.Set("name", room["areaName"]);
        area.Set("list", std::move(points));
        areas.Add(std::move(area));
    }
    Node group = Group("PointAreas");
    if (plan["points"].Items().empty()) return group;
    AddComponent(group, "POIAreas").Set("areas", std::move(areas));
    AddComponent(group, "HighgroundPointsOfInterest").Set("pointsOfInterest", std::move(high));
    // Registered by its class alone, without an id.
    AddComponent(group, "SceneObject").Set("obj", ".@HighgroundPointsOfInterest");
    return group;
}

Node Things::Points() const {
    std::set<std::string> locked;  // rooms whose key must be won
    for (const Node& room : plan["rooms"].Items())
        if (!room["roomKey"].AsString().empty()) locked.insert(room["id"].AsString());

    Node group = Group("Points");
    for (const Node& written : plan["points"].Items()) {
        Node point = written;
        // The plan gives only the wish's id. A point with a wish is by default kept from random
        // choice and marked as used by a wish; what the entry says itself is kept. This must be
        // done before AddClasses copies the fields.
        if (point.Has("behaviour")) {
            point.Set("behaviour", WishCalled(point["behaviour"]));
            if (!point.Has("allowRandomSelect")) point.Set("allowRandomSelect", false);
            if (!point.Has("isUsedByWish")) point.Set("isUsedByWish", true);
        }
        Node entity = EntityOf(point);
        AddClasses(entity, point);
        // The points of a locked room start switched off, although PointAreas lists them all the
        // same.
        if (locked.count(point["room"].AsString())) entity.Set("active", false);
        AddChild(group, std::move(entity));
    }
    return group;
}

Node Things::RoomKeys() const {
    Node group = Group("DoorsManager"), settings = Node::List(), always = Node::List();
    // This section, `opening`, lists how rooms are opened; the `openings` that Shell reads are
    // holes in walls. Entries without a key are set aside in `always`: the keys A, none, B give
    // the order A, B, none.
    for (const Node& opening : plan["opening"].Items()) {
        const std::string& key = opening["roomKey"].AsString();
        Node room = Node::Map(), wishes = Node::List();
        // Finds the door by the key they share. If several doors have the same key, the last one
        // is used.
        for (const Node& door : plan["doors"].Items()) {
            if (key.empty() || door["roomKey"].AsString() != key) continue;
            room.Set("door", door["id"]);
            room.Set("areaName", door["areaName"].AsString());
            room.Set("analyticKey", door["AnalyticsKey"].AsString());
        }
        // An opening without a key collects the wishes that name no key either.
        for (const Node& wish : plan["wishes"].Items())
            if (wish["opensWith"].AsString() == key) wishes.Add(WishCalled(wish["wishId"]));
        room.Set("rewardId", opening["rewardId"]);
        room.Set("wishesList", std::move(wishes));
        (key.empty() ? always : settings).Add(std::move(room));
    }
    // At the end, because saved games refer to the other rooms by their place in this list.
    for (const Node& room : always.Items()) settings.Add(room);
    if (!settings.Items().empty()) AddComponent(group, "DoorsManager").Set("settings", std::move(settings));
    return group;
}

Node Things::Places() const {
    Node group = Group("Places");
    for (const Node& place : plan["places"].Items()) {
        if (place.Has("sceneId") && place.Has("class"))
            continue;  // a start place: the scene itself puts the player or a pet there
        Node entity = EntityOf(place);
        AddClasses(entity, place);
        // A place without a model is just a position with its components. With a model it starts
        // switched off, and it gets a trigger only if it has a class.
        if (place.Has("model")) {  // dirt, treasures: the game shows them
            AddModel(entity, place);
            if (place.Has("class")) AddBox(entity, ToVec3(place["size"])).Set("isTrigger", true);
            entity.Set("active", false);
        }
        AddChild(group, std::move(entity));
    }
    return group;
}

Node Things::HeightAreas() const {
    Node group = Group("HeightAreas");
    for (const Node& written : plan["heightAreas"].Items()) {
        Node area = written;
        Node entity = EntityOf(area);
        AddBox(entity, ToVec3(area["size"])).Set("enabled", false);  // not solid: only its size is used
        // An end written as coordinates becomes a child entity, and the field then holds the path
        // to it. For an area at (10, 0, 4), a Start of (10, 0, 2) gives a child at (0, 0, -2). An
        // end that is not a list is left as written. AddClasses must come after this, to copy the
        // paths.
        for (const char* end : {"Start", "End"}) {
            if (!area[end].IsList()) continue;
            AddChild(entity, EntityAt(end, ToVec3(area[end]) - ToVec3(area["position"])));
            area.Set(end, std::string("./") + end);
        }
        AddClasses(entity, area);
        AddChild(group, std::move(entity));
    }
    return group;
}

Node Things::Zones() const {
    Node group = Group("Zones");
    for (const Node& zone : plan["zones"].Items()) {
        const std::string& kind = zone["kind"].AsString();
        if (kind == "keepClear") continue;  // only a note for people who change the plan
        Node entity = EntityOf(zone);
        entity.Set("layer", LayerOf(zone, "zones"));
        AddModel(entity, zone);
        const Vec3 size = ToVec3(zone["size"]);
        if (kind == "hidden") {  // a closed shed
            const float thick = 0.1f;
            // The upper face of the floor is at the zone's foot. The walls are centred on the
            // edges of the zone, so they reach half their thickness into it.
            AddBox(entity, {size.x, thick, size.z}, {0, -thick, 0});
            for (const float side : {-1.0f, 1.0f}) {
                AddBox(entity, {thick, size.y, size.z}, {side * size.x / 2, 0, 0});
                AddBox(entity, {size.x, size.y, thick}, {0, 0, side * size.z / 2});
            }
        } else {
            // Only a blocker is solid; zones of other kinds just notice what enters.
            AddBox(entity, size).Set("isTrigger", kind != "blocker");
        }
        AddClasses(entity, zone);
        SetSwitchedOff(entity, zone);
        AddChild(group, Dressed(std::move(entity)));
    }
    return group;
}

Node Things::Tracks() const {
    Node group = Group("Tracks");
    for (const Node& track : plan["tracks"].Items()) {
        // The track stays at the origin without a turn, so the coordinates of its points can be
        // used unchanged for the children.
        Node entity = EntityAt(track["id"].AsString(), Vec3(0));  // its points stand where the plan says
        AddClasses(entity, track);
        int number = 0;
        // The children keep the order of the plan and are numbered from 1. `points` is one of the
        // plan's own words, so the components do not get it as a field.
        for (const Node& point : track["points"].Items())
            AddChild(entity, EntityAt("Point " + std::to_string(++number), ToVec3(point)));
        AddChild(group, std::move(entity));
    }
    return group;
}

}  // namespace plan
