#pragma once
#include <algorithm>
#include <iterator>
#include <vector>

namespace engine {

template <class List, class Value> bool Contains(const List& list, const Value& value) {
    for (const auto& one : list)
        if (one == value) return true;
    return false;
}

/// A pointer to the first item for which `fits` is true, or null. It is valid until the list changes.
template <class List, class Fits> auto FindFirst(List& list, const Fits& fits) {
    for (auto& one : list)
        if (fits(one)) return &one;
    return static_cast<decltype(&*std::begin(list))>(nullptr);
}

/// Adds the value at the end, unless the list has it already.
template <class T, class Value> void AddOnce(std::vector<T>& list, const Value& value) {
    if (!Contains(list, value)) list.push_back(value);
}

/// Adds the value at the end. When the list then has more than `most` items, the first ones are removed.
template <class T> void AddLatest(std::vector<T>& list, const T& value, size_t most) {
    list.push_back(value);
    if (list.size() > most) list.erase(list.begin(), list.end() - long(most));
}

}  // namespace engine
