#pragma once
#include <algorithm>
#include <iterator>
#include <vector>

namespace engine {

template <class List, class Value> bool Contains(const List& list, const Value& value) {
    return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

/// The first that fits, or null; good until the list changes.
template <class List, class Fits> auto FindFirst(List& list, const Fits& fits) {
    const auto found = std::find_if(std::begin(list), std::end(list), fits);
    return found == std::end(list) ? nullptr : &*found;
}

/// At the end, unless the list has it already.
template <class T, class Value> void AddOnce(std::vector<T>& list, const Value& value) {
    if (!Contains(list, value)) list.push_back(value);
}

/// At the end; of more than `most` the oldest go.
template <class T> void AddLatest(std::vector<T>& list, const T& value, size_t most) {
    list.push_back(value);
    if (list.size() > most) list.erase(list.begin(), list.end() - long(most));
}

}  // namespace engine
