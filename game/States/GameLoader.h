#pragma once
#include "game/States/GameStatesGraph.h"
#include "general/AssetReference.h"

/// Something that needs several frames to load.
class ILoadable {
public:
    virtual ~ILoadable() = default;
    virtual void Load() = 0;
    virtual bool Ready() const = 0;
};

/// Loads what would slow down the loading of the scene itself, one thing per frame. When all is there, it lets the game
/// begin.
class GameLoader final : public Component {
public:
    /// Calls `onDone` with a copy of a template that gets this loader's name, or with null when the template cannot be
    /// read.
    void Instantiate(const Module::General::AssetReference& reference, const Callback<Ref<Entity>>& onDone);

    void OnStart() override { StartRoutine(LoadAll()); }

    // Set in the scene.
    std::vector<Module::General::AssetReference> toLoad;  // templates
    Ref<NodeGraph::TransitionCondition> gameLoadedCondition;
    FIELDS(toLoad, gameLoadedCondition)
    void Check(ContentCheck& check) const override;

private:
    Routine LoadAll();
    void Loaded(Ref<Entity> instance);
    bool IsAllReady() const;
    std::vector<Ref<ILoadable>> loadables;
};
