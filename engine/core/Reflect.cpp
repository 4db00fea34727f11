/*
 * Keeps the tables of registered classes and walks their descriptions to find members, make
 * objects, copy fields and turn them into nodes and back. AddClass files each record under its
 * type, full name and short name, and both Find functions read those tables. Lookups by name climb
 * from a class to its bases, while EachField runs the other way. ReadFields and WriteFields take a
 * bare span of fields, so records that were not registered can use them too.
 */
#include "engine/core/Reflect.h"

#include <algorithm>
#include <cassert>
#include <typeindex>

#include "engine/core/Text.h"

namespace engine {

namespace {
struct ClassTable {
    std::vector<const ClassInfo*> all;
    std::unordered_map<std::string, const ClassInfo*> byName;
    std::unordered_map<std::string, int> shortNames;  // how many classes have each short name
    std::unordered_map<std::type_index, const ClassInfo*> byType;
};
// Made on first use, because REGISTER calls AddClass from static initialisers whose order across
// source files is not fixed. It is not deleted, so lookups still work while other statics are
// destroyed.
ClassTable& Classes() {
    static ClassTable* table = new ClassTable;
    return *table;
}
}  // namespace

void detail::AddClass(ClassInfo& info, const char* name) {
    ClassTable& table = Classes();
    info.name = Replace(name, "::", ".");
    if (info.name.starts_with("engine.")) info.name = info.name.substr(7);
    // Without a dot rfind gives npos, and npos + 1 wraps to 0, so the whole name becomes the short
    // one.
    info.shortName = info.name.substr(info.name.rfind('.') + 1);
    info.order = int(table.all.size());
    assert(!table.byType.count(*info.type) && "a class is registered twice");
    table.all.push_back(&info);
    table.byType[*info.type] = &info;
    table.byName[info.name] = &info;
    // Only the first class with a short name gets an entry for it; later ones just raise the
    // count. As emplace does not overwrite, a full name spelled the same keeps its entry.
    if (++table.shortNames[info.shortName] == 1) table.byName.emplace(info.shortName, &info);
}

const ClassInfo* ClassInfo::Find(std::string_view name) {
    const auto found = Classes().byName.find(std::string(name));
    if (found == Classes().byName.end()) return nullptr;
    const ClassInfo* info = found->second;
    // If a.Bar and b.Bar both exist, "Bar" leads to the first, but its count of 2 makes the answer
    // null. Full names still work.
    return info->name == name || Classes().shortNames[info->shortName] == 1 ? info : nullptr;
}
const ClassInfo* ClassInfo::Find(const std::type_info& type) {
    const auto found = Classes().byType.find(type);
    return found == Classes().byType.end() ? nullptr : found->second;
}
const std::vector<const ClassInfo*>& ClassInfo::All() { return Classes().all; }

Object* ClassInfo::Make() const {
    if (!make) return nullptr;
    Object* object = make();
    object->classInfo = this;
    return object;
}

bool ClassInfo::Is(const ClassInfo& other) const {
    for (const ClassInfo* info = this; info; info = info->base)
        if (info == &other) return true;
    return false;
}

const Field* ClassInfo::FindField(std::string_view wanted) const {
    // Starting at the class itself lets a field hide one of the same name in a base.
    for (const ClassInfo* info = this; info; info = info->base)
        for (const Field& field : info->fields)
            if (wanted == field.name) return &field;
    return nullptr;
}
const Method* ClassInfo::FindMethod(std::string_view wanted) const {
    for (const ClassInfo* info = this; info; info = info->base)
        for (const Method& method : info->methods)
            if (wanted == method.name) return &method;
    return nullptr;
}
void ClassInfo::EachField(const std::function<void(const Field&)>& visit) const {
    if (base) base->EachField(visit);
    for (const Field& field : fields) visit(field);
}
std::vector<std::string> ClassInfo::FieldNames() const {
    std::vector<std::string> names;
    EachField([&](const Field& field) { names.push_back(field.name); });
    return names;
}

void CopyFields(const Object& from, Object& to) {
    // The offsets of one class are applied to both objects, so their classes must be identical,
    // not merely related.
    assert(from.Class() && from.Class() == to.Class());
    const CopyMap same = [](Object* thing) { return thing; };
    from.Class()->EachField([&](const Field& field) { field.type->copy(field.In(&to), field.In(&from), same); });
}

void ReadFields(const Node& node, std::span<const Field> fields, void* object, ReadContext& context) {
    for (const auto& [key, value] : node.Entries()) {
        // Only the given span is searched. ClassInfo::fields leaves out the base's fields, so
        // passing it alone makes inherited names errors.
        const auto field = std::find_if(fields.begin(), fields.end(), [&](const Field& f) { return key == f.name; });
        if (field != fields.end()) {
            field->type->read(value, field->In(object), context);
            continue;
        }
        std::vector<std::string> names;
        for (const Field& known : fields) names.push_back(known.name);
        context.Error(value.line, "no field '" + key + "'" + DidYouMean(key, names));
    }
}

Node WriteFields(std::span<const Field> fields, const void* object) {
    Node map = Node::Map();
    for (const Field& field : fields) map.Entries().emplace_back(field.name, field.type->write(field.In(object)));
    return map;
}

}  // namespace engine
