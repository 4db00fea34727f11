#pragma once
#include "engine/Prelude.h"

namespace Module::General::AutoReferences {

/// A class by its name, as content stores it: "Purrwick.Lamp, Game". The part after the comma is kept, not read.
class SerializedType {
public:
    static constexpr const char* EMPTY_CLASS = "(None)";
    static constexpr const char* DESERIALIZE_EXCEPTION_MESSAGE = "Serialized class cannot be deserialized";
    static constexpr const char* SEPARATOR = ", ";

    SerializedType() = default;
    SerializedType(const ClassInfo& type) : serializedName(type.name + SEPARATOR + "Game"), type(&type) {}
    /// Throws std::invalid_argument when no class has that name. An empty name means no class.
    explicit SerializedType(const std::string& name) : serializedName(name) {
        if (name.empty()) return;
        type = ClassInfo::Find(name.substr(0, name.find(SEPARATOR)));
        if (!type) throw std::invalid_argument(std::string(DESERIALIZE_EXCEPTION_MESSAGE) + ": " + name);
    }

    const ClassInfo* Type() const { return type; }
    const std::string& SerializedName() const { return serializedName; }
    std::string ToString() const { return type ? type->name : EMPTY_CLASS; }

private:
    std::string serializedName;
    const ClassInfo* type = nullptr;
};

}  // namespace Module::General::AutoReferences

namespace engine::detail {

template <> struct FieldTraits<Module::General::AutoReferences::SerializedType> {
    using Type = Module::General::AutoReferences::SerializedType;
    static constexpr const char* kind = "class name";
    static void Read(const Node& node, Type& value, ReadContext& context) {
        if (!node.IsString()) return WrongKind(node, kind, context);
        try {
            value = Type(node.AsString());
        } catch (const std::invalid_argument& fault) {
            context.Error(node.line, fault.what());
        }
    }
    static Node Write(const Type& value) { return value.SerializedName(); }
    static void Copy(Type& to, const Type& from, const CopyMap&) { to = from; }
};

}  // namespace engine::detail
