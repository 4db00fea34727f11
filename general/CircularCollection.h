#pragma once
// A list with a position that goes on to the next element and, after the last one, begins again; for voice lines,
// offers.

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/platform/Preferences.h"

namespace Module::General {

/// At first the position is before the first element. Reading an element that does not exist throws std::out_of_range.
template <class T> class ICircularCollection {
public:
    virtual ~ICircularCollection() = default;

    virtual const T& CurrentCycled() const = 0;
    virtual int CurrentIndex() const = 0;
    virtual const T& Next() = 0;
    virtual const T& Previous() = 0;
    /// The index wraps round: -1 is the last element. The position does not change.
    virtual const T& GetElement(int index) const = 0;
    virtual void SetIndex(int value) = 0;

    virtual int Count() const = 0;
    virtual void Add(T item) = 0;
    /// The position stays on its element. When that one is removed, it moves to the element before.
    virtual bool Remove(const T& item) = 0;
    virtual void Clear() = 0;
    virtual bool Contains(const T& item) const = 0;
    /// Copies all elements into the array, from `arrayIndex` on. Throws when there is no such index or too little room.
    void CopyTo(std::vector<T>& targetArray, int arrayIndex) const {
        if (arrayIndex < 0 || arrayIndex >= int(targetArray.size())) throw std::out_of_range("arrayIndex");
        if (int(targetArray.size()) - arrayIndex < Count()) throw std::invalid_argument("Target array is too small");
        std::copy(begin(), end(), targetArray.begin() + arrayIndex);
    }
    virtual typename std::vector<T>::const_iterator begin() const = 0;
    virtual typename std::vector<T>::const_iterator end() const = 0;
};

template <class T> class CircularCollection final : public ICircularCollection<T> {
public:
    CircularCollection() = default;
    explicit CircularCollection(std::vector<T> collection) : array(std::move(collection)) {}

    const T& CurrentCycled() const override { return At(currentIndex); }
    int CurrentIndex() const override { return currentIndex; }
    const T& Next() override {
        if (array.empty()) return At(0);
        currentIndex = (currentIndex + 1) % Count();
        return CurrentCycled();
    }
    const T& Previous() override {
        currentIndex = currentIndex - 1 < 0 ? Count() - 1 : currentIndex - 1;
        return CurrentCycled();
    }
    const T& GetElement(int index) const override {
        if (array.empty()) return At(0);
        const int rest = index % Count();
        return At(rest < 0 ? rest + Count() : rest);
    }
    void SetIndex(int value) override { currentIndex = value; }

    int Count() const override { return int(array.size()); }
    void Add(T item) override { array.push_back(std::move(item)); }
    bool Remove(const T& item) override {
        const auto found = std::find(array.begin(), array.end(), item);
        if (found == array.end()) return false;
        const int removed = int(found - array.begin());
        array.erase(found);
        if (currentIndex >= removed && currentIndex > 0) --currentIndex;
        return true;
    }
    void Clear() override { array.clear(), currentIndex = -1; }
    bool Contains(const T& item) const override { return std::find(array.begin(), array.end(), item) != array.end(); }
    typename std::vector<T>::const_iterator begin() const override { return array.begin(); }
    typename std::vector<T>::const_iterator end() const override { return array.end(); }

private:
    const T& At(int index) const {
        if (index < 0 || index >= Count())
            throw std::out_of_range("cycling collection: no element " + std::to_string(index));
        return array[size_t(index)];
    }

    std::vector<T> array;
    int currentIndex = -1;
};

/// Keeps its position between runs: each move writes it to the preferences under the prefix + "_index". It is on disk
/// after their next commit.
template <class T> class SavableCircularCollection final : public ICircularCollection<T> {
public:
    SavableCircularCollection(std::unique_ptr<ICircularCollection<T>> collection, std::string saveKeyPrefix)
        : saveKeyPrefix(std::move(saveKeyPrefix)), circularCollection(std::move(collection)) {}

    /// Reads the saved position. When there is none, or an impossible one, the position is before the first element.
    void Load() {
        constexpr int longest = 1'000'000;
        const int saved = engine::Preferences::GetInt(Key(), -1);
        circularCollection->SetIndex(saved >= 0 && saved < longest ? saved : -1);
    }
    void Save() const { engine::Preferences::SetInt(Key(), CurrentIndex()); }

    const T& CurrentCycled() const override { return circularCollection->CurrentCycled(); }
    int CurrentIndex() const override { return circularCollection->CurrentIndex(); }
    const T& Next() override { return circularCollection->Next(), Save(), CurrentCycled(); }
    const T& Previous() override { return circularCollection->Previous(), Save(), CurrentCycled(); }
    const T& GetElement(int index) const override { return circularCollection->GetElement(index); }
    void SetIndex(int value) override { circularCollection->SetIndex(value), Save(); }

    int Count() const override { return circularCollection->Count(); }
    void Add(T item) override { circularCollection->Add(std::move(item)); }
    bool Remove(const T& item) override {
        const bool removed = circularCollection->Remove(item);
        Save();
        return removed;
    }
    void Clear() override { circularCollection->Clear(), Save(); }
    bool Contains(const T& item) const override { return circularCollection->Contains(item); }
    typename std::vector<T>::const_iterator begin() const override {
        return std::as_const(*circularCollection).begin();
    }
    typename std::vector<T>::const_iterator end() const override { return std::as_const(*circularCollection).end(); }

private:
    std::string Key() const { return saveKeyPrefix + "_index"; }

    std::string saveKeyPrefix;
    std::unique_ptr<ICircularCollection<T>> circularCollection;
};

}  // namespace Module::General
