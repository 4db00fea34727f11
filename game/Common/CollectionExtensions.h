#pragma once
// Small functions for lists and tables.

#include <algorithm>
#include <map>
#include <stdexcept>
#include <vector>

#include "engine/Prelude.h"
#include "general/SerializableDictionary.h"

namespace Corvale::Utils {

struct CollectionExtensions {
    template <class T> static bool AreListsEqual(const std::vector<T>& list1, const std::vector<T>& list2) {
        return list1 == list2;
    }
    /// Makes a table with the list's elements as keys and default values. Throws when an element comes twice.
    template <class TValue, class TKey> static std::map<TKey, TValue> CreateDictionary(const std::vector<TKey>& list) {
        std::map<TKey, TValue> made;
        for (const TKey& key : list)
            if (!made.try_emplace(key).second) throw std::invalid_argument("the same key twice");
        return made;
    }
    /// A random element. Throws when the list is empty.
    template <class List> static auto GetRandom(const List& collection) {
        if (std::begin(collection) == std::end(collection)) throw std::out_of_range("nothing to choose from");
        return *std::next(std::begin(collection),
                          Random::Range(0, int(std::distance(std::begin(collection), std::end(collection)))));
    }
    /// A random element, or a default value when the list is empty.
    template <class T> static T GetRandomItem(const std::vector<T>& list) {
        return list.empty() ? T() : GetRandom(list);
    }
    /// Whether the first occurrence of the item is at the end of the list. True for an empty list.
    template <class T> static bool IsLast(const std::vector<T>& list, const T& item) {
        const auto found = std::find(list.begin(), list.end(), item);
        return found == list.end() ? list.empty() : found + 1 == list.end();
    }

    // For tables with one entry for each value of an enumeration: these add what is missing when the enumeration has
    // grown.
    /// Appends the missing values.
    template <DescribedEnum T> static void RefillItems(std::vector<T>& list) {
        for (const T value : ValuesOf<T>()) AddOnce(list, value);
    }
    template <DescribedEnum T> static void RefillItemsReordered(std::vector<T>& list) { list = ValuesOf<T>(); }
    /// Gives the table exactly the enumeration's values as keys, in their order. Existing entries are kept.
    template <DescribedEnum TKey, class TValue>
    static void RefillKeys(Module::General::SerializableDictionary<TKey, TValue>& obj) {
        Module::General::SerializableDictionary<TKey, TValue> refilled;
        for (const TKey key : ValuesOf<TKey>()) {
            const TValue* present = obj.Find(key);
            refilled.Add(key, present ? *present : TValue());
        }
        obj = std::move(refilled);
    }

private:
    template <class T> static std::vector<T> ValuesOf() {
        std::vector<T> values;
        for (const EnumEntry& entry : EnumEntries<T>()) values.push_back(T(entry.value));
        std::sort(values.begin(), values.end());
        return values;
    }
};

struct GeneralExtensions {
    /// Changes only the opacity of an image or a label.
    template <class Painted> static void SetAlpha(Painted& graphic, float a) { graphic.color.a = Clamp01(a); }
    static bool IsNullOrEmpty(const char* str) { return !str || !*str; }
    static bool IsNullOrEmpty(const std::string& str) { return str.empty(); }
};

}  // namespace Corvale::Utils

using Corvale::Utils::CollectionExtensions;
using Corvale::Utils::GeneralExtensions;
