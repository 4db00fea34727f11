#pragma once
// Who walks about with whom. The first of a group leads it, all others follow; the player may lead, too.

#include <map>
#include <memory>

#include "game/Park/Visitors/RavidoduzNPC.h"

class RavidoduzsGroup {
public:
    using Members = RecycledList<Ref<Ravidoduz>>;

    void Create(Members list);
    void AddToGroup(const Ref<Ravidoduz>& ravidoduz);
    /// A leader hands the lead to the next.
    void RemoveFromGroup(const Ref<Ravidoduz>& ravidoduz);
    /// All go their own ways.
    void DestroyGroup();

    Ref<Ravidoduz> Leader() const { return group.empty() ? nullptr : group.front(); }
    int Count() const { return int(group.size()); }
    const Members& list() const { return group; }

    float timer = -1;  // seconds that are left to it

private:
    void Follow(const Ref<Ravidoduz>& who, const Ref<Ravidoduz>& leader) const;
    Members group;
};

/// All groups of the park. Nobody is in two of them.
class VisitorGroups {
public:
    using Group = std::shared_ptr<RavidoduzsGroup>;

    /// Nothing happens for fewer than two, or when one of them has a group already.
    void CreateGroup(RavidoduzsGroup::Members list, float time);
    void AppendToGroup(const Group& group, const Ref<Ravidoduz>& ravidoduz);
    /// A pair led by the player stays as it is: the player follows nobody.
    void ChangeLeader(const Group& group, const Ref<Ravidoduz>& player);
    /// It has stood still for too long.
    void Leave(const Ref<Ravidoduz>& ravidoduz);
    void Tick(float seconds);
    void DissolveAll();

    bool IsGrouped(const Ref<Ravidoduz>& ravidoduz) const { return ravidoduzsInGroup.contains(ravidoduz); }
    const RecycledList<Group>& Formed() const { return formedGroups; }

private:
    void Dissolve(const Group& group);
    RecycledList<Group> formedGroups;
    RecycledMap<Ref<Ravidoduz>, Group> ravidoduzsInGroup;
};
