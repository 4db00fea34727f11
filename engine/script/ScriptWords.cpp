/*
 * Holds the tables of commands and readings, and evaluates the values and conditions that scripts
 * ask for. AskCondition splits a condition at `and` and `or`, AskOne takes `not` and the
 * comparison off each part, and ReadForScript gets the value from a registered reading or, failing
 * that, from a path to an entity or component. Values travel as Nodes, and ShowForScript gives the
 * text used both in messages and in text comparisons. Faults in the words are thrown as
 * std::runtime_error.
 */
#include "engine/script/ScriptWords.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"

namespace engine {

namespace {

// The table is made at its first use, so Add can be called while the statics of other files are
// being initialised, in whatever order that happens.
std::map<std::string, ScriptWords::Entry>& AllCommands() {
    static std::map<std::string, ScriptWords::Entry> commands;
    return commands;
}
std::map<std::string, ScriptWords::Entry>& AllReadings() {
    static std::map<std::string, ScriptWords::Entry> readings;
    return readings;
}

Ref<Entity> FirstWith(const std::string& className) {
    const ClassInfo* wanted = ClassInfo::Find(className);
    for (const Ref<Component>& component : wanted ? Scenes::FindAll<Component>() : std::vector<Ref<Component>>())
        if (component->Class() && component->Class()->Is(*wanted)) return component->EntityRef();
    return nullptr;
}

// The limits come from the usage text and count the command's own name. "press KEY [SECONDS]"
// gives 2 to 3 words, and "say TEXT..." gives 1 to 1000, because a word with dots may also be left
// out.
ScriptWords::Entry EntryOf(const std::string& usage) {
    const std::vector<std::string> words = Split(usage, ' ');
    ScriptWords::Entry entry{usage, 0, words.size(), {}, {}};
    for (const std::string& word : words) {
        if (word.ends_with("...")) entry.most = 1000;
        if (word[0] != '[' && !word.ends_with("...")) ++entry.least;
    }
    return entry;
}

// ---- described fields by path ----

const Node& PartOf(const Node& value, const std::string& part) {
    // Single letters name axes, so "x" is item 0 and "w" is item 3. Other parts of a list are read
    // as an index, and parts of a map as a key.
    if (value.IsList() && part.size() == 1) {
        const size_t axis = std::string("xyzw").find(part);
        if (axis != std::string::npos) return value[axis];
    }
    return value.IsList() ? value[size_t(ParseNumber(part, -1))] : value[part];
}

// The built-in names win over component fields of the same name, and among components the first
// one with the field wins. `isKnown` tells an unknown field from a known one whose value is null.
Node FieldOfEntity(const Ref<Entity>& entity, const std::string& field, bool& isKnown) {
    isKnown = true;
    const auto write = [](auto value) { return TypeOfField<decltype(value)>()->write(&value); };
    if (field == "position") return write(entity->Position());
    if (field == "rotation") return write(entity->Euler());
    if (field == "active") return entity->Active();
    if (field == "name") return entity->name;
    for (Component* component : entity->Components())
        if (const Field* described = component->Class() ? component->Class()->FindField(field) : nullptr)
            return described->type->write(described->In(component));
    isKnown = false;
    return {};
}

Component* FindComponent(const Ref<Entity>& entity, const std::string& className) {
    const ClassInfo* wanted = ClassInfo::Find(className);
    if (!wanted) return nullptr;
    if (entity) {
        for (Component* component : entity->Components())
            if (component->Class() && component->Class()->Is(*wanted)) return component;
        return nullptr;
    }
    // The first pass uses the narrower search, so a component that is inactive is returned only
    // when no active one fits.
    for (const bool inactiveToo : {false, true})
        for (const Ref<Component>& component : Scenes::FindAll<Component>(inactiveToo))
            if (component->Class() && component->Class()->Is(*wanted)) return component.Get();
    return nullptr;
}

/// "Player/FirstPersonController.walkingSpeed", "WishesManager.count", "Player.position.x".
Node ReadPath(const std::string& path) {
    const size_t slash = path.rfind('/');
    // The dot is looked for after the last slash, so entity names further up may contain dots:
    // "a.b/Door.isOpen" has the owner "a.b/Door" and the part "isOpen".
    const size_t dot = path.find('.', slash == std::string::npos ? 0 : slash);
    const std::string owner = path.substr(0, dot);
    std::vector<std::string> parts =
        dot == std::string::npos ? std::vector<std::string>() : Split(path.substr(dot + 1), '.');

    // The owner is tried as an entity first. Only when there is none is its last piece taken as a
    // component class, on the entity before the slash or, without a slash, in all scenes.
    Ref<Entity> entity = Scenes::FindEntity(owner);
    Component* component = nullptr;
    if (!entity && slash == std::string::npos) component = FindComponent(nullptr, owner);
    if (!entity && slash != std::string::npos)
        if (const Ref<Entity> above = Scenes::FindEntity(owner.substr(0, slash)))
            component = FindComponent(above, owner.substr(slash + 1));
    // A missing owner gives null and not an error, so a condition can wait for something that does
    // not exist yet.
    if (!entity && !component) return {};
    if (parts.empty()) return entity ? entity->name : component->Describe();

    Node value;
    bool isKnown = true;
    if (component) {
        const Field* field = component->Class()->FindField(parts[0]);
        if (field)
            value = field->type->write(field->In(component));
        else if (parts[0] == "enabled")
            value = component->Enabled();
        else
            isKnown = false;
    } else {
        value = FieldOfEntity(entity, parts[0], isKnown);
    }
    if (!isKnown) throw std::runtime_error("'" + owner + "' has no field '" + parts[0] + "'");
    for (size_t i = 1; i < parts.size(); ++i) {
        // "count" stands for the size only on a list; on a map it is an ordinary key.
        if (parts[i] == "count" && value.IsList()) return int64_t(value.Size());
        // PartOf returns a reference into `value`. The copy is needed because assigning the part
        // straight to `value` would overwrite the tree it is read from.
        const Node part = PartOf(value, parts[i]);
        value = part;
    }
    return value;
}

// ---- comparing ----

constexpr const char* OPERATORS[] = {"==", "!=", "<", "<=", ">", ">=", "contains"};

// A string is true when it is not empty, so even the text "false" counts as true.
bool IsTrue(const Node& value) {
    if (value.IsString()) return !value.AsString().empty();
    if (value.IsNumber()) return value.AsNumber() != 0;
    if (value.IsList() || value.IsMap()) return value.Size() > 0;
    return value.AsBool();
}

bool Compare(const Node& value, const std::string& compare, const std::string& wanted) {
    if (compare == "contains") return ShowForScript(value).find(wanted) != std::string::npos;
    int order;
    if (value.IsNumber()) {
        // When the wanted word is no number, the difference is NaN and only != holds.
        const double difference = value.AsNumber() - ParseNumber(wanted, std::nan(""));
        if (std::isnan(difference)) return compare == "!=";
        // Numbers closer than a millionth count as equal, so 0.1 + 0.2 == 0.3 holds and < does
        // not.
        order = std::abs(difference) < 1e-6 ? 0 : difference < 0 ? -1 : 1;
    } else {
        if (value.IsNull() && compare != "==" && compare != "!=") return false;
        // Everything else is compared as text, letter by letter, so the string "10" comes before
        // "9". A null value shows as "nothing", and `== nothing` therefore holds for it.
        order = ShowForScript(value).compare(wanted);
    }
    if (compare == "==") return order == 0;
    if (compare == "!=") return order != 0;
    if (compare == "<") return order < 0;
    if (compare == "<=") return order <= 0;
    if (compare == ">") return order > 0;
    return order >= 0;
}

ScriptCondition AskOne(std::vector<std::string> words) {
    bool negated = false;
    while (!words.empty() && words[0] == "not") {
        negated = !negated;
        words.erase(words.begin());
    }
    if (words.empty()) throw std::runtime_error("a condition is missing");
    std::string compare, wanted;
    // An operator is recognised only as the second word from the end, with at least one word
    // before it to read. `Player.position.x > 3` leaves "Player.position.x" as the value.
    if (words.size() >= 3 &&
        std::find(std::begin(OPERATORS), std::end(OPERATORS), words[words.size() - 2]) != std::end(OPERATORS)) {
        compare = words[words.size() - 2], wanted = words.back();
        words.resize(words.size() - 2);
    }
    const Node value = ReadForScript(words);
    const bool holds = compare.empty() ? IsTrue(value) : Compare(value, compare, wanted);
    return {holds != negated, Join(words, " ") + " is " + ShowForScript(value)};
}

}  // namespace

void ScriptWords::Add(const std::string& usage, Command command) {
    Entry entry = EntryOf(usage);
    entry.command = std::move(command);
    // The first word of the usage is the key, and a second Add with the same name replaces the
    // first.
    AllCommands()[Split(usage, ' ')[0]] = std::move(entry);
}
void ScriptWords::Add(const std::string& usage, Reading reading) {
    Entry entry = EntryOf(usage);
    entry.reading = std::move(reading);
    AllReadings()[Split(usage, ' ')[0]] = std::move(entry);
}
const std::map<std::string, ScriptWords::Entry>& ScriptWords::Commands() { return AllCommands(); }

Node ReadForScript(const std::vector<std::string>& words) {
    // Readings are looked up before paths, so an entity with the name of a reading cannot be read
    // by that plain name. `words` must not be empty.
    const auto reading = AllReadings().find(words.at(0));
    if (reading != AllReadings().end()) {
        if (words.size() < reading->second.least || words.size() > reading->second.most)
            throw std::runtime_error("'" + Join(words, " ") + "' cannot be read: this wants " + reading->second.usage +
                                     ", and to compare it == != < <= > >= or contains");
        return reading->second.reading(words);
    }
    if (words.size() > 1) {
        std::string names;
        for (const auto& [name, entry] : AllReadings()) names += (names.empty() ? "" : ", ") + name;
        throw std::runtime_error("nothing reads '" + words[0] + "'; known: " + names);
    }
    const Node value = ReadPath(words[0]);
    // A plain name that finds nothing is reported as an error, while a path with a dot or slash
    // may give null.
    if (value.IsNull() && words[0].find_first_of("./") == std::string::npos)
        throw std::runtime_error(NothingCalled(words[0]));
    return value;
}

double ScriptNumber(const std::string& word) {
    constexpr double MOST = 1e7;
    const double value = ParseNumber(word, std::numeric_limits<double>::quiet_NaN());
    if (std::isnan(value)) throw std::runtime_error("'" + word + "' is no number");
    // The limit also turns away infinity and lets callers convert the result to int without
    // overflow.
    if (std::abs(value) > MOST) throw std::runtime_error(word + " is more than any game needs");
    return value;
}

std::string NothingCalled(const std::string& name) {
    std::vector<std::string> names;
    for (const Ref<Component>& component : Scenes::FindAll<Component>(true)) names.push_back(component->Name());
    for (const auto& [reading, entry] : AllReadings()) names.push_back(reading);
    return "nothing is called '" + name + "'" + DidYouMean(name, names);
}

Ref<Entity> ScriptEntity(const std::string& name) {
    // "@Door" means the first entity found with a component of class Door; other names go to the
    // scene search.
    const Ref<Entity> entity = name.starts_with('@') ? FirstWith(name.substr(1)) : Scenes::FindEntity(name);
    if (!entity) throw std::runtime_error(NothingCalled(name));
    return entity;
}

// Compare works on this text, so a change to the wording here also changes which conditions hold.
std::string ShowForScript(const Node& value) {
    if (value.IsNull()) return "nothing";
    if (value.IsString()) return value.AsString();
    if (value.GetKind() == Node::Kind::Bool) return value.AsBool() ? "true" : "false";
    return value.ToText();
}

ScriptCondition AskCondition(const std::vector<std::string>& words) {
    // `or` binds weaker than `and`.
    ScriptCondition all;
    bool group = true;
    std::vector<std::string> one;
    // The loop runs one step past the last word to close the final part. For `a or b and c` with
    // only a false, the first group fails, then b and c form a new group that makes the whole
    // hold. No words at all make AskOne throw.
    for (size_t i = 0; i <= words.size(); ++i) {
        const bool isEnd = i == words.size();
        if (!isEnd && words[i] != "and" && words[i] != "or") {
            one.push_back(words[i]);
            continue;
        }
        // Each part is asked even when the result is already settled, so every false part gets
        // into `found`. Words have lost their quotes by now, so a quoted "and" also splits the
        // condition.
        const ScriptCondition condition = AskOne(std::move(one));
        // A moved-from vector has unspecified contents, so it is cleared before it is filled
        // again.
        one.clear();
        group = group && condition.holds;
        if (!condition.holds) all.found += (all.found.empty() ? "" : ", ") + condition.found;
        if (isEnd || words[i] == "or") {
            all.holds = all.holds || group;
            group = true;
        }
    }
    return all;
}

}  // namespace engine
