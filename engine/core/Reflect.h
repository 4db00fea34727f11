#pragma once
// Classes describe their fields, methods and enumerations once. From that come scene files, settings
// assets, records as JSON, the dumps of scripts, and factories by name.
//
//   class ScratchingPost final : public Component {
//   public:
//       int turnsPerRope = 12;
//       FIELDS(turnsPerRope)
//       METHODS(WindRope)               // may be called by scene events and clip events
//   };
//   REGISTER(ScratchingPost)            // in the .cpp; a described base is the second argument:
//   REGISTER(PetBowl, AutomatedDevice)  // its fields are then authored too
//
//   struct PriceTag { int price = 0; FIELDS(price) };            // a record needs no registration
//   enum class Mood { Calm, Angry };  DESCRIBE_ENUM(Mood, Calm, Angry)

#include <array>
#include <cassert>
#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <typeinfo>
#include <unordered_map>
#include <variant>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Each.h"
#include "engine/core/Math.h"
#include "engine/core/Node.h"
#include "engine/core/Object.h"

namespace engine {

struct FieldType;

struct Field {
    const char* name;
    ptrdiff_t offset;
    const FieldType* type;
    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

/// What a method called by content can be given.
using MethodArg = std::variant<std::monostate, bool, int, float, std::string, Ref<Object>>;

struct Method {
    const char* name;
    const std::type_info* parameter;  // null when it takes none
    void (*call)(Object* object, const MethodArg& arg);
};

/// Passed along while content is read: it collects errors, and resolves references once all objects exist.
class ReadContext {
public:
    virtual ~ReadContext() = default;
    virtual void Error(int line, const std::string& message) = 0;
    /// Looks up a reference by path, id or asset name. `assign` is called with the object (component, entity or asset)
    /// and returns whether it has the wanted type. Saved records have no scene, so nothing is resolved for them.
    virtual void Resolve(const Node& node, const std::type_info& wanted, std::function<bool(Object*)> assign) = 0;
};

/// Says which object a copied reference points to: inside a cloned tree, that is the copy of the original's target.
using CopyMap = std::function<Object*(Object*)>;

/// How fields of one C++ type are read, written and copied. There is one static instance for each type.
struct FieldType {
    const char* kind;  // "number", "text", "list" ...: what messages say was expected
    void (*read)(const Node& node, void* field, ReadContext& context);
    Node (*write)(const void* field);
    void (*copy)(void* to, const void* from, const CopyMap& map);
};

template <class T> const FieldType* TypeOfField();

struct ClassInfo {
    std::string name;  // full, with dots
    std::string shortName;
    const std::type_info* type = nullptr;
    const ClassInfo* base = nullptr;
    std::span<const Field> fields;  // without those of the base
    std::span<const Method> methods;
    Object* (*make)() = nullptr;           // null for abstract classes
    int order = 0;                         // counts the classes as they are registered
    unsigned ticks = 0;                    // which frame callbacks a component class overrides
    mutable std::vector<int> castOffsets;  // indexed by CastTo::id, see Component.h

    /// A new object of this class; the caller owns it. Null for abstract classes.
    Object* Make() const;
    bool Is(const ClassInfo& other) const;
    const Field* FindField(std::string_view name) const;  // own or inherited
    const Method* FindMethod(std::string_view name) const;
    /// Inherited fields come first.
    void EachField(const std::function<void(const Field&)>& visit) const;
    std::vector<std::string> FieldNames() const;

    /// By full or unique short name; null when unknown.
    static const ClassInfo* Find(std::string_view name);
    static const ClassInfo* Find(const std::type_info& type);
    static const std::vector<const ClassInfo*>& All();  // in the order of registration
    template <class Base> static std::vector<const ClassInfo*> ConcreteOf();
};

/// The record of T; filled by REGISTER.
template <class T> ClassInfo& ClassOf() {
    static ClassInfo info;
    return info;
}

namespace detail {

void AddClass(ClassInfo& info, const char* name);

template <class T>
concept HasFields = requires {
    T::template DescribedFields<T>();
};
template <class T>
concept HasMethods = requires {
    T::template DescribedMethods<T>();
};

struct NoBase {};

template <class T, class Base = NoBase> bool Register(const char* name) {
    ClassInfo& info = ClassOf<T>();
    info.type = &typeid(T);
    if constexpr (std::is_base_of_v<Object, T>)
        assert(static_cast<Object*>(reinterpret_cast<T*>(4096)) == reinterpret_cast<void*>(4096) &&
               "Object must be the first base");
    if constexpr (!std::is_same_v<Base, NoBase>) {
        static_assert(std::is_base_of_v<Base, T>, "the second name must be a base of the first");
        info.base = &ClassOf<Base>();
    }
    if constexpr (HasFields<T>) {
        bool own = true;  // a class without FIELDS inherits its base's description
        if constexpr (HasFields<Base>) own = &T::template DescribedFields<int> != &Base::template DescribedFields<int>;
        if (own) info.fields = T::template DescribedFields<T>();
    }
    if constexpr (HasMethods<T>) {
        bool own = true;
        if constexpr (HasMethods<Base>)
            own = &T::template DescribedMethods<int> != &Base::template DescribedMethods<int>;
        if (own) info.methods = T::template DescribedMethods<T>();
    }
    if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>)
        info.make = [] { return static_cast<Object*>(new T); };
    if constexpr (requires { T::template TicksOf<T>(); }) info.ticks = T::template TicksOf<T>();
    AddClass(info, name);
    return true;
}

template <class T> T ArgAs(const MethodArg& arg);

template <class C> C* MethodOwner(Object* object) {
    if constexpr (std::is_base_of_v<Object, C>)
        return static_cast<C*>(object);
    else
        return dynamic_cast<C*>(object);
}

template <auto M> struct MethodOf;
template <class C, class R, R (C::*M)()> struct MethodOf<M> {
    static constexpr const std::type_info* parameter = nullptr;
    static void Call(Object* object, const MethodArg&) { (MethodOwner<C>(object)->*M)(); }
};
template <class C, class R, class P, R (C::*M)(P)> struct MethodOf<M> {
    static inline const std::type_info* const parameter = &typeid(std::decay_t<P>);
    static void Call(Object* object, const MethodArg& arg) {
        (MethodOwner<C>(object)->*M)(ArgAs<std::decay_t<P>>(arg));
    }
};

}  // namespace detail

#define FIELDS_ONE(x) ::engine::Field{#x, __builtin_offsetof(Self, x), ::engine::TypeOfField<decltype(Self::x)>()},
#define FIELDS(...)                                                                   \
    template <class Self> static std::span<const ::engine::Field> DescribedFields() { \
        if constexpr (std::is_class_v<Self>) {                                        \
            static const ::engine::Field table[] = {EACH(FIELDS_ONE, __VA_ARGS__)};   \
            return table;                                                             \
        } else {                                                                      \
            return {};                                                                \
        }                                                                             \
    }

#define METHODS_ONE(x) \
    ::engine::Method{#x, ::engine::detail::MethodOf<&Self::x>::parameter, &::engine::detail::MethodOf<&Self::x>::Call},
#define METHODS(...)                                                                    \
    template <class Self> static std::span<const ::engine::Method> DescribedMethods() { \
        if constexpr (std::is_class_v<Self>) {                                          \
            static const ::engine::Method table[] = {EACH(METHODS_ONE, __VA_ARGS__)};   \
            return table;                                                               \
        } else {                                                                        \
            return {};                                                                  \
        }                                                                               \
    }

#define REGISTER_JOIN2(a, b) a##b
#define REGISTER_JOIN(a, b) REGISTER_JOIN2(a, b)
#define REGISTER_NAME(first, ...) #first
#define REGISTER(...)                                                           \
    [[maybe_unused]] static const bool REGISTER_JOIN(registered, __COUNTER__) = \
        ::engine::detail::Register<__VA_ARGS__>(REGISTER_NAME(__VA_ARGS__, ));

// ---- enumerations ----

struct EnumEntry {
    const char* name;
    int value;
};

#define ENUM_ONE(x) ::engine::EnumEntry{#x, int(Enum::x)},
#define DESCRIBE_ENUM(type, ...)                                                      \
    inline std::span<const ::engine::EnumEntry> DescribeEnum(const type*) {           \
        using Enum = type;                                                            \
        static constexpr ::engine::EnumEntry table[] = {EACH(ENUM_ONE, __VA_ARGS__)}; \
        return table;                                                                 \
    }

template <class E>
concept DescribedEnum = std::is_enum_v<E> && requires(const E* e) {
    DescribeEnum(e);
};

template <DescribedEnum E> std::span<const EnumEntry> EnumEntries() {
    return DescribeEnum(static_cast<const E*>(nullptr));
}
/// The value's name, or its number when it has none.
template <DescribedEnum E> std::string EnumName(E value) {
    for (const EnumEntry& entry : EnumEntries<E>())
        if (entry.value == int(value)) return entry.name;
    return std::to_string(int(value));
}
template <DescribedEnum E> std::optional<E> EnumValue(std::string_view name) {
    for (const EnumEntry& entry : EnumEntries<E>())
        if (name == entry.name) return E(entry.value);
    return std::nullopt;
}

/// Copies the described fields of `from` to `to`, which must be of the same class. References keep their targets.
void CopyFields(const Object& from, Object& to);

// ---- records as JSON ----

/// Reads the fields that `node` has; others keep their value. Unknown ones are errors.
void ReadFields(const Node& node, std::span<const Field> fields, void* object, ReadContext& context);
Node WriteFields(std::span<const Field> fields, const void* object);

/// For saved records and replies, which hold plain values only. What does not fit is skipped; `faults` say why.
struct RecordReading final : ReadContext {
    void Error(int, const std::string& message) override { faults.push_back(message); }
    void Resolve(const Node&, const std::type_info&, std::function<bool(Object*)>) override {
        faults.push_back("a stored record refers to nothing");
    }
    std::vector<std::string> faults;
};

template <class T> std::string ToJson(const T& value, int indent = 0) {
    return TypeOfField<T>()->write(&value).ToText(indent);
}
/// False (and `value` untouched) when the text is no JSON.
template <class T> bool FromJson(std::string_view text, T& value, std::vector<std::string>* faults = nullptr) {
    Node node;
    ParseError error;
    if (!ParseJson(text, node, error) || node.IsNull()) return false;
    RecordReading reading;
    TypeOfField<T>()->read(node, &value, reading);
    if (faults) *faults = std::move(reading.faults);
    return true;
}

}  // namespace engine

#include "engine/core/FieldTypes.h"
