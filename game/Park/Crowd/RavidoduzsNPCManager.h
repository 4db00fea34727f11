#pragma once
// Directs the crowd: who comes, who goes, who walks with whom, who likes whom. It only sets fields of the visitors'
// behaviours, which then run by themselves.

#include "engine/core/Stopwatch.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Park/Crowd/CrowdRules.h"
#include "game/Park/Crowd/RandomNames.h"
#include "game/Park/Crowd/VisitorGroups.h"

class RavidoduzsNPCManager final : public AbstractSingleton<RavidoduzsNPCManager> {
public:
    /// Null outside of the park.
    static Ref<RavidoduzsNPCManager> Current() { return Scenes::Find<RavidoduzsNPCManager>(); }

    // A competition stops these while it needs the visitors.
    void StartCirculation();
    void StopCirculation();
    void StartGrouping();
    /// All groups fall apart at once.
    void StopGrouping();
    const std::vector<Ref<RavidoduzNPC>>& GetSpawnedNPCs() const { return spawnedNPCs; }

    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Ravidoduz> player;
    Ref<Entity> playerCamera;
    Ref<RandomNameGenerator> nameSource;
    Ref<RavidoduzNPC> npcTemplate;
    int numNPCs = 6;
    std::vector<std::string> outfits;  // names in the palette, given to visitors in turn
    std::vector<Ref<Entity>> spawnPoints;
    Ref<AnimationClip> despawnAnimation;
    std::vector<Ref<AnimationClip>> npcEmojies;
    std::vector<LikesSettings> initialLikesSettings;
    bool log = false;  // logs why visitors like each other
    FIELDS(player, playerCamera, nameSource, npcTemplate, numNPCs, outfits, spawnPoints, despawnAnimation, npcEmojies,
           initialLikesSettings, log)

protected:
    void Initialize() override;

private:
    void SpawnAll();
    void RandomizeCharacter(const Ref<RavidoduzNPC>& npc);
    static void SetInitialState(const Ref<RavidoduzNPC>& npc);

    Routine Circulate();
    void CirculateOne(const Ref<RavidoduzNPC>& npc);
    Routine Group();
    void JoinStep(const RavidoduzsGroup::Members& shuffled);
    void CreateStep(RavidoduzsGroup::Members shuffled);
    Routine Despawn();
    Ref<RavidoduzNPC> FindIdler() const;
    Routine Likes();
    bool Qualifies(const char* check, const Ref<RavidoduzNPC>& npc) const;
    void LikeEachOther(const Ref<RavidoduzNPC>& q1, const Ref<RavidoduzNPC>& q2);
    void MakeLike(const Ref<RavidoduzNPC>& who, const Ref<Ravidoduz>& whom);

    void OnRavidoduzDontMove(Ref<Ravidoduz> ravidoduz) { groups.Leave(ravidoduz); }
    void OnRavidoduzLike(Ref<Ravidoduz> from, Ref<Ravidoduz> to);
    void OnPlayEmoji(Ref<Ravidoduz> character);

    static bool IsTimeUp(const Stopwatch& slice) { return slice.Milliseconds() > 5; }

    // A visitor that leaves comes back as somebody else, so their number does not change.
    std::vector<Ref<RavidoduzNPC>> spawnedNPCs;
    std::vector<Ref<RavidoduzNPC>> distant;
    RecycledList<std::pair<size_t, size_t>> pairs;
    Nicknames nicknames;
    Circulation circulation;
    LikeCooldowns justLiked;
    VisitorGroups groups;
    RoutineHandle circulationRoutine, groupingRoutine;
};
