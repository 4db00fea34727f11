#pragma once
// Anything that can be destroyed, and the checked reference to it.

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>

namespace engine {

/// Names one object for ever: the slot of a destroyed object is used again, but with another generation.
struct ObjectId {
    uint32_t slot = 0;
    uint32_t generation = 0;
    bool operator==(const ObjectId&) const = default;
    explicit operator bool() const { return generation != 0; }
};

namespace detail {
/// The present generation of each slot. It is stored outside the objects, so that IsAlive() never reads the memory of a
/// freed one.
extern constinit const uint32_t* generations;
}  // namespace detail

/// True from the object's construction until the end of the frame in which it was destroyed.
inline bool IsAlive(ObjectId id) { return id.generation != 0 && detail::generations[id.slot] == id.generation; }

/// Thrown when an absent reference is used. The frame logs it and goes on with the next callback.
struct AbsentReference : std::runtime_error {
    explicit AbsentReference(const char* type);
};
[[noreturn]] void ThrowAbsent(const char* type);

struct ClassInfo;

/// Base of entities, components and assets. It must stay the first base of every class, so that a
/// reference through an interface finds its way back.
class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    ObjectId Id() const { return id; }
    bool Alive() const { return IsAlive(id); }

    /// What logs call this object.
    virtual std::string Describe() const;

    /// The description of the object's class; null when the class is not registered.
    const ClassInfo* Class() const { return classInfo; }

protected:
    /// From now on every Ref to this object is null. The memory is not freed: the owner may still use it.
    void Retire();

private:
    friend struct ClassInfo;
    ObjectId id;
    const ClassInfo* classInfo = nullptr;
};

/// The object behind a pointer, also behind a pointer to one of its interfaces.
template <class T> const Object* ObjectOf(const T* pointer) {
    if constexpr (std::is_base_of_v<Object, T>) {
        return pointer;
    } else {
        static_assert(std::is_polymorphic_v<T>, "an interface needs a virtual method to be referred to");
        return pointer ? static_cast<const Object*>(dynamic_cast<const void*>(pointer)) : nullptr;
    }
}
template <class T> Object* ObjectOf(T* pointer) requires(!std::is_const_v<T>) {
    return const_cast<Object*>(ObjectOf(static_cast<const T*>(pointer)));
}

/// A class other than T whose pointers convert to pointers to T.
template <class U, class T>
concept OtherWith = !std::is_same_v<U, T> && std::is_convertible_v<U*, T*>;

/// A reference that knows when its object is gone. T may be an interface or not yet complete.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : pointer(object) {
        if (object) id = ObjectOf(object)->Id();
    }
    template <OtherWith<T> U> Ref(U* object) : Ref(static_cast<T*>(object)) {}
    template <OtherWith<T> U> Ref(const Ref<U>& other) : pointer(other.Get()), id(other.Id()) {}

    /// Null once the object is gone.
    T* Get() const { return IsAlive(id) ? pointer : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!IsAlive(id)) ThrowAbsent(typeid(T*).name());
        return *pointer;
    }
    explicit operator bool() const { return IsAlive(id); }

    /// True when this was set to an object, even if that is destroyed by now.
    bool WasSet() const { return bool(id); }
    ObjectId Id() const { return id; }

    /// Two references to the same destroyed object are equal. Each of them also equals an empty reference.
    bool operator==(const Ref& other) const {
        return id == other.id || (!other.id && !IsAlive(id)) || (!id && !IsAlive(other.id));
    }
    bool operator==(std::nullptr_t) const { return !IsAlive(id); }
    bool operator==(const T* object) const { return Get() == object; }
    bool operator<(const Ref& other) const {
        return id.slot != other.id.slot ? id.slot < other.id.slot : id.generation < other.id.generation;
    }

private:
    T* pointer = nullptr;
    ObjectId id;
};

}  // namespace engine

template <> struct std::hash<engine::ObjectId> {
    size_t operator()(engine::ObjectId id) const noexcept { return size_t(id.generation) << 32 | id.slot; }
};
template <class T> struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const noexcept { return std::hash<engine::ObjectId>()(ref.Id()); }
};
