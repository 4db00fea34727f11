#include "game/States/GameLoader.h"

#include <algorithm>

REGISTER(GameLoader)

void GameLoader::Check(ContentCheck& check) const {
    check.Needs(gameLoadedCondition, "gameLoadedCondition");
    for (const Module::General::AssetReference& reference : toLoad)
        check.That(reference.Exists(), "there is no '" + reference.address + "'");
}

void GameLoader::Instantiate(const Module::General::AssetReference& reference, const Callback<Ref<Entity>>& onDone) {
    const Ref<Entity> original = reference.Load<Entity>();
    const Ref<Entity> instance = original ? Clone(original) : nullptr;
    if (instance) instance->name = Name();
    onDone(instance);
}

Routine GameLoader::LoadAll() {
    for (size_t i = 0; i < toLoad.size(); ++i) {
        Instantiate(toLoad[i], {this, &GameLoader::Loaded});
        AWAIT(NextFrame());
    }
    AWAIT(NextFrame());
    while (!IsAllReady()) AWAIT(NextFrame());
    gameLoadedCondition->SetState(true);
}

void GameLoader::Loaded(Ref<Entity> instance) {
    if (!instance) return;
    for (const Ref<ILoadable>& loadable : instance->GetAll<ILoadable>()) {
        loadable->Load();
        loadables.push_back(loadable);
    }
}

bool GameLoader::IsAllReady() const {
    return std::all_of(loadables.begin(), loadables.end(),
                       [](const Ref<ILoadable>& one) { return !one || one->Ready(); });
}
