#pragma once
// Groups of visitors that walk about together. The first of a group leads, the others follow; the player may lead, too.

#include <map>
#include <memory>

#include "game/Park/Visitors/RavidoduzNPC.h"

class RavidoduzsGroup {
public:
    using Members = RecycledList<Ref<Ravidoduz>>;

    void Create(Members list);
    void AddToGroup(const Ref<Ravidoduz>& ravidoduz);
    /// If the leader leaves, the next one leads.
    void RemoveFromGroup(const Ref<Ravidoduz>& ravidoduz);
    /// Ends the group: nobody follows any more.
    void DestroyGroup();

    Ref<Ravidoduz> Leader() const { return group.empty() ? nullptr : group.front(); }
    int Count() const { return int(group.size()); }
    const Members& list() const { return group; }

    float timer = -1;  // seconds until the group ends

private:
    void Follow(const Ref<Ravidoduz>& who, const Ref<Ravidoduz>& leader) const;
    Members group;
};

/// All groups of the park. No character is in two groups.
class VisitorGroups {
public:
    using Group = std::shared_ptr<RavidoduzsGroup>;

    /// Does nothing if the list has fewer than two members, or if one of them is in a group already.
    void CreateGroup(RavidoduzsGroup::Members list, float time);
    void AppendToGroup(const Group& group, const Ref<Ravidoduz>& ravidoduz);
    /// Makes the next member the leader. A pair that the player leads does not change, because the player follows
    /// nobody.
    void ChangeLeader(const Group& group, const Ref<Ravidoduz>& player);
    /// Lets a member go that has stood still for too long.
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
