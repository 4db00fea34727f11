#pragma once
#include "game/States/GameStatesGraph.h"
#include "general/AssetReference.h"

/// Something that takes its time to load.
class ILoadable {
public:
    virtual ~ILoadable() = default;
    virtual void Load() = 0;
    virtual bool Ready() const = 0;
};

/// Brings up what is too heavy for the scene itself, one thing a frame, and says when the game may begin.
class GameLoader final : public Component {
public:
    /// A copy of a template, called like this loader. None when it cannot be read.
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
