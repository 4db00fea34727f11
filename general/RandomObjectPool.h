#pragma once
#include <algorithm>
#include <map>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/Prelude.h"

namespace Module::General::Utils {

/// Draws items by chance: one with chance 3 comes three times as often as one with chance 1.
template <class T> class RandomObjectPool {
public:
    using Entry = std::pair<T, float>;

    RandomObjectPool() = default;
    /// Takes the entries as they are, in their order. An entry with a chance of 0 is practically never drawn.
    explicit RandomObjectPool(std::vector<Entry> pairs) : pool(std::move(pairs)) {}
    explicit RandomObjectPool(const std::map<T, float>& chances) { AddRange(chances); }

    int Count() const { return int(pool.size()); }

    /// An item whose chance is not above 0 is ignored, with a line in the log. The pool is sorted by chance, highest
    /// first.
    void AddItem(const T& item, float chance) {
        if (!(chance > 0)) {
            engine::Log::Info(engine::Format("<b>Element {0} with chance {1} ignored.</b>\n{2}: chance must be > 0.",
                                             TextOf(item), chance, "RandomObjectPool"));
            return;
        }
        pool.push_back({item, chance});
        std::stable_sort(pool.begin(), pool.end(), [](const Entry& a, const Entry& b) { return a.second > b.second; });
    }
    void AddItem(const Entry& entry) { AddItem(entry.first, entry.second); }
    void AddRange(const std::vector<Entry>& pairs) {
        for (const Entry& entry : pairs) AddItem(entry);
    }
    void AddRange(const std::vector<T>& items, float chance) {
        for (const T& item : items) AddItem(item, chance);
    }
    void AddRange(const std::map<T, float>& chances) {
        for (const auto& [item, chance] : chances) AddItem(item, chance);
    }

    /// The first entry of it; others of the same item stay.
    void RemoveItem(const T& item) {
        const auto found =
            std::find_if(pool.begin(), pool.end(), [&](const Entry& entry) { return entry.first == item; });
        if (found != pool.end()) pool.erase(found);
    }
    void RemoveRange(const std::vector<T>& items) {
        for (size_t i = 0; i < items.size(); ++i)
            if (std::find(items.begin(), items.begin() + long(i), items[i]) == items.begin() + long(i))
                RemoveItem(items[i]);
    }
    void Clear() { pool.clear(); }

    /// Draws an index with a single random number. When the pool is empty it returns false and sets the index to -1.
    bool TryGetRandomIndex(int& index) const {
        index = -1;
        if (pool.empty()) return false;
        const float drawn = engine::Random::Range(0.0f, Total());
        float sum = 0;
        for (int i = 0; i < Count(); ++i) {
            sum += pool[size_t(i)].second;
            if (drawn <= sum) return index = i, true;
        }
        return false;
    }
    /// Draws an item without removing it.
    bool TryTake(T& element) const {
        int index;
        element = TryGetRandomIndex(index) ? pool[size_t(index)].first : T();
        return index >= 0;
    }
    bool TryPop(T& element) {
        int index;
        element = TryGetRandomIndex(index) ? pool[size_t(index)].first : T();
        if (index >= 0) pool.erase(pool.begin() + index);
        return index >= 0;
    }

    // ---- for designers who want to test their chances ----

    struct Dispersion {
        float chance = 0;
        float percent = 0;  // its share, 0 to 1
        int count = 0;      // how often it came
    };
    /// Draws so many times and counts. The result has the pool's order. Throws when an item is in the pool twice.
    std::vector<std::pair<T, Dispersion>> GetTestDispersion(int iterations) const {
        std::vector<std::pair<T, Dispersion>> result;
        const float total = Total();
        const auto resultOf = [&](const T& item) {
            return engine::FindFirst(result, [&](const auto& entry) { return entry.first == item; });
        };
        for (const auto& [item, chance] : pool) {
            if (resultOf(item))
                throw std::invalid_argument("RandomObjectPool: " + TextOf(item) + " stands in the pool twice");
            result.push_back({item, {chance, chance / total, 0}});
        }
        T drawn;
        for (int i = 0; i < iterations; ++i)
            if (TryTake(drawn)) ++resultOf(drawn)->second.count;
        return result;
    }
    /// The same as a readable table.
    std::string Test(int iterations) const {
        constexpr const char* NUMBER = "###,###,###,###,###,###";
        const auto dispersion = GetTestDispersion(iterations);
        float sum = 0;
        for (const auto& [item, found] : dispersion) sum += found.chance;
        std::string text = engine::Format("Test:\t{0}\t100%\t", sum) + engine::TextArg(iterations).Show(NUMBER) + "\n";
        for (const auto& [item, found] : dispersion)
            text += engine::Format("{0}\t{1}\t{2:F2}\t", TextOf(item), found.chance, found.percent * 100) +
                    engine::TextArg(found.count).Show(NUMBER) + "\n";
        return text;
    }

private:
    float Total() const {
        float total = 0;
        for (const Entry& entry : pool) total += entry.second;
        return total;
    }
    static std::string TextOf(const T& item) {
        if constexpr (requires { engine::TextArg(item); })
            return engine::TextArg(item).Show({});
        else if constexpr (requires { item->Describe(); })
            return item ? item->Describe() : "null";
        else
            return "element";
    }

    std::vector<Entry> pool;
};

}  // namespace Module::General::Utils
