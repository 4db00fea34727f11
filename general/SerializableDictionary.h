#pragma once
// Tables that designers fill: {"WaterSplash": "template:effects/WaterSplash", "BoxOpen": ...}

#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Reflect.h"

namespace Module::General {

/// Values by key, kept in the order in which they were added or written. Keys are texts or described enumerations.
template <class TKey, class TValue> class SerializableDictionary {
public:
    using Pair = std::pair<TKey, TValue>;

    bool ContainsKey(const TKey& key) const { return keyPositions.contains(key); }
    /// Null when there is none.
    const TValue* Find(const TKey& key) const {
        const auto position = keyPositions.find(key);
        return position == keyPositions.end() ? nullptr : &list[position->second].second;
    }
    TValue* Find(const TKey& key) { return const_cast<TValue*>(std::as_const(*this).Find(key)); }
    const TValue& At(const TKey& key) const {
        if (const TValue* value = Find(key)) return *value;
        throw std::out_of_range("dictionary: no such key");
    }

    /// A key keeps its first value.
    void Add(TKey key, TValue value) {
        if (ContainsKey(key)) return engine::Log::Error("ArgumentException: An element with the same key already exists in the dictionary.");
        Set(std::move(key), std::move(value));
    }
    /// A known key keeps its place in the order.
    void Set(TKey key, TValue value) {
        const auto [position, isNew] = keyPositions.try_emplace(key, list.size());
        if (isNew)
            list.emplace_back(std::move(key), std::move(value));
        else
            list[position->second].second = std::move(value);
    }
    bool Remove(const TKey& key) {
        const auto position = keyPositions.find(key);
        if (position == keyPositions.end()) return false;
        list.erase(list.begin() + long(position->second));
        MakeKeyPositions();
        return true;
    }
    void Clear() { list.clear(), keyPositions.clear(); }

    int Count() const { return int(list.size()); }
    std::vector<TKey> Keys() const {
        std::vector<TKey> keys;
        for (const auto& [key, value] : list) keys.push_back(key);
        return keys;
    }
    typename std::vector<Pair>::const_iterator begin() const { return list.begin(); }
    typename std::vector<Pair>::const_iterator end() const { return list.end(); }

private:
    friend struct engine::detail::FieldTraits<SerializableDictionary>;
    void MakeKeyPositions() {
        keyPositions.clear();
        for (size_t i = 0; i < list.size(); ++i) keyPositions[list[i].first] = i;
    }

    std::vector<Pair> list;
    std::unordered_map<TKey, size_t> keyPositions;
};

}  // namespace Module::General

namespace engine::detail {

template <class TKey, class TValue> struct FieldTraits<Module::General::SerializableDictionary<TKey, TValue>> {
    using Dictionary = Module::General::SerializableDictionary<TKey, TValue>;
    static constexpr const char* kind = "record";

    static void Read(const Node& node, Dictionary& value, ReadContext& context) {
        if (!node.IsMap()) return WrongKind(node, kind, context);
        value.list.clear();
        value.list.resize(node.Size());  // before any value is read: references are filled in later
        for (size_t i = 0; i < node.Size(); ++i) {
            const auto& [key, item] = node.Entries()[i];
            Node keyNode = key;
            keyNode.line = item.line;
            TypeOfField<TKey>()->read(keyNode, &value.list[i].first, context);
            TypeOfField<TValue>()->read(item, &value.list[i].second, context);
        }
        value.MakeKeyPositions();
    }
    static Node Write(const Dictionary& value) {
        Node map = Node::Map();
        for (const auto& [key, item] : value.list) map.Set(KeyText(key), TypeOfField<TValue>()->write(&item));
        return map;
    }
    static void Copy(Dictionary& to, const Dictionary& from, const CopyMap& map) {
        to.list.clear();
        to.list.resize(from.list.size());
        for (size_t i = 0; i < from.list.size(); ++i) {
            to.list[i].first = from.list[i].first;
            TypeOfField<TValue>()->copy(&to.list[i].second, &from.list[i].second, map);
        }
        to.keyPositions = from.keyPositions;
    }

private:
    static std::string KeyText(const std::string& key) { return key; }
    template <DescribedEnum E> static std::string KeyText(E key) { return EnumName(key); }
};

}  // namespace engine::detail
