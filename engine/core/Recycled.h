#pragma once
// Memory for what comes and goes all the time: routines, callbacks, sounds, short lists. What is given back waits for
// the next one of its size, so that a pet that begins something else asks the system for nothing.
// Only on the game's own thread.

#include <cstddef>
#include <map>
#include <vector>

namespace engine {

/// Base of such a class.
struct Recycled {
    static void* operator new(size_t size);
    static void operator delete(void* block, size_t size);

#ifdef __SANITIZE_ADDRESS__
    static constexpr bool IS_ON = false;  // it finds what is used after its end only while no block is used again
#else
    static constexpr bool IS_ON = true;
#endif
};

/// For what the standard library makes: std::allocate_shared<T>(RecycledFor<T>()).
template <class T> struct RecycledFor {
    using value_type = T;
    RecycledFor() = default;
    template <class U> RecycledFor(const RecycledFor<U>&) {}
    T* allocate(size_t count) { return static_cast<T*>(Recycled::operator new(count * sizeof(T))); }
    void deallocate(T* block, size_t count) { Recycled::operator delete(block, count * sizeof(T)); }
    template <class U> bool operator==(const RecycledFor<U>&) const { return true; }
};
template <class T> using RecycledList = std::vector<T, RecycledFor<T>>;
template <class Key, class T>
using RecycledMap = std::map<Key, T, std::less<Key>, RecycledFor<std::pair<const Key, T>>>;

}  // namespace engine
