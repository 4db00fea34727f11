#include "game/States/GameLoader.h"

#include <algorithm>

REGISTER(GameLoader)

Routine GameLoader::LoadAll() {
    for (size_t i = 0; i < toLoad.size(); ++i) {
        const Ref<Entity> instance = Clone(toLoad[i]);
        instance->name = Name();
        for (const Ref<ILoadable>& loadable : instance->GetAll<ILoadable>()) {
            loadable->Load();
            loadables.push_back(loadable);
        }
        AWAIT(NextFrame());
    }
    AWAIT(NextFrame());
    while (!IsAllReady()) AWAIT(NextFrame());
    gameLoadedCondition->SetState(true);
}

bool GameLoader::IsAllReady() const {
    return std::all_of(loadables.begin(), loadables.end(), [](const Ref<ILoadable>& one) { return !one || one->Ready(); });
}
