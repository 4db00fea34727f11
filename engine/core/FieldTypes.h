/*
 * Finds for a field's C++ type the FieldType that reads, writes and copies it. Built-in types have
 * their own TypeOfField specialisations; for others the general TypeOfField wraps the functions of
 * FieldTraits<T> in ones that take void pointers. Containers ask TypeOfField for their items' type
 * in turn, so lists, maps, optionals and records can be nested freely. References are filled in
 * through an address noted while reading, so a container must give its items their final place
 * before it reads them. ArgAs and ConcreteOf at the end serve method calls and the search for
 * classes.
 */
#pragma once
// How each C++ type is read from content, written to records and copied. Included by Reflect.h.

#include "engine/core/Reflect.h"

namespace engine {

void WrongKind(const Node& node, const char* expected, ReadContext& context);

// Compiled once, in FieldTypes.cpp.
template <> const FieldType* TypeOfField<bool>();
template <> const FieldType* TypeOfField<int>();
template <> const FieldType* TypeOfField<int64_t>();
template <> const FieldType* TypeOfField<float>();
template <> const FieldType* TypeOfField<double>();
template <> const FieldType* TypeOfField<std::string>();
template <> const FieldType* TypeOfField<Vec2>();
template <> const FieldType* TypeOfField<Vec3>();
template <> const FieldType* TypeOfField<Vec4>();
template <> const FieldType* TypeOfField<Quat>();   // as Euler degrees
template <> const FieldType* TypeOfField<Color>();  // "#RRGGBB", "#RRGGBBAA" or a list of 3 or 4 numbers
template <> const FieldType* TypeOfField<DateTime>();
template <> const FieldType* TypeOfField<Node>();

namespace detail {

// The copy function for types without references to objects; the map has nothing to exchange in
// them.
template <class T> void PlainCopy(void* to, const void* from, const CopyMap&) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

// The parts of the templates below that do not depend on the type. They are compiled once, to save compile time: the
// templates are used with hundreds of types.
int ReadEnum(const Node& node, std::span<const EnumEntry> entries, int fallback, ReadContext& context);
// `assign` brings back the type that is lost in the void pointer: it casts the object found,
// stores it and returns false when the object is of another type.
void ReadReference(const Node& node, const std::type_info& wanted, void* reference,
                   bool (*assign)(void* reference, Object* object), ReadContext& context);
Node WriteReference(const Object* object);
void ReadItems(const Node& node, void* items, size_t itemSize, const FieldType* type, ReadContext& context);
Node WriteItems(const void* items, size_t count, size_t itemSize, const FieldType* type);
void CopyItems(void* to, const void* from, size_t count, size_t itemSize, const FieldType* type, const CopyMap& map);

/// How a type that is not built in is read, written and copied. Specialise it for new containers.
template <class T> struct FieldTraits;

template <class T>
requires std::is_enum_v<T>
struct FieldTraits<T> {
    // Without the description there would be no names to compare, so this stops the build with a
    // readable message.
    static_assert(DescribedEnum<T>, "DESCRIBE_ENUM is missing for this enumeration");
    static constexpr const char* kind = "name";
    static void Read(const Node& node, T& value, ReadContext& context) {
        // The present value is the fallback, so an unknown name is reported and changes nothing.
        value = T(ReadEnum(node, EnumEntries<T>(), int(value), context));
    }
    // Writes the number, not the name; ReadEnum accepts both.
    static Node Write(const T& value) { return int(value); }
    static void Copy(T& to, const T& from, const CopyMap&) { to = from; }
};

/// The key under which a record's type is written, as its first member. A record class that needs it has
/// `static constexpr const char* TYPE = "Cat+Data, Pets";`
inline constexpr const char* TYPE_KEY = "$type";
template <class T>
concept SaysItsType = requires {
    std::string_view(T::TYPE);
};

// Objects are excluded even though they may have described fields: they are held through Ref and
// written as references, while a record is part of its owner and is written out in full.
template <class T>
concept Record = std::is_class_v<T> && HasFields<T> && !std::is_base_of_v<Object, T>;

template <Record T> struct FieldTraits<T> {
    static constexpr const char* kind = "record";
    static void Read(const Node& node, T& value, ReadContext& context) {
        if (!node.IsMap()) return WrongKind(node, kind, context);
        if constexpr (SaysItsType<T>) {
            // The type that the text names is only compared with the expected one; it never decides what is created.
            if (node.Has(TYPE_KEY)) {
                // A record without the key is accepted as it is. With the key, the text must equal
                // T::TYPE exactly; otherwise the mistake is reported and none of the fields is
                // read.
                const std::string& found = node[TYPE_KEY].AsString();
                const std::string expected = "expected a record of " + std::string(T::TYPE);
                if (found != T::TYPE) return context.Error(node.line, expected + ", found " + found);
                // The key is no field of T, so it is taken out before the fields are read. This
                // needs a copy, because the node belongs to the caller and is const.
                Node fields = node;
                fields.Remove(TYPE_KEY);
                return ReadFields(fields, T::template DescribedFields<T>(), &value, context);
            }
        }
        ReadFields(node, T::template DescribedFields<T>(), &value, context);
    }
    static Node Write(const T& value) {
        Node fields = WriteFields(T::template DescribedFields<T>(), &value);
        // Inserted at the front, because the type has to be the first member of the record.
        if constexpr (SaysItsType<T>) fields.Entries().insert(fields.Entries().begin(), {TYPE_KEY, T::TYPE});
        return fields;
    }
    // Copies field by field, so that references inside the record pass through the map as well.
    // Assigning the whole record would leave them pointing at the original's objects. Members that
    // are not described are not copied.
    static void Copy(T& to, const T& from, const CopyMap& map) {
        for (const Field& field : T::template DescribedFields<T>())
            field.type->copy(field.In(&to), field.In(&from), map);
    }
};

template <class T> struct FieldTraits<Ref<T>> {
    static constexpr const char* kind = "reference";
    static void Read(const Node& node, Ref<T>& value, ReadContext& context) {
        // Cleared first, so that empty content or a failed search leaves null and not the former
        // object.
        value = nullptr;
        ReadReference(node, typeid(T), &value, &Assign, context);
    }
    // `reference` must really point to a Ref<T>, as Read above ensures. For an object of another
    // type the cast gives null, which is stored, and false is returned.
    static bool Assign(void* reference, Object* object) {
        T* fitting = dynamic_cast<T*>(object);
        *static_cast<Ref<T>*>(reference) = fitting;
        return fitting != nullptr;
    }
    static Node Write(const Ref<T>& value) { return WriteReference(value ? ObjectOf(value.Get()) : nullptr); }
    // The map tells which object takes the place of another in the copy. If it answers with the
    // same object, the reference is taken over as it is; this also covers null, where both
    // pointers are null. Another object is cast to T, and the result is null if it does not fit.
    static void Copy(Ref<T>& to, const Ref<T>& from, const CopyMap& map) {
        Object* object = from ? ObjectOf(from.Get()) : nullptr;
        Object* mapped = object ? map(object) : nullptr;
        to = mapped == object ? from : Ref<T>(dynamic_cast<T*>(mapped));
    }
};

template <class T> struct FieldTraits<std::vector<T>> {
    static constexpr const char* kind = "list";
    static void Read(const Node& node, std::vector<T>& value, ReadContext& context) {
        if (!node.IsList()) return WrongKind(node, kind, context);
        // Resized before any item is read, because references are filled in later and the items must not move.
        ReadItems(node, Sized(value, node.Size()), sizeof(T), TypeOfField<T>(), context);
    }
    static Node Write(const std::vector<T>& value) {
        return WriteItems(value.data(), value.size(), sizeof(T), TypeOfField<T>());
    }
    // `to` and `from` must be different lists, since `to` is emptied before the items are copied.
    static void Copy(std::vector<T>& to, const std::vector<T>& from, const CopyMap& map) {
        CopyItems(Sized(to, from.size()), from.data(), from.size(), sizeof(T), TypeOfField<T>(), map);
    }
    // Emptied before resizing, so that every item starts with its defaults. With resize alone, a
    // record in a shorter text would keep old values in the fields it does not mention. The
    // pointer is valid until the list changes its size again.
    static T* Sized(std::vector<T>& list, size_t size) {
        list.clear();
        list.resize(size);
        return list.data();
    }
};
// std::vector<bool> packs its items into bits, so there is no bool whose address ReadItems or
// WriteItems could use. The items are passed by value instead.
template <> struct FieldTraits<std::vector<bool>> {
    static constexpr const char* kind = "list";
    static void Read(const Node& node, std::vector<bool>& value, ReadContext& context) {
        if (!node.IsList()) return WrongKind(node, kind, context);
        value.clear();
        for (const Node& item : node.Items()) value.push_back(item.AsBool());
    }
    static Node Write(const std::vector<bool>& value) {
        Node list = Node::List();
        for (const bool item : value) list.Add(item);
        return list;
    }
    static void Copy(std::vector<bool>& to, const std::vector<bool>& from, const CopyMap&) { to = from; }
};

template <class T, size_t N> struct FieldTraits<std::array<T, N>> {
    static constexpr const char* kind = "list";
    static void Read(const Node& node, std::array<T, N>& value, ReadContext& context) {
        // The length is part of the type, so a list that is too short or too long is refused as a
        // whole. The items are not reset before reading, unlike those of a vector.
        if (!node.IsList() || node.Size() != N) return WrongKind(node, "list of that length", context);
        ReadItems(node, value.data(), sizeof(T), TypeOfField<T>(), context);
    }
    static Node Write(const std::array<T, N>& value) {
        return WriteItems(value.data(), N, sizeof(T), TypeOfField<T>());
    }
    static void Copy(std::array<T, N>& to, const std::array<T, N>& from, const CopyMap& map) {
        CopyItems(to.data(), from.data(), N, sizeof(T), TypeOfField<T>(), map);
    }
};

template <> struct FieldTraits<TimeSpan> {
    static constexpr const char* kind = "number of seconds";
    static void Read(const Node& node, TimeSpan& value, ReadContext& context) {
        if (!node.IsNumber()) return WrongKind(node, kind, context);
        // Fractions are allowed and are rounded to whole ticks: 1.5 becomes 15,000,000.
        value = TimeSpan::Seconds(node.AsNumber());
    }
    static Node Write(const TimeSpan& value) { return value.TotalSeconds(); }
    static void Copy(TimeSpan& to, const TimeSpan& from, const CopyMap&) { to = from; }
};

template <class T> struct FieldTraits<std::optional<T>> {
    static constexpr const char* kind = "value or null";
    static void Read(const Node& node, std::optional<T>& value, ReadContext& context) {
        value.reset();
        // emplace() makes a default value inside the optional, and the item is read into it there.
        // The optional is therefore filled even when reading the item reports a mistake; only null
        // leaves it empty.
        if (!node.IsNull()) TypeOfField<T>()->read(node, &value.emplace(), context);
    }
    static Node Write(const std::optional<T>& value) { return value ? TypeOfField<T>()->write(&*value) : Node(); }
    static void Copy(std::optional<T>& to, const std::optional<T>& from, const CopyMap& map) {
        to.reset();
        if (from) TypeOfField<T>()->copy(&to.emplace(), &*from, map);
    }
};

template <class T> struct FieldTraits<std::map<std::string, T>> {
    static constexpr const char* kind = "record";
    static void Read(const Node& node, std::map<std::string, T>& value, ReadContext& context) {
        if (!node.IsMap()) return WrongKind(node, kind, context);
        value.clear();
        // value[key] creates the item, which is then read in place. A std::map does not move its
        // items when others are added, so addresses noted for references stay valid.
        for (const auto& [key, item] : node.Entries()) TypeOfField<T>()->read(item, &value[key], context);
    }
    static Node Write(const std::map<std::string, T>& value) {
        Node map = Node::Map();
        for (const auto& [key, item] : value) map.Set(key, TypeOfField<T>()->write(&item));
        return map;
    }
    // As with lists, `to` must not be `from`, because it is emptied first.
    static void Copy(std::map<std::string, T>& to, const std::map<std::string, T>& from, const CopyMap& map) {
        to.clear();
        for (const auto& [key, item] : from) TypeOfField<T>()->copy(&to[key], &item, map);
    }
};

}  // namespace detail

template <class T> const FieldType* TypeOfField() {
    using Traits = detail::FieldTraits<T>;
    // One for each T, holding nothing but a text and function pointers. The item types are looked
    // up only when these functions run, so a record with a list of its own kind does not enter
    // this initialisation a second time.
    static const FieldType type{
        Traits::kind,
        [](const Node& node, void* field, ReadContext& context) {
            Traits::Read(node, *static_cast<T*>(field), context);
        },
        [](const void* field) { return Traits::Write(*static_cast<const T*>(field)); },
        [](void* to, const void* from, const CopyMap& map) {
            Traits::Copy(*static_cast<T*>(to), *static_cast<const T*>(from), map);
        },
    };
    return &type;
}

namespace detail {

// Turns a loosely typed argument into the parameter type T. Numbers, bools and enumerations
// convert into each other: 2.7f becomes 2 for an int, and any int but 0 becomes true for a bool.
// An argument that does not fit raises no error but gives T(), that is 0, false, empty text or a
// null reference.
template <class T> T ArgAs(const MethodArg& arg) {
    if constexpr (std::is_same_v<T, bool> || std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        if (const bool* value = std::get_if<bool>(&arg)) return T(*value);
        if (const int* value = std::get_if<int>(&arg)) return T(*value);
        if (const float* value = std::get_if<float>(&arg)) return T(*value);
        return T();
    } else if constexpr (std::is_same_v<T, std::string>) {
        const std::string* value = std::get_if<std::string>(&arg);
        return value ? *value : std::string();
    } else if constexpr (std::is_same_v<T, MethodArg>) {
        return arg;
    } else {  // Ref<X>
        const Ref<Object>* value = std::get_if<Ref<Object>>(&arg);
        using Pointee = std::remove_reference_t<decltype(*std::declval<T>())>;
        // Null when the argument holds no object or one of another class.
        return value && *value ? T(dynamic_cast<Pointee*>(value->Get())) : T();
    }
}

}  // namespace detail

// Looks through all classes and leaves out those without a `make`, since no object can be created
// from them.
template <class Base> std::vector<const ClassInfo*> ClassInfo::ConcreteOf() {
    std::vector<const ClassInfo*> found;
    for (const ClassInfo* info : All())
        if (info->make && info->Is(ClassOf<Base>())) found.push_back(info);
    return found;
}

}  // namespace engine
