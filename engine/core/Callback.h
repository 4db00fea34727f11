#pragma once
// One callback type for the whole game, and the ordered list of them that is called an event.

#include <bit>
#include <memory>
#include <typeinfo>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Recycled.h"

namespace engine {

/// Runs `action`. An exception does not reach the caller: it is logged together with `context`. True when nothing was
/// thrown.
bool Guarded(const Object* context, const char* what, const std::function<void()>& action);
/// Logs the exception that is being handled; only for use in a catch block.
void LogCurrentException(const Object* context, const char* what);

/// A lambda or another function object.
template <class F>
concept LambdaObject = std::is_class_v<F>;

/// The part of a callback that does not depend on its arguments. It is no template, to save compile time: callbacks are
/// made in hundreds of places.
class AnyCallback {
public:
    explicit operator bool() const { return target && target->Listens(); }
    /// The object that listens; none for free functions.
    const Object* Owner() const { return target ? target->owner.Get() : nullptr; }

protected:
    struct Target : Recycled {
        Ref<const Object> owner;
        explicit Target(const Object* owner) : owner(owner) {}
        virtual ~Target() = default;
        bool Listens() const { return !owner.WasSet() || owner; }
        virtual bool Same(const Target&) const { return false; }
    };

    AnyCallback() = default;
    explicit AnyCallback(const Target* made);  // takes ownership
    bool Same(const AnyCallback& other) const;

    std::shared_ptr<const Target> target;

private:
    friend class AnyEvent;
    template <class...> friend class Callback;
};

/// An object and its method, a free function, or a lambda with the object that owns it. Once that object is destroyed,
/// a call does nothing. The function takes all of `Args`, or none.
template <class... Args> class Callback : public AnyCallback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class T, class Class, class Result, class... Params>
    Callback(T* object, Result (Class::*method)(Params...))
        : AnyCallback(object ? new MethodTarget(ListenerOf(object), object, std::bit_cast<AnyMethod>(method),
                                                &CallMethod<T, Result (Class::*)(Params...)>)
                             : nullptr) {}
    template <class T, class Class, class Result, class... Params>
    Callback(const Ref<T>& object, Result (Class::*method)(Params...)) : Callback(object.Get(), method) {}

    Callback(void (*function)(Args...)) : AnyCallback(function ? new Function(function) : nullptr) {}

    /// The lambda is no longer called once `owner` is destroyed.
    template <LambdaObject F>
    Callback(const Object* owner, F lambda) : AnyCallback(new Lambda<F>(owner, std::move(lambda))) {}

    /// Calls it; nothing happens when it is empty or its object is gone.
    void operator()(Args... args) const { Call(*this, args...); }

    bool operator==(const Callback& other) const { return Same(other); }

private:
    template <class...> friend class Event;

    /// `callback` must have been made as a Callback with the same `Args`.
    static void Call(const AnyCallback& callback, Args&... args) {
        if (!callback) return;
        const std::shared_ptr<const Target> kept =
            callback.target;  // keeps it alive if the callback is replaced while it runs
        static_cast<const CallTarget&>(*kept).Call(args...);
    }

    struct CallTarget : Target {
        using Target::Target;
        virtual void Call(Args... args) const = 0;
    };

    /// Stores a method of any class in one type; `call` turns it back into its own type.
    using AnyMethod = void (Object::*)();
    struct MethodTarget final : CallTarget {
        void* object;
        AnyMethod method;
        void (*call)(void* object, AnyMethod method, Args&... args);
        MethodTarget(const Object* owner, void* object, AnyMethod method, void (*call)(void*, AnyMethod, Args&...))
            : CallTarget(owner), object(object), method(method), call(call) {}
        void Call(Args... args) const override { call(object, method, args...); }
        bool Same(const Target& other) const override {
            const auto* same = dynamic_cast<const MethodTarget*>(&other);
            return same && object == same->object && Target::owner.Id() == same->owner.Id() && call == same->call &&
                   method == same->method;
        }
    };
    template <class T, class Method> static void CallMethod(void* object, AnyMethod anyMethod, Args&... args) {
        const Method method = std::bit_cast<Method>(anyMethod);
        if constexpr (std::is_invocable_v<Method, T*, Args...>)
            (static_cast<T*>(object)->*method)(args...);
        else
            (static_cast<T*>(object)->*method)();
    }
    template <class T> static const Object* ListenerOf(T* object) {
        if constexpr (std::is_base_of_v<Object, T> || (std::is_polymorphic_v<T> && std::is_abstract_v<T>))
            return ObjectOf(object);
        else
            return nullptr;
    }

    struct Function final : CallTarget {
        void (*function)(Args...);
        explicit Function(void (*function)(Args...)) : CallTarget(nullptr), function(function) {}
        void Call(Args... args) const override { function(args...); }
        bool Same(const Target& other) const override {
            const auto* same = dynamic_cast<const Function*>(&other);
            return same && function == same->function;
        }
    };

    template <class F> struct Lambda final : CallTarget {
        mutable F lambda;
        Lambda(const Object* owner, F lambda) : CallTarget(owner), lambda(std::move(lambda)) {}
        void Call(Args... args) const override {
            if constexpr (std::is_invocable_v<F&, Args...>)
                lambda(args...);
            else
                lambda();
        }
    };
};

/// The part of an event that does not depend on its arguments; no template, to save compile time.
class AnyEvent {
public:
    void Clear() { listeners.reset(); }
    bool HasListeners() const;

protected:
    using List = RecycledList<AnyCallback>;
    void AddListener(AnyCallback listener);
    void RemoveListener(const AnyCallback& listener, bool all);
    std::shared_ptr<List> listeners;

private:
    List& Writable();
};

/// An ordered list of listeners. Raising walks a snapshot of the list, so a listener may change the list or destroy
/// other listeners' objects; those are then skipped. Raising allocates nothing.
template <class... Args> class Event : public AnyEvent {
public:
    using Listener = Callback<Args...>;

    /// A listener that is added twice is called twice.
    void Add(Listener listener) { AddListener(std::move(listener)); }
    template <class T, class Method> void Add(T object, Method method) { Add(Listener(object, method)); }

    /// Removes one equal listener, the last one added.
    void Remove(const Listener& listener) { RemoveListener(listener, false); }
    template <class T, class Method> void Remove(T object, Method method) { Remove(Listener(object, method)); }

    /// Removes all equal listeners.
    void RemoveAll(const Listener& listener) { RemoveListener(listener, true); }
    template <class T, class Method> void RemoveAll(T object, Method method) { RemoveAll(Listener(object, method)); }

    /// An exception in a listener reaches the caller, and the remaining listeners are not called.
    void Raise(Args... args) const {
        if (!listeners) return;
        const std::shared_ptr<const List> snapshot = listeners;
        for (const AnyCallback& listener : *snapshot) Listener::Call(listener, args...);
    }
    void operator()(Args... args) const { Raise(args...); }

    /// An exception in a listener is logged, and the others are still called.
    void RaiseGuarded(Args... args) const {
        if (!listeners) return;
        const std::shared_ptr<const List> snapshot = listeners;
        for (const AnyCallback& listener : *snapshot) {
            try {
                Listener::Call(listener, args...);
            } catch (...) {
                LogCurrentException(listener.Owner(), "event listener");
            }
        }
    }
};

}  // namespace engine
