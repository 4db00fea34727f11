#pragma once
#include <map>
#include <unordered_map>

#include "engine/Prelude.h"
#include "general/SelfInstancingService.h"

namespace Module::General {

/// For components of pooled things that must be reset whenever the thing is used again.
struct IResettable {
    virtual ~IResettable() = default;
    virtual void ResetSettings() = 0;
};

/// Keeps copies of things that are often needed for a short time. GetFromPool() switches a copy on and returns it. Give
/// it back with ReturnToPool() when you are done, and it will be used again for the same original. Without a `parent`
/// the copy is at the top level.
class ObjectPool final : public ServiceSingleton<ObjectPool> {
public:
    /// The copy is at the world's origin, with a scale of 1.
    template <class T> Ref<T> GetFromPool(const Ref<T>& prototype, Ref<Entity> parent) {
        return GetFromPool(prototype, Vec3(0), NO_TURN, parent);
    }
    template <class T> Ref<T> GetFromPool(const Ref<T>& prototype, Vec3 position, Quat rotation, Ref<Entity> parent) {
        const Ref<Entity> clone = Take(prototype->EntityRef());
        const Ref<T> part = clone->Get<T>();
        if (!part) return nullptr;
        Place(*clone, position, rotation, parent);
        clone->SetLocalScale(Vec3(1));
        clone->SetActive(true);
        return part;
    }
    /// A used copy keeps the place that its last user gave it.
    Ref<Entity> GetFromPool(const Ref<Entity>& prototype, Ref<Entity> parent);
    Ref<Entity> GetFromPool(const Ref<Entity>& prototype, Vec3 position, Quat rotation, Ref<Entity> parent);

    /// An entity that is not from the pool, or was returned already, is only switched off.
    void ReturnToPool(const Ref<Entity>& clone);
    template <class T> void ReturnToPool(const Ref<T>& clone) {
        if (clone) ReturnToPool(clone->EntityRef());
    }

private:
    struct PoolContainer {
        Ref<Entity> clone;
        std::vector<Ref<IResettable>> resettables;
    };
    /// All copies of one original.
    struct PoolCollection {
        Ref<Entity> ParentContainer;             // parent of the copies that are not in use
        std::vector<PoolContainer> PassiveList;  // not in use; the one that was returned first comes first
        std::vector<PoolContainer> ActiveList;
    };

    int GetIdentifier(const Entity& object);
    PoolCollection& GetCollection(int id);
    Ref<Entity> CreateParentContainer(int id);
    PoolContainer InstantiateCloneContainer(const Ref<Entity>& prototype, int id);
    /// Switched off and at the top level.
    Ref<Entity> Take(const Ref<Entity>& prototype);
    static void Place(Entity& clone, Vec3 position, Quat rotation, const Ref<Entity>& parent);
    void ForgetDestroyed(PoolCollection& collection);

    std::unordered_map<ObjectId, int> identifiers;  // a copy has the same number as its original
    std::map<int, PoolCollection> clones;
    int idCounter = -1;
};

}  // namespace Module::General
