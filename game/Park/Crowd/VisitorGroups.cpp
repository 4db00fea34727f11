/*
 * Keeps a group as an ordered list whose front member leads, and copies that order into the
 * visitors' own behaviours: a follower gets its leader in moveToLeader, a leading visitor gets its
 * followers in idle. VisitorGroups holds the running groups and a map from character to group,
 * which tells who is taken. Membership thus lives in the list, the map and the behaviours, so a
 * change to one has to consider the others. Tick counts the timers down and dissolves the groups
 * whose time is up.
 */
#include "game/Park/Crowd/VisitorGroups.h"

#include <algorithm>

#include "engine/core/Log.h"

static Ref<RavidoduzNPC> VisitorOf(const Ref<Ravidoduz>& ravidoduz) {
    return dynamic_cast<RavidoduzNPC*>(ravidoduz.Get());
}
static void SetLeader(const Ref<Ravidoduz>& who, const Ref<Ravidoduz>& leader) {
    const Ref<RavidoduzNPC> visitor = VisitorOf(who);  // null for the player, who follows nobody
    if (visitor && visitor->moveToLeader) visitor->moveToLeader->SetLeader(leader);
}
/// The list of followers at whom a leading visitor looks while it stands. Null if the player leads.
static RecycledList<Ref<Ravidoduz>>* FollowersOf(const Ref<Ravidoduz>& leader) {
    const Ref<RavidoduzNPC> visitor = VisitorOf(leader);
    return visitor && visitor->idle ? &visitor->idle->followers : nullptr;
}

// ---- one group ----

void RavidoduzsGroup::Follow(const Ref<Ravidoduz>& who, const Ref<Ravidoduz>& leader) const {
    SetLeader(who, leader);
    if (auto* const followers = FollowersOf(leader)) followers->push_back(who);
}

void RavidoduzsGroup::Create(Members list) {
    group = std::move(list);
    for (size_t i = 1; i < group.size(); ++i) Follow(group[i], Leader());
}

void RavidoduzsGroup::AddToGroup(const Ref<Ravidoduz>& ravidoduz) {
    Log::Info(Leader().Get(),
              "[NPC] Add to group " + Log::NameOf(ravidoduz.Get()) + " leader is " + Log::NameOf(Leader().Get()));
    // The group must have a leader by now: in an empty one the newcomer would become the front
    // member and be told to follow itself.
    group.push_back(ravidoduz);
    Follow(ravidoduz, Leader());
}

void RavidoduzsGroup::RemoveFromGroup(const Ref<Ravidoduz>& ravidoduz) {
    if (!Contains(group, ravidoduz)) return;
    const Ref<Ravidoduz> leader = Leader();
    // A follower that goes affects nobody else, so only its own link and its entry in the leader's
    // list are cut.
    if (ravidoduz != leader) {
        SetLeader(ravidoduz, nullptr);
        if (auto* const followers = FollowersOf(leader)) std::erase(*followers, ravidoduz);
        std::erase(group, ravidoduz);
        return;
    }
    Log::Info(leader.Get(), "[NPC] remove leader " + Log::NameOf(leader.Get()) + " True");
    // The old leader's list has to be emptied before the front member is erased and the rest are
    // handed to the next in line.
    if (auto* const followers = FollowersOf(leader)) followers->clear();
    group.erase(group.begin());
    if (group.empty()) return;
    const Ref<Ravidoduz> next = Leader();
    Log::Info("[NPC] leader removed from group " + Log::NameOf(next.Get()) + " False");
    Log::Info(next.Get(), "[NPC] new leader is " + Log::NameOf(next.Get()));
    // The new leader still follows the old one at this point and must stop before the others
    // follow it.
    SetLeader(next, nullptr);
    for (size_t i = 1; i < group.size(); ++i) Follow(group[i], next);
}

void RavidoduzsGroup::DestroyGroup() {
    // Starts at 1 because the front member leads and has no leader to clear. The member list
    // itself stays as it is.
    for (size_t i = 1; i < group.size(); ++i) SetLeader(group[i], nullptr);
    if (auto* const followers = FollowersOf(Leader())) followers->clear();
}

// ---- all of them ----

void VisitorGroups::CreateGroup(RavidoduzsGroup::Members list, float time) {
    if (list.size() < 2 ||
        std::any_of(list.begin(), list.end(), [&](const Ref<Ravidoduz>& one) { return IsGrouped(one); }))
        return;
    const Group group = std::allocate_shared<RavidoduzsGroup>(RecycledFor<RavidoduzsGroup>());
    // The map is filled first because the list is moved away on the next line.
    for (const Ref<Ravidoduz>& one : list) ravidoduzsInGroup[one] = group;
    group->Create(std::move(list));
    // Without this the initial -1 would end the group at the next Tick.
    group->timer = time;
    formedGroups.push_back(group);
}

// Expects a character that is in no group yet: try_emplace keeps an entry that exists.
void VisitorGroups::AppendToGroup(const Group& group, const Ref<Ravidoduz>& ravidoduz) {
    group->AddToGroup(ravidoduz);
    ravidoduzsInGroup.try_emplace(ravidoduz, group);
    Log::Info("Append to group " + std::to_string(group->Count()));
}

void VisitorGroups::ChangeLeader(const Group& group, const Ref<Ravidoduz>& player) {
    const Ref<Ravidoduz> leader = group->Leader();
    if (group->Count() < 2 || (group->Count() == 2 && leader == player)) return;
    Log::Info("Change leader " + std::to_string(group->Count()) + " " + Log::NameOf(leader.Get()));
    // The old leader goes to the end of the list: A, B, C becomes B, C, A, and both C and A now
    // follow B. The map needs no change, as the members stay the same.
    group->RemoveFromGroup(leader);
    group->AddToGroup(leader);
}

void VisitorGroups::Leave(const Ref<Ravidoduz>& ravidoduz) {
    const auto found = ravidoduzsInGroup.find(ravidoduz);
    if (found == ravidoduzsInGroup.end()) return;
    if (found->second->Leader() != ravidoduz) found->second->RemoveFromGroup(ravidoduz);
    ravidoduzsInGroup.erase(found);
}

void VisitorGroups::Dissolve(const Group& group) {
    std::erase_if(ravidoduzsInGroup, [&](const auto& entry) { return entry.second == group; });
    group->DestroyGroup();
}

void VisitorGroups::Tick(float seconds) {
    for (size_t i = 0; i < formedGroups.size();) {
        // A copy of the pointer, so that the group outlives its removal from the list and the map
        // below.
        const Group group = formedGroups[i];
        group->timer -= seconds;
        if (group->timer > 0) {
            ++i;
            continue;
        }
        // The index stays put here because the next group moves into the freed place. A timer that
        // reaches exactly 0 ends the group, too.
        formedGroups.erase(formedGroups.begin() + long(i));
        Log::Info("Destroy group " + std::to_string(formedGroups.size()));
        Dissolve(group);
    }
}

void VisitorGroups::DissolveAll() {
    // The map is cleared as a whole afterwards, which spares the search through it that Dissolve
    // makes for each group.
    for (const Group& group : formedGroups) group->DestroyGroup();
    formedGroups.clear();
    ravidoduzsInGroup.clear();
}
