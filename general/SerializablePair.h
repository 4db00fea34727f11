/*
 * Stores a key with its value and lets the engine's field reflection read, write and copy such a
 * pair. FieldTraits passes reading and writing on to two free templates that take key and value
 * separately, so these don't depend on the pair type. Each half goes through the TypeOfField entry
 * of its own type.
 */
#pragma once
// A key and its value side by side, for tables whose order counts: [[1, 0], [2, 5], ...]

#include "engine/core/Reflect.h"

namespace Module::General::Utils {

/// Can be taken apart with `auto [key, value]`.
template <class TKey, class TValue> struct SerializablePair {
    TKey key{};
    TValue value{};
    void Deconstruct(TKey& outKey, TValue& outValue) const { outKey = key, outValue = value; }
};

}  // namespace Module::General::Utils

namespace engine::detail {

/// [key, value]
template <class TKey, class TValue>
void ReadKeyAndValue(const Node& node, TKey& key, TValue& value, ReadContext& context) {
    // A node of another shape leaves key and value as they were, because nothing is read before
    // this check.
    if (!node.IsList() || node.Size() != 2) return WrongKind(node, "list of a key and a value", context);
    TypeOfField<TKey>()->read(node[size_t(0)], &key, context);
    TypeOfField<TValue>()->read(node[size_t(1)], &value, context);
}
template <class TKey, class TValue> Node WriteKeyAndValue(const TKey& key, const TValue& value) {
    Node list = Node::List();
    // The order of these two calls must match the indices 0 and 1 in ReadKeyAndValue().
    list.Add(TypeOfField<TKey>()->write(&key));
    list.Add(TypeOfField<TValue>()->write(&value));
    return list;
}

template <class TKey, class TValue> struct FieldTraits<Module::General::Utils::SerializablePair<TKey, TValue>> {
    using Pair = Module::General::Utils::SerializablePair<TKey, TValue>;
    static constexpr const char* kind = "list of a key and a value";

    static void Read(const Node& node, Pair& pair, ReadContext& context) {
        ReadKeyAndValue(node, pair.key, pair.value, context);
    }
    static Node Write(const Pair& pair) { return WriteKeyAndValue(pair.key, pair.value); }
    static void Copy(Pair& to, const Pair& from, const CopyMap& map) {
        TypeOfField<TKey>()->copy(&to.key, &from.key, map);
        TypeOfField<TValue>()->copy(&to.value, &from.value, map);
    }
};

}  // namespace engine::detail
