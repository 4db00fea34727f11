#pragma once
#include <algorithm>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

namespace Module::General {

/// Holds up to `capacity` elements. Pushing onto a full buffer overwrites the element at the other end. Only the
/// constructor allocates memory.
template <class T> class CircularBuffer {
public:
    explicit CircularBuffer(int capacity, const std::vector<T>& items = {}) {
        if (capacity <= 0) throw std::invalid_argument("Circular buffer cannot have negative or zero capacity.");
        if (items.size() > size_t(capacity)) throw std::invalid_argument("Too many items to fit circular buffer");
        buffer.resize(size_t(capacity));
        std::copy(items.begin(), items.end(), buffer.begin());
        count = int(items.size());
        end_ = count == capacity ? 0 : count;
    }

    int Capacity() const { return int(buffer.size()); }
    int Count() const { return count; }
    bool IsEmpty() const { return count == 0; }
    bool IsFull() const { return count == Capacity(); }

    /// 0 is the front. Throws std::out_of_range where there is none.
    const T& operator[](int index) const { return buffer[SlotOf(index)]; }
    T& operator[](int index) { return buffer[SlotOf(index)]; }
    /// Throw std::logic_error when it is empty, like the pops.
    const T& Front() const { return MustHave("Cannot access an empty buffer."), buffer[size_t(start)]; }
    T& Front() { return const_cast<T&>(std::as_const(*this).Front()); }
    const T& Back() const { return MustHave("Cannot access an empty buffer."), buffer[size_t(Before(end_))]; }
    T& Back() { return const_cast<T&>(std::as_const(*this).Back()); }

    void PushBack(T item) {
        const bool wasFull = IsFull();
        buffer[size_t(end_)] = std::move(item);
        end_ = After(end_);
        if (wasFull)
            start = end_;
        else
            ++count;
    }
    void PushFront(T item) {
        const bool wasFull = IsFull();
        start = Before(start);
        buffer[size_t(start)] = std::move(item);
        if (wasFull)
            end_ = start;
        else
            ++count;
    }
    void PopBack() {
        MustHave("Cannot take elements from an empty buffer.");
        end_ = Before(end_);
        buffer[size_t(end_)] = T();
        --count;
    }
    void PopFront() {
        MustHave("Cannot take elements from an empty buffer.");
        buffer[size_t(start)] = T();
        start = After(start);
        --count;
    }
    /// The old elements are not destroyed until they are overwritten.
    void Clear() { count = start = end_ = 0; }

    std::vector<T> ToArray() const { return std::vector<T>(begin(), end()); }

    class Iterator {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = T;
        using difference_type = std::ptrdiff_t;
        using pointer = const T*;
        using reference = const T&;
        Iterator() = default;
        Iterator(const CircularBuffer* of, int index) : of(of), index(index) {}
        const T& operator*() const { return (*of)[index]; }
        const T* operator->() const { return &**this; }
        Iterator& operator++() { return ++index, *this; }
        Iterator operator++(int) { return Iterator(of, index++); }
        bool operator==(const Iterator& other) const { return index == other.index; }

    private:
        const CircularBuffer* of = nullptr;
        int index = 0;
    };
    /// From front to back.
    Iterator begin() const { return Iterator(this, 0); }
    Iterator end() const { return Iterator(this, count); }

private:
    int After(int slot) const { return slot + 1 == Capacity() ? 0 : slot + 1; }
    int Before(int slot) const { return (slot == 0 ? Capacity() : slot) - 1; }
    size_t SlotOf(int index) const {
        if (IsEmpty()) throw std::out_of_range("Cannot access index " + std::to_string(index) + ". Buffer is empty");
        if (index < 0 || index >= count)
            throw std::out_of_range("Cannot access index " + std::to_string(index) + ". Buffer size is " +
                                    std::to_string(count));
        return size_t(index < Capacity() - start ? start + index : start + index - Capacity());
    }
    void MustHave(const char* message) const {
        if (IsEmpty()) throw std::logic_error(message);
    }

    std::vector<T> buffer;
    int start = 0;  // the slot of the front element
    int end_ = 0;   // the slot that the next PushBack writes
    int count = 0;
};

}  // namespace Module::General
