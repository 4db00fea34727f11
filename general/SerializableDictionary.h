#pragma once
// Tables that designers fill: {"WaterSplash": "template:effects/WaterSplash", "BoxOpen": ...}
// or, where a key may come again, [["WaterSplash", ...], ["BoxOpen", ...]].

#include <map>
#include <stdexcept>
#include <unordered_map>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "general/SerializablePair.h"

namespace Module::General {

/// A table of values by key, in the order in which they were added or written. Keys are texts, whole numbers or
/// described enumerations. When content has the same key several times, the last value counts. When that one is
/// removed, the value before it counts again.
template <class TKey, class TValue> class SerializableDictionary {
public:
    struct SerializableKeyValuePair {
        TKey Key{};
        TValue Value{};
    };
    using Pair = SerializableKeyValuePair;

    bool ContainsKey(const TKey& key) const { return keyPositions.contains(key); }
    /// Null when there is none.
    const TValue* Find(const TKey& key) const {
        const auto position = keyPositions.find(key);
        return position == keyPositions.end() ? nullptr : &list[position->second].Value;
    }
    TValue* Find(const TKey& key) { return const_cast<TValue*>(std::as_const(*this).Find(key)); }
    /// When there is no such key, `value` is set to a default one.
    bool TryGetValue(const TKey& key, TValue& value) const {
        const TValue* found = Find(key);
        value = found ? *found : TValue();
        return found;
    }
    const TValue& At(const TKey& key) const {
        if (const TValue* value = Find(key)) return *value;
        throw std::out_of_range("dictionary: no such key");
    }
    const TValue& operator[](const TKey& key) const { return At(key); }

    /// Logs an error and changes nothing when the key exists already.
    void Add(TKey key, TValue value) {
        if (ContainsKey(key))
            return engine::Log::Error(
                "ArgumentException: An element with the same key already exists in the dictionary.");
        Set(std::move(key), std::move(value));
    }
    /// A known key keeps its place in the order.
    void Set(TKey key, TValue value) {
        const auto [position, isNew] = keyPositions.try_emplace(key, list.size());
        if (isNew)
            list.push_back({std::move(key), std::move(value)});
        else
            list[position->second].Value = std::move(value);
    }
    bool Remove(const TKey& key) {
        const auto position = keyPositions.find(key);
        if (position == keyPositions.end()) return false;
        list.erase(list.begin() + long(position->second));
        keyPositions = MakeKeyPositions();
        return true;
    }
    // The same with pairs. Contains() and Remove() look only at the key.
    void Add(Pair pair) { Add(std::move(pair.Key), std::move(pair.Value)); }
    bool Contains(const Pair& pair) const { return ContainsKey(pair.Key); }
    bool Remove(const Pair& pair) { return Remove(pair.Key); }
    void Clear() { list.clear(), keyPositions.clear(); }

    int Count() const { return int(list.size()); }
    std::vector<TKey> Keys() const {
        std::vector<TKey> keys;
        for (const auto& [key, value] : list) keys.push_back(key);
        return keys;
    }
    std::vector<TValue> Values() const {
        std::vector<TValue> values;
        for (const auto& [key, value] : list) values.push_back(value);
        return values;
    }
    /// Copies all pairs into the array, from `arrayIndex` on. With too little room it logs an error and copies nothing.
    void CopyTo(std::vector<Pair>& array, int arrayIndex) const {
        if (int(array.size()) - arrayIndex < Count()) return engine::Log::Error("ArgumentException: arrayIndex");
        for (int i = 0; i < Count(); ++i) array.at(size_t(arrayIndex + i)) = list[size_t(i)];
    }
    typename std::vector<Pair>::const_iterator begin() const { return list.begin(); }
    typename std::vector<Pair>::const_iterator end() const { return list.end(); }

    /// For each key, the index of the value that counts.
    const std::unordered_map<TKey, size_t>& KeyPositions() const { return keyPositions; }
    /// For each index, the first index with the same key. Editors use it to mark repeated keys.
    std::map<int, int> GetKeysFirstIndexes() const {
        std::unordered_map<TKey, int> firstPlaces;
        std::map<int, int> result;
        for (int i = 0; i < Count(); ++i) result[i] = firstPlaces.try_emplace(list[size_t(i)].Key, i).first->second;
        return result;
    }

private:
    friend struct engine::detail::FieldTraits<SerializableDictionary>;
    std::unordered_map<TKey, size_t> MakeKeyPositions() const {
        std::unordered_map<TKey, size_t> positions(list.size());
        for (size_t i = 0; i < list.size(); ++i) positions[list[i].Key] = i;
        return positions;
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
        if (!node.IsMap() && !node.IsList()) return WrongKind(node, kind, context);
        value.list.clear();
        value.list.resize(node.Size());  // before any value is read: references are filled in later
        for (size_t i = 0; i < node.Size(); ++i) {
            auto& [key, item] = value.list[i];
            if (node.IsMap()) {
                const auto& [keyText, itemNode] = node.Entries()[i];
                TypeOfField<TKey>()->read(KeyNode(keyText, itemNode.line), &key, context);
                TypeOfField<TValue>()->read(itemNode, &item, context);
            } else {
                ReadKeyAndValue(node[i], key, item, context);
            }
        }
        value.keyPositions = value.MakeKeyPositions();
    }
    static Node Write(const Dictionary& value) {
        const bool hasRepeats = value.keyPositions.size() < value.list.size();
        Node node = hasRepeats ? Node::List() : Node::Map();
        for (const auto& [key, item] : value.list) {
            if (hasRepeats)
                node.Add(WriteKeyAndValue(key, item));
            else
                node.Set(KeyText(key), TypeOfField<TValue>()->write(&item));
        }
        return node;
    }
    static void Copy(Dictionary& to, const Dictionary& from, const CopyMap& map) {
        to.list.clear();
        to.list.resize(from.list.size());
        for (size_t i = 0; i < from.list.size(); ++i) {
            to.list[i].Key = from.list[i].Key;
            TypeOfField<TValue>()->copy(&to.list[i].Value, &from.list[i].Value, map);
        }
        to.keyPositions = from.keyPositions;
    }

private:
    /// In JSON all keys are texts. This converts a key to a number when TKey needs that.
    static Node KeyNode(const std::string& key, int line) {
        Node node = key;
        if constexpr (std::is_integral_v<TKey>) {
            char* end = nullptr;
            const long number = std::strtol(key.c_str(), &end, 10);
            if (!key.empty() && !*end) node = Node(int64_t(number));
        }
        node.line = line;
        return node;
    }
    static std::string KeyText(const TKey& key) {
        if constexpr (DescribedEnum<TKey>)
            return EnumName(key);
        else if constexpr (std::is_integral_v<TKey>)
            return std::to_string(key);
        else
            return key;
    }
};

}  // namespace engine::detail
