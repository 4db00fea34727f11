#pragma once
// One callback type for the whole game, and the ordered list of them that is called an event.

#include <memory>
#include <typeinfo>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

/// Logs what `action` throws, with `context`, and goes on. True when nothing was thrown.
bool Guarded(const Object* context, const char* what, const std::function<void()>& action);
/// Logs the exception that is being handled.
void LogCurrentException(const Object* context, const char* what);

/// An object and its method, a free function, or a lambda that names its owner. Silent once its
/// object is gone. A listener may take fewer arguments than are raised (none).
template <class... Args> class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class T, class Class, class Result, class... Params>
    Callback(T* object, Result (Class::*method)(Params...)) : target(MakeMethod<T>(object, method)) {}
    template <class T, class Class, class Result, class... Params>
    Callback(const Ref<T>& object, Result (Class::*method)(Params...)) : Callback(object.Get(), method) {}

    Callback(void (*function)(Args...)) {
        if (function) target = std::make_shared<Function>(function);
    }

    /// The lambda falls silent with its owner.
    template <class F>
        requires std::is_class_v<F>
    Callback(const Object* owner, F lambda)
        : target(std::make_shared<Lambda<F>>(owner, std::move(lambda))) {}

    /// Calls it; nothing happens when it is empty or its object is gone.
    void operator()(Args... args) const {
        if (target && target->Listens()) {
            const std::shared_ptr<const Target> kept = target;  // it may be replaced while it runs
            kept->Call(args...);
        }
    }

    explicit operator bool() const { return target && target->Listens(); }
    /// The object that listens; none for free functions.
    const Object* Owner() const { return target ? target->owner.Get() : nullptr; }

    bool operator==(const Callback& other) const {
        return target == other.target || (target && other.target && target->Same(*other.target));
    }

private:
    struct Target {
        Ref<const Object> owner;
        explicit Target(const Object* owner) : owner(owner) {}
        virtual ~Target() = default;
        bool Listens() const { return !owner.WasSet() || owner; }
        virtual void Call(Args... args) const = 0;
        virtual bool Same(const Target&) const { return false; }
    };

    template <class T, class Method> struct MethodTarget final : Target {
        T* object;
        Method method;
        MethodTarget(const Object* owner, T* object, Method method) : Target(owner), object(object), method(method) {}
        void Call(Args... args) const override {
            if constexpr (std::is_invocable_v<Method, T*, Args...>)
                (object->*method)(args...);
            else
                (object->*method)();
        }
        bool Same(const Target& other) const override {
            if (typeid(other) != typeid(*this)) return false;
            const auto& same = static_cast<const MethodTarget&>(other);
            return object == same.object && Target::owner.Id() == same.owner.Id() && method == same.method;
        }
    };

    struct Function final : Target {
        void (*function)(Args...);
        explicit Function(void (*function)(Args...)) : Target(nullptr), function(function) {}
        void Call(Args... args) const override { function(args...); }
        bool Same(const Target& other) const override {
            return typeid(other) == typeid(*this) && static_cast<const Function&>(other).function == function;
        }
    };

    template <class F> struct Lambda final : Target {
        mutable F lambda;
        Lambda(const Object* owner, F lambda) : Target(owner), lambda(std::move(lambda)) {}
        void Call(Args... args) const override {
            if constexpr (std::is_invocable_v<F&, Args...>)
                lambda(args...);
            else
                lambda();
        }
    };

    template <class T, class Method> static std::shared_ptr<const Target> MakeMethod(T* object, Method method) {
        if (!object) return nullptr;
        if constexpr (std::is_base_of_v<Object, T> || (std::is_polymorphic_v<T> && std::is_abstract_v<T>))
            return std::make_shared<MethodTarget<T, Method>>(ObjectOf(object), object, method);
        else
            return std::make_shared<MethodTarget<T, Method>>(nullptr, object, method);
    }

    std::shared_ptr<const Target> target;
};

/// An ordered list of listeners. Raising walks a snapshot, so a listener may add, remove, clear or
/// destroy meanwhile; listeners whose object is gone are skipped. Raising allocates nothing.
template <class... Args> class Event {
public:
    using Listener = Callback<Args...>;

    /// Adding twice runs it twice.
    void Add(Listener listener) {
        if (!listener) return;
        std::vector<Listener>& list = Writable();
        std::erase_if(list, [](const Listener& old) { return !old; });
        list.push_back(std::move(listener));
    }
    template <class T, class Method> void Add(T object, Method method) { Add(Listener(object, method)); }

    /// Takes one away, the last added.
    void Remove(const Listener& listener) {
        if (!listeners) return;
        std::vector<Listener>& list = Writable();
        for (size_t i = list.size(); i-- > 0;)
            if (list[i] == listener) {
                list.erase(list.begin() + long(i));
                return;
            }
    }
    template <class T, class Method> void Remove(T object, Method method) { Remove(Listener(object, method)); }

    /// Takes all equal ones away.
    void RemoveAll(const Listener& listener) {
        if (listeners) std::erase(Writable(), listener);
    }
    template <class T, class Method> void RemoveAll(T object, Method method) { RemoveAll(Listener(object, method)); }

    void Clear() { listeners.reset(); }
    bool HasListeners() const {
        if (listeners)
            for (const Listener& listener : *listeners)
                if (listener) return true;
        return false;
    }

    /// A listener's fault ends the raise and reaches the caller.
    void Raise(Args... args) const {
        if (!listeners) return;
        const std::shared_ptr<const std::vector<Listener>> snapshot = listeners;
        for (const Listener& listener : *snapshot) listener(args...);
    }
    void operator()(Args... args) const { Raise(args...); }

    /// A listener's fault is logged, and the others are still called.
    void RaiseGuarded(Args... args) const {
        if (!listeners) return;
        const std::shared_ptr<const std::vector<Listener>> snapshot = listeners;
        for (const Listener& listener : *snapshot) {
            try {
                listener(args...);
            } catch (...) {
                LogCurrentException(listener.Owner(), "event listener");
            }
        }
    }

private:
    std::vector<Listener>& Writable() {
        if (!listeners)
            listeners = std::make_shared<std::vector<Listener>>();
        else if (listeners.use_count() > 1)  // somebody is walking this list
            listeners = std::make_shared<std::vector<Listener>>(*listeners);
        return *listeners;
    }

    std::shared_ptr<std::vector<Listener>> listeners;
};

}  // namespace engine
