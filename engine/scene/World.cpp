#include "engine/scene/World.h"

#include <algorithm>
#include <unordered_map>

#include "engine/scene/Frame.h"

namespace engine {

World& World::Get() {
    static World* world = new World;  // never torn down: components may ask for it until the very end
    return *world;
}

// A fault in one callback is logged, the others go on.
template <class Call> static void CallGuarded(Component& component, const char* what, Call call) {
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
}

Scene& World::HomeOfNew() {
    if (searchable.empty()) RefreshSearchable();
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
    entity.activeInTree = parentActive && entity.activeSelf;
    for (Entity* child : entity.children) MarkActive(*child, entity.activeInTree);
}

void World::RunActivation(Entity& entity) {
    // By index: callbacks may add components, switch things off or destroy them.
    for (size_t i = 0; i < entity.components.size() && entity.activeInTree; ++i) SwitchOn(*entity.components[i]);
    RunActivation(entity.children);
}

/// A copy of the list: a callback may move its entity elsewhere, and the next one must not be passed over. What is
/// added meanwhile is activated by whoever adds it.
void World::RunActivation(const std::vector<Entity*> siblings) {
    for (Entity* entity : siblings)
        if (entity->activeInTree) RunActivation(*entity);
}

void World::RunDeactivation(Entity& entity) {
    for (size_t i = 0; i < entity.components.size() && !entity.activeInTree; ++i) SwitchOff(*entity.components[i]);
    for (size_t i = 0; i < entity.children.size() && !entity.activeInTree; ++i) RunDeactivation(*entity.children[i]);
}

void World::SwitchOn(Component& component) {
    if (!component.created) {
        component.created = true;
        CallGuarded(component, "created", [&] { component.OnCreated(); });
    }
    if (component.isOn || !component.enabled || !component.entity->activeInTree) return;
    component.isOn = true;
    if (!component.started) Get().toStart.push_back(&component);
    Get().Enlist(component);
    CallGuarded(component, "enabled", [&] { component.OnEnabled(); });
}

void World::SwitchOff(Component& component) {
    if (!component.entity->activeInTree) RoutineScheduler::StopAllOf(component.Id(), false);
    if (!component.isOn) return;
    component.isOn = false;
    Get().Strike(component);
    CallGuarded(component, "disabled", [&] { component.OnDisabled(); });
}

void World::Activate(Scene& scene) { RunActivation(scene.roots); }

// ---- building ----

Entity* World::MakeEntity(const std::string& name, Entity* parent, Scene& scene) {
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
    return component;
}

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
    const CopyMap map = [&](Object* object) {
        const auto found = copies.find(object);
        return found == copies.end() ? object : found->second;
    };
    for (const auto& [from, to] : copies) {
        if (Entity* entity = dynamic_cast<Entity*>(from)) {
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
    for (size_t i = 0; i < toStart.size(); ++i) {
        Component* component = toStart[i].Get();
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
        auto& lists = ticks[ListOf(which)].byClass;
        if (lists.size() <= size_t(info->order)) lists.resize(ClassInfo::All().size());
        lists[size_t(info->order)].push_back(&component);
    }
}

void World::Strike(Component& component) {
    const ClassInfo* info = component.Class();
    if (!info || !info->ticks) return;
    for (TickLists& list : ticks) {
        if (list.byClass.size() <= size_t(info->order)) continue;
        for (Component*& entry : list.byClass[size_t(info->order)])
            if (entry == &component) {
                entry = nullptr;  // somebody may be walking the list: it is closed up after the frame
                list.dirty = true;
            }
    }
}

void World::Tick(Component::Tick which) {
    TickLists& lists = ticks[ListOf(which)];
    for (size_t order = 0; order < lists.byClass.size(); ++order) {
        const size_t count = lists.byClass[order].size();
        for (size_t i = 0; i < count; ++i) {
            Component* component = lists.byClass[order][i];
            if (!component || !component->started) continue;
            try {
                if (which == Component::TickFrame)
                    component->OnFrame();
                else if (which == Component::TickStep)
                    component->OnStep();
                else
                    component->OnLateFrame();
            } catch (...) {
                LogCurrentException(component, "frame");
            }
        }
    }
}

void World::Doom(Object* thing) {
    if (!thing || !thing->Alive()) return;
    if (Entity* entity = dynamic_cast<Entity*>(thing)) {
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

/// Disabled and destroyed callbacks of a whole tree; collects what is to be freed.
void World::Bury(Entity& entity, std::vector<Object*>& dead) {
    // It was destroyed by itself in the same frame as what it hangs on.
    if (std::find(dead.begin(), dead.end(), &entity) != dead.end()) return;
    for (size_t i = 0; i < entity.children.size(); ++i) Bury(*entity.children[i], dead);
    for (size_t i = 0; i < entity.components.size(); ++i) {
        Component& component = *entity.components[i];
        if (std::find(dead.begin(), dead.end(), &component) != dead.end()) continue;
        if (component.created) CallGuarded(component, "destroyed", [&] { component.OnDestroyed(); });
        dead.push_back(&component);
    }
    dead.push_back(&entity);
}

void World::RunDestructions() {
    if (!doomed.empty()) {
        std::vector<Object*> dead;
        for (size_t i = 0; i < doomed.size(); ++i) {  // callbacks may doom more
            Object* thing = doomed[i].Get();
            if (!thing || std::find(dead.begin(), dead.end(), thing) != dead.end()) continue;
            if (Component* component = dynamic_cast<Component*>(thing)) {
                SwitchOff(*component);
                if (component->created) CallGuarded(*component, "destroyed", [&] { component->OnDestroyed(); });
                dead.push_back(component);
            } else {
                Entity& entity = *static_cast<Entity*>(thing);
                MarkActive(entity, false);
                RunDeactivation(entity);
                Bury(entity, dead);
            }
        }
        doomed.clear();
        // Their routines first, while what they refer to is still there; then every reference goes
        // silent; only then is anything freed.
        for (Object* object : dead) RoutineScheduler::StopAllOf(object->Id(), true);
        for (Object* object : dead) {
            if (Component* component = dynamic_cast<Component*>(object)) {
                std::erase(component->entity->components, component);
                component->Retire();
            } else {
                Entity* entity = static_cast<Entity*>(object);
                entity->Detach();
                entity->Retire();
            }
        }
        for (Object* object : dead) delete object;
    }
    for (TickLists& lists : ticks) {
        if (!lists.dirty) continue;
        lists.dirty = false;
        for (auto& list : lists.byClass) std::erase(list, nullptr);
    }
}

void World::EachComponent(const std::function<void(Component&)>& visit) {
    const std::vector<Scene*> all = searchable;
    for (Scene* scene : all)
        for (size_t i = 0; i < scene->roots.size(); ++i)
            scene->roots[i]->VisitChildren<Component>(false, [&](Component& component) {
                if (component.isOn) visit(component);
            });
}

}  // namespace engine
