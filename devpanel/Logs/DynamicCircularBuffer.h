#pragma once
#include <utility>
#include <vector>

#include "general/CircularBuffer.h"

namespace Probeway::DevPanel {

/// A buffer of fixed size, which keeps the latest elements.
template <class T> class CircularBuffer : public Module::General::CircularBuffer<T> {
public:
    using Module::General::CircularBuffer<T>::CircularBuffer;
    void Add(T value) { this->PushBack(std::move(value)); }
};

/// A queue that grows when it is full. Element 0 is the oldest.
template <class T> class DynamicCircularBuffer {
public:
    explicit DynamicCircularBuffer(int initialCapacity = 2) : arr(size_t(initialCapacity)) {}

    int Count() const { return count; }
    T& operator[](int index) { return arr[SlotOf(index)]; }
    const T& operator[](int index) const { return arr[SlotOf(index)]; }

    void Add(T value) {
        if (count == int(arr.size())) Grow();
        arr[SlotOf(count++)] = std::move(value);
    }
    /// Must not be called when the queue is empty.
    T RemoveFirst() {
        T first = std::exchange(arr[SlotOf(0)], T());
        startIndex = (startIndex + 1) % int(arr.size());
        --count;
        return first;
    }
    T RemoveLast() { return std::exchange(arr[SlotOf(--count)], T()); }

private:
    size_t SlotOf(int index) const { return size_t((startIndex + index) % int(arr.size())); }
    void Grow() {
        std::vector<T> larger(arr.empty() ? 2 : arr.size() * 2);
        for (int i = 0; i < count; ++i) larger[size_t(i)] = std::move(arr[SlotOf(i)]);
        arr = std::move(larger);
        startIndex = 0;
    }

    std::vector<T> arr;
    int startIndex = 0, count = 0;
};

}  // namespace Probeway::DevPanel
