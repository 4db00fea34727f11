#pragma once
// A list that is written as {"items": [...]} in assets. For new assets use a plain std::vector.

#include <algorithm>
#include <vector>

#include "engine/core/Reflect.h"

namespace Module::General {

template <class T> class ScriptableList {
public:
    void Add(T item) { items.push_back(std::move(item)); }
    bool Remove(const T& item) {
        const auto found = std::find(items.begin(), items.end(), item);
        if (found == items.end()) return false;
        items.erase(found);
        return true;
    }
    void Clear() { items.clear(); }
    int Count() const { return int(items.size()); }
    const T& operator[](int index) const { return items.at(size_t(index)); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

    std::vector<T> items;
    FIELDS(items)
};

}  // namespace Module::General
