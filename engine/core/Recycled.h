#pragma once
// Memory for objects that are made and deleted all the time: routines, callbacks, sounds, short lists. A block that is
// given back is kept for the next object of its size, so that no frame has to ask the system for memory. Only for use
// on the game's own thread.

#include <cstddef>
#include <map>
#include <vector>

namespace engine {

/// Base of a class whose objects use this memory.
struct Recycled {
    static void* operator new(size_t size);
    static void operator delete(void* block, size_t size);

#ifdef __SANITIZE_ADDRESS__
    // The address sanitizer can only find uses after deletion while blocks are not used again.
    static constexpr bool IS_ON = false;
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
