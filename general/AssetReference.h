#pragma once
// Names a template ("template:pets/name_cat1") or an asset that is read only when it is needed, because it takes long
// or needs much memory.

#include <compare>
#include <string>

#include "engine/Prelude.h"

namespace Module::General {

struct AssetReference {
    std::string address;

    /// Reads the template or asset, unless that has been done. Null when it cannot be read.
    Ref<Object> Load() const;
    /// T may be Entity, the class of a component of the template, or the class of an asset.
    template <class T> Ref<T> Load() const {
        const Ref<Object> loaded = Load();
        if (T* same = dynamic_cast<T*>(loaded.Get())) return same;
        if constexpr (!std::is_base_of_v<Asset, T>)
            if (Entity* entity = dynamic_cast<Entity*>(loaded.Get())) return entity->Get<T>();
        return nullptr;
    }
    /// Whether the content has such a template or asset. It is not read.
    bool Exists() const;

    auto operator<=>(const AssetReference&) const = default;
};

}  // namespace Module::General

namespace engine::detail {

template <> struct FieldTraits<Module::General::AssetReference> {
    static constexpr const char* kind = "address";
    static void Read(const Node& node, Module::General::AssetReference& value, ReadContext& context) {
        if (!node.IsString()) return WrongKind(node, kind, context);
        value.address = node.AsString();
    }
    static Node Write(const Module::General::AssetReference& value) { return value.address; }
    static void Copy(Module::General::AssetReference& to, const Module::General::AssetReference& from, const CopyMap&) {
        to = from;
    }
};

}  // namespace engine::detail
