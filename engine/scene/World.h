#pragma once
// Decides which component gets which callback when. Only for this folder; others use Entity, Component, Scenes and
// Frame.

#include <map>
#include <memory>
#include <vector>

#include "engine/scene/Scenes.h"

namespace engine {

class World {
public:
    static World& Get();

    // ---- scenes ----
    std::vector<std::unique_ptr<Scene>> scenes;  // loaded, in order
    Scene kept;                                  // holds the entities that survive scene loads
    Scene templates;
    Scene* main = nullptr;
    std::vector<Scene*> searchable;
    bool inLoadHooks = false;
    Scene& HomeOfNew();
    Scene& AddScene(const std::string& name);
    void RemoveScene(Scene* scene);
    void RefreshSearchable();
    Scene& Templates();

    // ---- activity ----
    /// Marks the tree as active without calling anything. Entities that are switched off themselves stay inactive.
    static void MarkActive(Entity& entity, bool parentActive);
    /// Calls OnCreated() and OnEnabled() in the part of the tree that is marked as active.
    static void RunActivation(Entity& entity);
    static void RunActivation(std::vector<Entity*> siblings);
    static void RunDeactivation(Entity& entity);
    static void SwitchOn(Component& component);
    static void SwitchOff(Component& component);
    static void Activate(Scene& scene);

    // ---- building ----
    static Entity* MakeEntity(const std::string& name, Entity* parent, Scene& scene);
    static Component* MakeComponent(Entity& entity, const ClassInfo& info);
    static Entity* Copy(Entity& original, Entity* parent, Scene& scene);

    // ---- the frame ----
    void RunStarts();
    void Tick(Component::Tick which);
    void Doom(Object* thing);
    void RunDestructions();
    void EachComponent(const std::function<void(Component&)>& visit);

private:
    struct TickList {
        std::vector<Component*> all;
        bool hasGaps = false;  // removed after the frame, because a loop over the list may be running
    };
    static int ListOf(Component::Tick which) {
        return which == Component::TickFrame ? 0 : which == Component::TickStep ? 1 : 2;
    }
    void Enlist(Component& component);
    void Strike(Component& component);
    void CloseGaps();
    static void Bury(Component& component, std::vector<Object*>& dead);
    static void Bury(Entity& entity, std::vector<Object*>& dead);
    static void BuryWhatItHolds(Entity& entity, std::vector<Object*>& dead);

    std::map<int, TickList> ticks[3];  // one list for each class that ticks; the key is ClassInfo::order
    bool hasGaps = false;
    std::vector<Ref<Component>> toStart;
    std::vector<Ref<Object>> doomed;
};

}  // namespace engine
