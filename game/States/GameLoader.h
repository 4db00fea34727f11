#pragma once
#include "game/States/GameStatesGraph.h"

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
    void OnStart() override { StartRoutine(LoadAll()); }

    // Set in the scene.
    std::vector<Ref<Entity>> toLoad;  // templates
    Ref<NodeGraph::TransitionCondition> gameLoadedCondition;
    FIELDS(toLoad, gameLoadedCondition)
    void Check(ContentCheck& check) const override { check.Needs(gameLoadedCondition, "gameLoadedCondition"); }

private:
    Routine LoadAll();
    bool IsAllReady() const;
    std::vector<Ref<ILoadable>> loadables;
};
