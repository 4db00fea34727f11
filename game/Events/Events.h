#pragma once
// Global events between features that do not know each other. The keys of the events are the values of an enumeration:
//
//   Events<GameEvents>::AddListener(GameEvents::OnItemTaked, this, &Guide::ItemTaken);  // takes a Ref<Item>
//   Events<GameEvents>::Invoke(GameEvents::OnItemTaked, item);                           // a Ref<Item>
//
// All listeners of a key and all calls must use the same argument types. Listeners without arguments are allowed, too,
// and are called last.

#include <map>
#include <memory>
#include <typeinfo>

#include "engine/Prelude.h"

namespace DesignAssistanceSystem::Events {

template <class Key> class Events {
public:
    template <class... Args> using EventOf = std::shared_ptr<Event<Args...>>;

    template <class... Args> static void RegisterEvent(Key key, bool verbose = false) {
        auto& known = Board<Args...>();
        if (known.contains(key)) return Log::Warning(Format(EXIST_WARNING_FORMAT, EnumName(key)));
        known[key] = Make<Args...>();
        if (verbose) Note<Args...>(key, VERBOSE_EVENT_CREATED);
        if constexpr (sizeof...(Args) > 0)
            if (!eventsBare.contains(key)) RegisterEvent<>(key, verbose);
    }

    /// Null when the key is used with other argument types, or when there is no such event and `create` is false.
    template <class... Args> static EventOf<Args...> GetEvent(Key key, bool verbose = false, bool create = true) {
        auto& known = Board<Args...>();
        if (!known.contains(key)) {
            if (!create) {
                Log::Error(Format(GET_ERROR_EXIST_FORMAT, EnumName(key)));
                return nullptr;
            }
            RegisterEvent<Args...>(key, verbose);
        }
        if constexpr (sizeof...(Args) == 0) {
            return known[key];
        } else {
            if (*known[key].arguments == typeid(void (*)(Args...)))
                return std::static_pointer_cast<Event<Args...>>(known[key].event);
            Log::Error(Format(GET_ERROR_MISSMATCH_FORMAT, EnumName(key)));
            return nullptr;
        }
    }

    template <class... Args> static void AddListener(Key key, Callback<Args...> listener, bool verbose = false) {
        const EventOf<Args...> event = GetEvent<Args...>(key, verbose, true);
        if (!event) return;
        event->Add(std::move(listener));
        if (verbose) Note<Args...>(key, VERBOSE_LISTENER_ADDED);
    }
    template <class T, class Class, class... Params>
    static void AddListener(Key key, T object, void (Class::*method)(Params...), bool verbose = false) {
        AddListener<std::decay_t<Params>...>(key, Callback<std::decay_t<Params>...>(object, method), verbose);
    }

    /// Removes all registrations of this listener.
    template <class... Args>
    static void RemoveListener(Key key, const Callback<Args...>& listener, bool verbose = false) {
        const EventOf<Args...> event = GetEvent<Args...>(key, verbose, false);
        if (!event) return;
        event->RemoveAll(listener);
        if (verbose) Note<Args...>(key, VERBOSE_LISTENER_REMOVED);
    }
    template <class T, class Class, class... Params>
    static void RemoveListener(Key key, T object, void (Class::*method)(Params...), bool verbose = false) {
        RemoveListener<std::decay_t<Params>...>(key, Callback<std::decay_t<Params>...>(object, method), verbose);
    }

    /// If a listener throws an exception, the caller gets it.
    template <class... Args> static void Invoke(Key key, const Args&... args) {
        InvokeWith<Args...>(key, false, args...);
    }
    template <class... Args> static void InvokeVerbose(Key key, const Args&... args) {
        InvokeWith<Args...>(key, true, args...);
    }

    /// Removes all events of this enumeration, with their listeners.
    static void Clear() {
        events.clear();
        eventsBare.clear();
    }

private:
    // What the log says: {0} is the key, {1} the number of arguments, as "<2>".
    static constexpr const char* EXIST_WARNING_FORMAT = "<Events>: event \"{0}\" already exists!";
    static constexpr const char* GET_ERROR_EXIST_FORMAT = "<Events>: event \"{0}\" doesn't exist!";
    static constexpr const char* GET_ERROR_MISSMATCH_FORMAT = "<Events>: event \"{0}\" exist, but type missmatch!";
    static constexpr const char* VERBOSE_EVENT_CREATED = "<Events>: event{1} \"{0}\" \u2014 created";
    static constexpr const char* VERBOSE_LISTENER_ADDED = "<Events>: event{1} \"{0}\" \u2014 listener added";
    static constexpr const char* VERBOSE_LISTENER_REMOVED = "<Events>: event{1} \"{0}\" \u2014 listener removed";
    static constexpr const char* VERBOSE_INVOKE = "<Events>: event{1} \"{0}\" \u2014 invoked";

    struct Typed {
        const std::type_info* arguments = nullptr;
        std::shared_ptr<void> event;
    };

    template <class... Args> static void InvokeWith(Key key, bool verbose, const Args&... args) {
        if (verbose) Note<Args...>(key, VERBOSE_INVOKE);
        const EventOf<Args...> event = GetEvent<Args...>(key, verbose, true);
        if (!event) {
            if (verbose) Log::Error(Format(GET_ERROR_EXIST_FORMAT, EnumName(key)));
            return;
        }
        event->Raise(args...);
        if constexpr (sizeof...(Args) > 0) InvokeWith<>(key, verbose);
    }

    template <class... Args> static auto& Board() {
        if constexpr (sizeof...(Args) == 0)
            return eventsBare;
        else
            return events;
    }
    template <class... Args> static auto Make() {
        if constexpr (sizeof...(Args) == 0)
            return std::allocate_shared<Event<>>(RecycledFor<Event<>>());
        else
            return Typed{&typeid(void (*)(Args...)),
                         std::allocate_shared<Event<Args...>>(RecycledFor<Event<Args...>>())};
    }
    template <class... Args> static void Note(Key key, const char* format) {
        const std::string arity = sizeof...(Args) ? "<" + std::to_string(sizeof...(Args)) + ">" : "";
        Log::Info(Format(format, EnumName(key), arity));
    }

    static inline RecycledMap<Key, Typed> events;
    static inline RecycledMap<Key, std::shared_ptr<Event<>>> eventsBare;
};

}  // namespace DesignAssistanceSystem::Events

template <class Key> using Events = DesignAssistanceSystem::Events::Events<Key>;
