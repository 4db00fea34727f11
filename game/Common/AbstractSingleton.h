#pragma once
// Base classes for managers: components of which there is only one, and which any code can reach.

#include "engine/Prelude.h"

namespace Quarlo::Core {

/// The first instance registers itself and is initialized once. A second one destroys its own entity.
template <class T> class AbstractSingleton : public Component {
public:
    /// The registered instance. If there is none, looks for one in the loaded scenes, or creates one with default
    /// fields. Null only while the game quits.
    static Ref<T> Instance() {
        if (s_Instance) return s_Instance;
        Ref<T> found = Scenes::Find<T>();
        if (!found && !Application::Quitting()) found = Entity::New(ClassOf<T>().shortName)->template Add<T>();
        if (!found) return nullptr;
        s_Instance = found;
        found->InitializeOnce();
        return found;
    }
    /// The registered instance or null. Never creates one.
    static Ref<T> Present() { return s_Instance; }
    /// Whether there ever was an instance, even if it is destroyed now.
    static bool HasInstance() { return s_Instance.WasSet(); }

    void OnCreated() override { InitializeInstance(); }

protected:
    /// Whether the instance stays when another scene is loaded.
    virtual bool dontDestroy() const { return false; }
    virtual void Initialize() {}

    void InitializeInstance() {
        T* self = static_cast<T*>(this);
        if (!s_Instance) {
            s_Instance = self;
            InitializeOnce();
        } else if (s_Instance != self) {
            Destroy(EntityRef());
            return;
        }
        if (dontDestroy()) GetEntity().KeepOnLoad();
    }

private:
    void InitializeOnce() {
        if (initialized) return;
        initialized = true;  // set before the call, because `Initialize` may call `Instance()`
        Initialize();
    }
    static inline Ref<T> s_Instance;
    bool initialized = false;
};

}  // namespace Quarlo::Core

using Quarlo::Core::AbstractSingleton;

namespace Utility {

/// Like `AbstractSingleton`, but a second instance is not destroyed, only ignored, and none is ever created by
/// `Instance()`.
template <class T> class SingletonBehavior : public Component {
public:
    /// Also finds a disabled instance. May be null.
    static Ref<T> Instance() {
        if (_instance) return _instance;
        const std::vector<Ref<T>> found = Scenes::FindAll<T>(true);
        if (found.empty()) {
            Log::Warning("Can't find instance");
            return nullptr;
        }
        if (found.size() > 1) Log::Warning(Format("Found {0} instances", int(found.size())));
        return _instance = found.front();
    }
    static bool HasInstance() { return bool(_instance); }
    static bool TryGetInstance(Ref<T>& instance) {
        instance = _instance;
        return HasInstance();
    }

    void OnCreated() override {
        T* self = static_cast<T*>(this);
        if (!_instance)
            _instance = self;
        else if (_instance != self)
            Log::Warning("Ignored the second instance: " + Name() + ". Using the first one: " + _instance->Name());
    }
    void OnDestroyed() override {
        if (_instance == static_cast<T*>(this)) _instance = nullptr;
    }

private:
    static inline Ref<T> _instance;
};

}  // namespace Utility

/// A singleton with a list of items, in the order in which they were added.
template <class T, class Item> class Manager : public AbstractSingleton<T> {
public:
    virtual void Add(Ref<Item> item) { AddOnce(allItems, item); }
    virtual void Remove(Ref<Item> item) { std::erase(allItems, item); }
    const std::vector<Ref<Item>>& AllItems() const { return allItems; }
    template <class Kind> std::vector<Ref<Kind>> GetAllOf() const {
        std::vector<Ref<Kind>> found;
        for (const Ref<Item>& item : allItems)
            if (Kind* kind = dynamic_cast<Kind*>(item.Get())) found.push_back(kind);
        return found;
    }

protected:
    std::vector<Ref<Item>> allItems;
};
