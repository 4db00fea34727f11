/*
 * Carries components through their life: created, switched on, started, ticked, switched off and
 * destroyed. MarkActive() has to come first, because RunActivation() and RunDeactivation() go by
 * the marks that it sets. SwitchOn() queues a component for RunStarts() and enters it in the tick
 * lists, where Tick() passes it over until it has started. Doom() merely queues; RunDestructions()
 * later makes the last callbacks, frees the memory and closes the gaps that SwitchOff() left in
 * the tick lists. Changes to the tree or its activity raise Entity::treeVersion.
 */
#include "engine/scene/World.h"

#include <algorithm>
#include <unordered_map>

#include "engine/scene/Frame.h"

namespace engine {

World& World::Get() {
    static World* world = new World;  // never torn down: components may ask for it until the very end
    return *world;
}

/// Much cheaper than a dynamic_cast, which walks up the bases.
static Entity* AsEntity(Object* thing) {
    return thing && typeid(*thing) == typeid(Entity) ? static_cast<Entity*>(thing) : nullptr;
}

// An exception in one callback is logged, and the other callbacks still run.
template <class Call> static void CallGuarded(Component& component, const char* what, Call call) {
    // The callers set their flags (created, isOn, started, buried) before they come here, so a
    // callback that throws is not repeated for the same event.
    try {
        call();
    } catch (...) {
        LogCurrentException(&component, what);
    }
}

// ---- scenes ----

Scene& World::AddScene(const std::string& name) {
    scenes.push_back(std::make_unique<Scene>());
    scenes.back()->name = name;
    return *scenes.back();
}

// Frees the scene but not its entities, to which it holds plain pointers; one that is still in it
// would keep a dangling `scene`. `main` and `searchable` point to the scene as well, so they are
// put right here.
void World::RemoveScene(Scene* scene) {
    if (main == scene) main = nullptr;
    std::erase_if(scenes, [&](const auto& one) { return one.get() == scene; });
    RefreshSearchable();
}

void World::RefreshSearchable() {
    searchable.clear();
    for (const auto& scene : scenes)
        if (scene->loaded) searchable.push_back(scene.get());
    kept.name = "kept";
    kept.loaded = true;
    searchable.push_back(&kept);
    ++Entity::treeVersion;
}

Scene& World::HomeOfNew() {
    if (searchable.empty()) RefreshSearchable();
    // Comes before the test of `main`: what load hooks create goes to `kept` even when a main
    // scene is open.
    if (inLoadHooks) return kept;
    if (main) return *main;
    Scene& scene = AddScene("main");
    scene.loaded = true;
    main = &scene;
    RefreshSearchable();
    return scene;
}

Scene& World::Templates() {
    templates.name = "templates";
    templates.searchable = false;
    return templates;
}

// ---- activity ----

void World::MarkActive(Entity& entity, bool parentActive) {
    // Below an inactive parent the result is false whatever activeSelf says: if House is switched
    // off, its child Hall is marked inactive although its own activeSelf is true.
    const bool active = parentActive && entity.activeSelf;
    if (std::exchange(entity.activeInTree, active) != active) ++Entity::treeVersion;
    for (Entity* child : entity.children) MarkActive(*child, entity.activeInTree);
}

// The entity's own components come before its children. If a callback switches the entity off, its
// remaining components are left alone, and the children are then judged by their own marks.
void World::RunActivation(Entity& entity) {
    // By index: callbacks may add components, switch things off or destroy them.
    for (size_t i = 0; i < entity.components.size() && entity.activeInTree; ++i) SwitchOn(*entity.components[i]);
    RunActivation(entity.children);
}

/// Takes a copy of the list: if a callback gave its entity another parent, a loop over the list itself would skip the
/// next entity. Entities that a callback adds are activated by the call that adds them.
void World::RunActivation(const std::vector<Entity*> siblings) {
    for (Entity* entity : siblings)
        if (entity->activeInTree) RunActivation(*entity);
}

void World::RunDeactivation(Entity& entity) {
    for (size_t i = 0; i < entity.components.size() && !entity.activeInTree; ++i) SwitchOff(*entity.components[i]);
    for (size_t i = 0; i < entity.children.size() && !entity.activeInTree; ++i) RunDeactivation(*entity.children[i]);
}

// OnCreated() runs for a disabled component, too, but just once: the flag is set before the call,
// so a nested SwitchOn() does not repeat it.
void World::SwitchOn(Component& component) {
    if (!component.created) {
        component.created = true;
        CallGuarded(component, "created", [&] { component.OnCreated(); });
    }
    // Tested after OnCreated(), which may have disabled the component, switched its entity off or
    // already switched the component on.
    if (component.isOn || !component.enabled || !component.entity->activeInTree) return;
    component.isOn = true;
    ++Entity::treeVersion;
    // Going off and on again before the first start queues a component twice; RunStarts() skips
    // the second entry because `started` is set by then.
    if (!component.started) Get().toStart.push_back(&component);
    Get().Enlist(component);
    CallGuarded(component, "enabled", [&] { component.OnEnabled(); });
}

void World::SwitchOff(Component& component) {
    // Routines stop when the entity goes inactive, not when the component alone is disabled. This
    // precedes the test of `isOn` because a disabled component may still have routines running.
    if (!component.entity->activeInTree) RoutineScheduler::StopAllOf(component.Id(), false);
    if (!component.isOn) return;
    component.isOn = false;
    ++Entity::treeVersion;
    Get().Strike(component);
    CallGuarded(component, "disabled", [&] { component.OnDisabled(); });
}

void World::Activate(Scene& scene) { RunActivation(scene.roots); }

// ---- building ----

Entity* World::MakeEntity(const std::string& name, Entity* parent, Scene& scene) {
    // `scene` counts only for an entity without a parent; a child goes where its parent is.
    Entity* entity = new Entity;
    entity->name = name;
    entity->Attach(parent, parent ? parent->scene : &scene);
    return entity;
}

Component* World::MakeComponent(Entity& entity, const ClassInfo& info) {
    Component* component = dynamic_cast<Component*>(info.Make());
    if (!component) return nullptr;
    component->entity = &entity;
    entity.components.push_back(component);
    ++Entity::treeVersion;
    return component;
}

// First pass of Copy(): builds the entities and components and notes which copy belongs to which
// original. A component without class information cannot be rebuilt and is left out.
static Entity* CopyTree(Entity& original, Entity* parent, Scene& scene, std::unordered_map<Object*, Object*>& copies) {
    Entity* copy = World::MakeEntity(original.name, parent, scene);
    copies[&original] = copy;
    copy->layer = original.layer;
    for (Component* component : original.Components())
        if (component->Class()) copies[component] = World::MakeComponent(*copy, *component->Class());
    for (Entity* child : original.Children()) CopyTree(*child, copy, scene, copies);
    return copy;
}

Entity* World::Copy(Entity& original, Entity* parent, Scene& scene) {
    std::unordered_map<Object*, Object*> copies;
    Entity* copy = CopyTree(original, parent, scene, copies);
    // Fields are copied in a second pass because they may refer to any object of the tree, so the
    // copies must exist first. If a Door refers to its child Handle and to a Player outside the
    // tree, the new Door gets the new Handle and the same Player. Null is not in the map and stays
    // null.
    const CopyMap map = [&](Object* object) {
        const auto found = copies.find(object);
        return found == copies.end() ? object : found->second;
    };
    for (const auto& [from, to] : copies) {
        if (Entity* entity = AsEntity(from)) {
            Entity* twin = static_cast<Entity*>(to);
            twin->localPosition = entity->localPosition;
            twin->localRotation = entity->localRotation;
            twin->localScale = entity->localScale;
            twin->activeSelf = entity->activeSelf;
        } else {
            static_cast<Component*>(to)->enabled = static_cast<Component*>(from)->enabled;
            from->Class()->EachField([&](const Field& field) { field.type->copy(field.In(to), field.In(from), map); });
        }
    }
    copy->PlaceChanged();
    return copy;
}

// ---- the frame ----

void World::RunStarts() {
    // The size is read anew each time: a component that an OnStart() switches on joins the list
    // and starts in this same pass.
    for (size_t i = 0; i < toStart.size(); ++i) {
        Component* component = toStart[i].Get();
        // A component that is off now drops out of the queue, but SwitchOn() queues it again
        // later, as `started` is still false.
        if (!component || component->started || !component->isOn) continue;
        component->started = true;
        CallGuarded(*component, "start", [&] { component->OnStart(); });
    }
    toStart.clear();
}

void World::Enlist(Component& component) {
    const ClassInfo* info = component.Class();
    if (!info) return;
    for (const Component::Tick which : {Component::TickFrame, Component::TickStep, Component::TickLate}) {
        if (!(info->ticks & which)) continue;
        std::vector<Component*>& list = ticks[ListOf(which)][info->order].all;
        component.tickPlace[ListOf(which)] = uint32_t(list.size());
        list.push_back(&component);
    }
}

// Empties the entry instead of erasing it: Tick() may be running over the list, and the places
// stored in the other components must stay right.
void World::Strike(Component& component) {
    const ClassInfo* info = component.Class();
    if (!info) return;
    for (const Component::Tick which : {Component::TickFrame, Component::TickStep, Component::TickLate}) {
        if (!(info->ticks & which)) continue;
        TickList& list = ticks[ListOf(which)][info->order];
        list.all[component.tickPlace[ListOf(which)]] = nullptr;
        list.hasGaps = hasGaps = true;
    }
}

// Must not run during Tick(), whose index would then skip components. [A, null, B] becomes [A, B]
// and B's place goes from 2 to 1; with the old place, Strike() would write past the end.
void World::CloseGaps() {
    if (!std::exchange(hasGaps, false)) return;
    for (int which = 0; which < 3; ++which)
        for (auto& [order, list] : ticks[which]) {
            if (!std::exchange(list.hasGaps, false)) continue;
            std::erase(list.all, nullptr);
            for (size_t i = 0; i < list.all.size(); ++i) list.all[i]->tickPlace[which] = uint32_t(i);
        }
}

void World::Tick(Component::Tick which) {
    for (auto& [order, list] : ticks[ListOf(which)]) {
        // Fixed before the loop, so components that a callback switches on wait for the next tick.
        // Appending them can move the array, hence the access by index.
        const size_t count = list.all.size();
        for (size_t i = 0; i < count; ++i) {
            Component* component = list.all[i];
            if (!component || !component->started) continue;
            try {
                if (which == Component::TickFrame)
                    component->OnFrame();
                else if (which == Component::TickStep)
                    component->OnStep();
                else
                    component->OnLateFrame();
            } catch (...) {
                static const char* const names[] = {"frame", "physics step", "late frame"};
                LogCurrentException(component, names[ListOf(which)]);
            }
        }
    }
}

// Changes nothing but the flag and the queue, so the object stays usable until RunDestructions().
// The flag prevents a second entry; null, and objects that are neither entity nor component, are
// ignored.
void World::Doom(Object* thing) {
    if (!thing || !thing->Alive()) return;
    if (Entity* entity = AsEntity(thing)) {
        if (entity->doomed) return;
        entity->doomed = true;
    } else if (Component* component = dynamic_cast<Component*>(thing)) {
        if (component->doomed) return;
        component->doomed = true;
    } else {
        return;
    }
    doomed.push_back(thing);
}

void World::Bury(Component& component, std::vector<Object*>& dead) {
    // The flag ensures one OnDestroyed() and one entry in `dead`, and so one delete. A component
    // whose OnCreated() has not run gets no OnDestroyed() either.
    if (std::exchange(component.buried, true)) return;
    if (component.created) CallGuarded(component, "destroyed", [&] { component.OnDestroyed(); });
    dead.push_back(&component);
}

/// Calls OnDestroyed() in a whole tree and adds everything that must be freed to `dead`.
void World::Bury(Entity& entity, std::vector<Object*>& dead) {
    // Already done: it was destroyed by itself, in the same frame as its parent.
    if (std::exchange(entity.buried, true)) return;
    BuryWhatItHolds(entity, dead);
    dead.push_back(&entity);
}

// Children go before components, so OnDestroyed() runs from the leaves up. A repeated call for the
// same entity picks up just what was added since.
void World::BuryWhatItHolds(Entity& entity, std::vector<Object*>& dead) {
    for (size_t i = 0; i < entity.children.size(); ++i) Bury(*entity.children[i], dead);
    for (size_t i = 0; i < entity.components.size(); ++i) Bury(*entity.components[i], dead);
}

void World::RunDestructions() {
    std::vector<Object*> dead;
    for (size_t i = 0; i < doomed.size(); ++i) {  // callbacks may doom more
        Object* thing = doomed[i].Get();
        if (Entity* entity = AsEntity(thing)) {
            if (entity->buried) continue;
            entity->activeSelf = false;  // stays inactive, even if a callback gives it another parent
            // Marked first, because RunDeactivation() stops at active entities. This way
            // OnDisabled() comes before OnDestroyed().
            MarkActive(*entity, false);
            RunDeactivation(*entity);
            Bury(*entity, dead);
        } else if (Component* component = static_cast<Component*>(thing)) {
            // Its entity may still be active, in which case SwitchOff() leaves its routines
            // running; StopAllOf() below ends them.
            if (!component->buried) SwitchOff(*component);
            Bury(*component, dead);
        }
    }
    // Cleared before the next loop, so whatever the callbacks in that loop doom waits for the next
    // call.
    doomed.clear();
    // Callbacks may have added components or children to entities that are being destroyed; these go, too.
    for (size_t i = 0; i < dead.size(); ++i)
        if (Entity* entity = AsEntity(dead[i])) BuryWhatItHolds(*entity, dead);
    // First their routines end, while everything that these use still exists. Then all references become null, and only
    // then is memory freed.
    for (Object* object : dead) RoutineScheduler::StopAllOf(object->Id(), true);
    // The list that was swept last. Of 100 childless siblings destroyed one after the other, the
    // first sweep removes all and the other 99 skip it.
    const std::vector<Entity*>* swept = nullptr;
    for (Object* object : dead) {
        if (Entity* entity = AsEntity(object)) {
            std::vector<Entity*>* const beside = entity->parent  ? &entity->parent->children
                                                 : entity->scene ? &entity->scene->roots
                                                                 : nullptr;
            if (beside && beside != swept) {
                std::erase_if(*beside,
                              [](const Entity* one) { return one->buried; });  // removes all destroyed siblings at once
                swept = beside;
            }
            entity->parent = nullptr;
            entity->Retire();
        } else {
            Component* component = static_cast<Component*>(object);
            std::vector<Component*>& beside = component->entity->components;
            // If the entity goes as well, its list is emptied at once. It can still be read here,
            // as nothing has been deleted yet.
            component->entity->buried ? beside.clear() : void(std::erase(beside, component));
            component->Retire();
        }
    }
    if (!dead.empty()) ++Entity::treeVersion;
    for (Object* object : dead) delete object;
    CloseGaps();
}

void World::EachComponent(const std::function<void(Component&)>& visit) {
    // A copy, because `visit` may cause RefreshSearchable() to rebuild the list during the loop.
    const std::vector<Scene*> all = searchable;
    for (Scene* scene : all)
        for (size_t i = 0; i < scene->roots.size(); ++i)
            scene->roots[i]->VisitChildren<Component>(false, [&](Component& component) {
                if (component.isOn) visit(component);
            });
}

}  // namespace engine
