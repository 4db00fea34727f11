/*
 * Hands out copies of entities and takes them back for reuse. An original and its copies share one
 * number, which leads to the collection with its idle and used copies. Take() picks an idle copy
 * or makes one and lists it as used; GetFromPool() then attaches it and switches it on, and
 * ReturnToPool() moves it back to the idle list.
 */
#include "general/ObjectPool.h"

#include <algorithm>

namespace Module::General {

REGISTER(Module::General::ObjectPool, Module::General::SelfInstancingService)

int ObjectPool::GetIdentifier(const Entity& object) {
    // The counter starts at -1, so the first original gets 0 and the next one 1. It advances only
    // when the entity had no number yet.
    const auto [found, isNew] = identifiers.try_emplace(object.Id(), idCounter + 1);
    if (isNew) ++idCounter;
    return found->second;
}

ObjectPool::PoolCollection& ObjectPool::GetCollection(int id) {
    const auto [found, isNew] = clones.try_emplace(id);
    if (isNew) found->second.ParentContainer = CreateParentContainer(id);
    return found->second;
}

Ref<Entity> ObjectPool::CreateParentContainer(int id) {
    return Entity::New("Container " + std::to_string(id), EntityRef());
}

ObjectPool::PoolContainer ObjectPool::InstantiateCloneContainer(const Ref<Entity>& prototype, int id) {
    const Ref<Entity> clone = Clone(prototype);
    clone->name = prototype->name;
    clone->SetActive(false);
    // With the original's number, ReturnToPool() can find the right collection from the copy
    // alone.
    identifiers[clone->Id()] = id;
    return {clone, clone->GetAllInChildren<IResettable>(true)};
}

// Removes copies that were destroyed, by their user or with their scene.
void ObjectPool::ForgetDestroyed(PoolCollection& collection) {
    const auto isGone = [this](const PoolContainer& container) {
        if (container.clone) return false;
        // Without this the map would keep an entry for each destroyed copy.
        identifiers.erase(container.clone.Id());
        return true;
    };
    std::erase_if(collection.PassiveList, isGone);
    std::erase_if(collection.ActiveList, isGone);
}

Ref<Entity> ObjectPool::Take(const Ref<Entity>& prototype) {
    const int id = GetIdentifier(*prototype);
    PoolCollection& collection = GetCollection(id);
    // Must come before the look at the passive list, whose first entry could otherwise be a
    // destroyed copy.
    ForgetDestroyed(collection);
    PoolContainer container;
    if (collection.PassiveList.empty()) {
        container = InstantiateCloneContainer(prototype, id);
    } else {
        container = std::move(collection.PassiveList.front());
        collection.PassiveList.erase(collection.PassiveList.begin());
    }
    for (const Ref<IResettable>& part : container.resettables)
        if (part) part->ResetSettings();
    const Ref<Entity> clone = container.clone;
    collection.ActiveList.push_back(std::move(container));
    clone->SetParent(nullptr);
    return clone;
}

void ObjectPool::Place(Entity& clone, Vec3 position, Quat rotation, const Ref<Entity>& parent) {
    clone.SetParent(parent);
    clone.SetPlace(position, rotation);
}

Ref<Entity> ObjectPool::GetFromPool(const Ref<Entity>& prototype, Ref<Entity> parent) {
    const Ref<Entity> clone = Take(prototype);
    clone->SetParent(parent);
    clone->SetActive(true);
    return clone;
}

Ref<Entity> ObjectPool::GetFromPool(const Ref<Entity>& prototype, Vec3 position, Quat rotation, Ref<Entity> parent) {
    const Ref<Entity> clone = Take(prototype);
    Place(*clone, position, rotation, parent);
    // Switched on last, so that the copy already has its parent and place when it becomes active.
    clone->SetActive(true);
    return clone;
}

void ObjectPool::ReturnToPool(const Ref<Entity>& clone) {
    if (!clone) return;
    clone->SetActive(false);
    PoolCollection& collection = GetCollection(GetIdentifier(*clone));
    const auto found = std::find_if(collection.ActiveList.begin(), collection.ActiveList.end(),
                                    [&](const PoolContainer& container) { return container.clone == clone; });
    // A second return of the same copy ends here; otherwise it would be listed as idle twice and
    // could go to two users.
    if (found == collection.ActiveList.end()) return;
    collection.PassiveList.push_back(std::move(*found));
    collection.ActiveList.erase(found);
    clone->SetParent(collection.ParentContainer);
}

}  // namespace Module::General
