/*
 * Supplies the reading, writing and copying of the built-in field types, and the shared loops and
 * lookups behind the templates for enumerations, references and lists. Each built-in type has one
 * static FieldType, made at the first call and handed out by address. Its functions get the field
 * as a void pointer and cast it, so the caller must pair each field with the FieldType of exactly
 * its type. When a node does not fit a built-in type, the mistake goes to the ReadContext and the
 * field keeps its value.
 */
#include "engine/core/FieldTypes.h"

#include <cstdio>

#include "engine/core/Text.h"

namespace engine {

// Only reports; the caller has to leave the field alone. It returns nothing, so the void readers
// can report and leave in one statement. For null the kind says it all, so no value is quoted.
void WrongKind(const Node& node, const char* expected, ReadContext& context) {
    // The message quotes the value, so that the field is found even on a long line.
    context.Error(node.line, std::string("expected ") + expected + ", found " + node.KindName() +
                                 (node.IsNull() ? "" : " " + Utf8Cut(node.ToText(), 40)));
}

namespace detail {

// A number is taken as the value itself, because enumerations are written as numbers. Text must
// equal one of the names. The names passed on the way are collected, so that after a failed search
// the message can list them all. The caller gives the field's present value as `fallback`, which
// leaves the field unchanged after a mistake.
int ReadEnum(const Node& node, std::span<const EnumEntry> entries, int fallback, ReadContext& context) {
    if (node.IsNumber()) return int(node.AsInt());
    std::string names;
    for (const EnumEntry& entry : entries) {
        if (node.AsString() == entry.name) return entry.value;
        names += (names.empty() ? "" : ", ") + std::string(entry.name);
    }
    context.Error(node.line, "no such value '" + node.AsString() + "'; known: " + names);
    return fallback;
}

void ReadReference(const Node& node, const std::type_info& wanted, void* reference,
                   bool (*assign)(void* reference, Object* object), ReadContext& context) {
    // Null and empty text both mean "no object". That is no mistake, and the reference stays as
    // the caller left it.
    if (node.IsNull() || (node.IsString() && node.AsString().empty())) return;
    // The lambda keeps the bare address of the reference, so the field must not move or die before
    // the context has called it.
    context.Resolve(node, wanted, [=](Object* object) { return assign(reference, object); });
}
Node WriteReference(const Object* object) { return object ? Node(object->Describe()) : Node(); }

// The items' type is unknown here, so their addresses are counted in bytes: with an itemSize of 4,
// item 3 starts at byte 12. The caller must already have made node.Size() items.
void ReadItems(const Node& node, void* items, size_t itemSize, const FieldType* type, ReadContext& context) {
    for (size_t i = 0; i < node.Size(); ++i) type->read(node[i], static_cast<char*>(items) + i * itemSize, context);
}
Node WriteItems(const void* items, size_t count, size_t itemSize, const FieldType* type) {
    Node list = Node::List();
    for (size_t i = 0; i < count; ++i) list.Add(type->write(static_cast<const char*>(items) + i * itemSize));
    return list;
}
// Goes through the type's own copy instead of copying bytes, so that strings and references inside
// the items are treated properly. Both sides must hold `count` items.
void CopyItems(void* to, const void* from, size_t count, size_t itemSize, const FieldType* type, const CopyMap& map) {
    for (size_t i = 0; i < count; ++i)
        type->copy(static_cast<char*>(to) + i * itemSize, static_cast<const char*>(from) + i * itemSize, map);
}

}  // namespace detail

namespace {

// For types whose copy is a plain assignment. They must not refer to objects that a copy has to
// exchange, since the CopyMap is ignored.
template <class T>
constexpr FieldType PlainType(const char* kind, void (*read)(const Node&, void*, ReadContext&),
                              Node (*write)(const void*)) {
    return {kind, read, write, &detail::PlainCopy<T>};
}

template <int N> bool ReadNumbers(const Node& node, float* values, ReadContext& context) {
    // Indexed by N, so only vectors of 2 to 4 numbers have a text here.
    static const char* const expected[] = {"", "", "[x, y]", "[x, y, z]", "[x, y, z, w]"};
    bool fits = node.IsList() && node.Size() == size_t(N);
    // All items are checked before the first is stored, so a list like [1, 2, "x"] changes nothing
    // instead of half the vector.
    for (int i = 0; fits && i < N; ++i) fits = node[i].IsNumber();
    if (!fits) {
        WrongKind(node, expected[N], context);
        return false;
    }
    for (int i = 0; i < N; ++i) values[i] = node[i].AsFloat();
    return true;
}
template <int N> Node WriteNumbers(const float* values) {
    Node list = Node::List();
    for (int i = 0; i < N; ++i) list.Add(values[i]);
    return list;
}
// Treats the vector as N floats in a row, starting at component 0. T therefore needs an operator[]
// that returns a reference, and no gaps between its components.
template <class T, int N> const FieldType* VectorType() {
    static const FieldType type = PlainType<T>(
        "list of numbers",
        [](const Node& node, void* field, ReadContext& context) {
            ReadNumbers<N>(node, &(*static_cast<T*>(field))[0], context);
        },
        [](const void* field) { return WriteNumbers<N>(&(*static_cast<const T*>(field))[0]); });
    return &type;
}

bool ReadColor(const Node& node, Color& color) {
    if (node.IsString()) {
        unsigned r = 0, g = 0, b = 0, a = 255;
        const std::string& text = node.AsString();
        const int found = std::sscanf(text.c_str(), "#%2x%2x%2x%2x", &r, &g, &b, &a);
        // sscanf alone would also take a half pair at the end, as in "#FFE9C01", so the length is
        // checked too. With six digits `a` keeps its 255: "#FFE9C0" gives about (1, 0.914, 0.753,
        // 1).
        if (found < 3 || (text.size() != 7 && text.size() != 9)) return false;
        color = {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255};
        return true;
    }
    if (!node.IsList() || node.Size() < 3 || node.Size() > 4) return false;
    // A list of three numbers is opaque: the missing fourth takes the default 1.
    color = {node[0].AsFloat(), node[1].AsFloat(), node[2].AsFloat(), node[3].AsFloat(1)};
    return true;
}

}  // namespace

template <> const FieldType* TypeOfField<bool>() {
    static const FieldType type = PlainType<bool>(
        "true or false",
        [](const Node& node, void* field, ReadContext& context) {
            if (node.GetKind() != Node::Kind::Bool) return WrongKind(node, "true or false", context);
            *static_cast<bool*>(field) = node.AsBool();
        },
        [](const void* field) { return Node(*static_cast<const bool*>(field)); });
    return &type;
}

template <class T> static const FieldType* WholeNumberType() {
    static const FieldType type = PlainType<T>(
        "whole number",
        [](const Node& node, void* field, ReadContext& context) {
            // Casting to T and back shows whether anything is lost. 2.5 is refused because of its
            // fraction, and 3000000000 for a 32-bit int because the cast turns it into
            // -1294967296.
            if (!node.IsNumber() || double(T(node.AsInt())) != node.AsNumber())
                return WrongKind(node, "whole number", context);
            *static_cast<T*>(field) = T(node.AsInt());
        },
        [](const void* field) { return Node(int64_t(*static_cast<const T*>(field))); });
    return &type;
}
template <> const FieldType* TypeOfField<int>() { return WholeNumberType<int>(); }
template <> const FieldType* TypeOfField<int64_t>() { return WholeNumberType<int64_t>(); }

template <class T> static const FieldType* NumberType() {
    static const FieldType type = PlainType<T>(
        "number",
        [](const Node& node, void* field, ReadContext& context) {
            if (!node.IsNumber()) return WrongKind(node, "number", context);
            *static_cast<T*>(field) = T(node.AsNumber());
        },
        [](const void* field) { return Node(*static_cast<const T*>(field)); });
    return &type;
}
template <> const FieldType* TypeOfField<float>() { return NumberType<float>(); }
template <> const FieldType* TypeOfField<double>() { return NumberType<double>(); }

template <> const FieldType* TypeOfField<std::string>() {
    static const FieldType type = PlainType<std::string>(
        "text",
        [](const Node& node, void* field, ReadContext& context) {
            if (!node.IsString() && !node.IsNull()) return WrongKind(node, "text", context);
            *static_cast<std::string*>(field) = node.AsString();
        },
        [](const void* field) { return Node(*static_cast<const std::string*>(field)); });
    return &type;
}

template <> const FieldType* TypeOfField<Vec2>() { return VectorType<Vec2, 2>(); }
template <> const FieldType* TypeOfField<Vec3>() { return VectorType<Vec3, 3>(); }
template <> const FieldType* TypeOfField<Vec4>() { return VectorType<Vec4, 4>(); }

template <> const FieldType* TypeOfField<Quat>() {
    static const FieldType type = PlainType<Quat>(
        "list of three angles",
        [](const Node& node, void* field, ReadContext& context) {
            Vec3 degrees;
            // Content holds angles, the field a quaternion. Different angles can describe the same
            // rotation, so the ones written later need not be those read.
            if (ReadNumbers<3>(node, &degrees[0], context)) *static_cast<Quat*>(field) = FromEuler(degrees);
        },
        [](const void* field) {
            const Vec3 degrees = ToEuler(*static_cast<const Quat*>(field));
            return WriteNumbers<3>(&degrees[0]);
        });
    return &type;
}

template <> const FieldType* TypeOfField<Color>() {
    static const FieldType type = PlainType<Color>(
        "colour",
        [](const Node& node, void* field, ReadContext& context) {
            if (!ReadColor(node, *static_cast<Color*>(field)))
                WrongKind(node, "a colour like \"#FFE9C0\" or [r, g, b, a]", context);
        },
        [](const void* field) { return WriteNumbers<4>(&static_cast<const Color*>(field)->r); });
    return &type;
}

template <> const FieldType* TypeOfField<DateTime>() {
    static const FieldType type = PlainType<DateTime>(
        "date",
        [](const Node& node, void* field, ReadContext& context) {
            const std::optional<DateTime> date = DateTime::Parse(node.AsString());
            if (!date) return WrongKind(node, "a date like \"2026-12-22T19:11:05\"", context);
            *static_cast<DateTime*>(field) = *date;
        },
        [](const void* field) { return Node(static_cast<const DateTime*>(field)->Text()); });
    return &type;
}

template <> const FieldType* TypeOfField<Node>() {
    static const FieldType type = PlainType<Node>(
        "anything", [](const Node& node, void* field, ReadContext&) { *static_cast<Node*>(field) = node; },
        [](const void* field) { return *static_cast<const Node*>(field); });
    return &type;
}

}  // namespace engine
