#pragma once
// What gives an entity its behaviour. A class overrides the callbacks it needs; only those are called.

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/routine/Routine.h"

namespace engine {

class Entity;
class ContentCheck;

class Component : public Object {
public:
    Entity& GetEntity() const { return *entity; }
    Ref<Entity> EntityRef() const;
    const std::string& Name() const;  // the entity's
    std::string Describe() const override;

    bool Enabled() const { return enabled; }
    void SetEnabled(bool on);
    /// Enabled, and its entity active with all its parents.
    bool ActiveAndEnabled() const;

    // ---- callbacks, in the order of a life ----

    /// Once, when the entity is activated for the first time, even if the component itself is switched off.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    /// Once, before the first frame in which it is on.
    virtual void OnStart() {}
    /// Every frame, also while the game's clock stands still.
    virtual void OnFrame() {}
    /// Every physics step (0.02 s of scaled time), before the simulation.
    virtual void OnStep() {}
    /// Every frame, after routines, tweens and animators.
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}
    virtual void OnFocus(bool /*focused*/) {}
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnQuit() {}

    /// Reports authored fields with values that are not valid. Called when content is loaded.
    virtual void Check(ContentCheck&) const {}

    // ---- shorthands for the entity's operations (definitions in Entity.h) ----
    template <class T> Ref<T> Get() const;
    template <class T> std::vector<Ref<T>> GetAll() const;
    template <class T> Ref<T> GetInChildren(bool inactiveToo = false) const;
    template <class T> std::vector<Ref<T>> GetAllInChildren(bool inactiveToo = false) const;
    template <class T> Ref<T> GetInParents() const;

    /// Runs to its first wait at once. Ends when the entity is switched off or the component destroyed.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

    // ---- for the registration ----
    enum Tick : unsigned { TickFrame = 1, TickStep = 2, TickLate = 4 };
    template <class T> static constexpr unsigned TicksOf() {
        unsigned ticks = 0;
        // A private or overloaded method cannot be compared and counts as overridden.
        if constexpr (!requires { requires std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>; })
            ticks |= TickFrame;
        if constexpr (!requires { requires std::is_same_v<decltype(&T::OnStep), void (Component::*)()>; })
            ticks |= TickStep;
        if constexpr (!requires { requires std::is_same_v<decltype(&T::OnLateFrame), void (Component::*)()>; })
            ticks |= TickLate;
        return ticks;
    }

private:
    friend class Entity;
    friend class World;
    friend class SceneBuilder;
    Entity* entity = nullptr;
    bool enabled = true;
    bool created = false;
    bool isOn = false;  // between OnEnabled and OnDisabled
    bool started = false;
    bool doomed = false;      // will be destroyed at the end of this frame
    bool buried = false;      // its destroyed callback has run
    uint32_t tickPlace[3]{};  // its index in World's three tick lists, while it is on
};

/// How to get a component as a certain class or interface; castTo<T> is the entry for T.
struct CastTo {
    void* (*cast)(Component*);  // a dynamic_cast
    int id = -1;                // index into ClassInfo::castOffsets, set at first use
};
template <class T> void* DynamicCast(Component* component) { return dynamic_cast<T*>(component); }
template <class T> inline constinit CastTo castTo{&DynamicCast<T>};

/// The first call for a component class and a wanted type does a dynamic_cast, every later one looks in a table.
void* CastComponent(Component* component, CastTo& to);

/// The component as a T (class, base or interface), or null.
template <class T> T* As(Component* component) { return static_cast<T*>(CastComponent(component, castTo<T>)); }

}  // namespace engine
