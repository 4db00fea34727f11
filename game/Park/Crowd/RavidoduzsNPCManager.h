#pragma once
// Directs the crowd: who comes, who goes, who walks with whom, who likes whom.
// It only arms what visitors do by themselves.

#include "engine/core/Stopwatch.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Park/Crowd/CrowdRules.h"
#include "game/Park/Crowd/RandomNames.h"
#include "game/Park/Crowd/VisitorGroups.h"

class RavidoduzsNPCManager final : public AbstractSingleton<RavidoduzsNPCManager> {
public:
    /// The one that is there; none outside of the park.
    static Ref<RavidoduzsNPCManager> Current() { return Scenes::Find<RavidoduzsNPCManager>(); }

    // Whoever needs visitors for something stops these meanwhile.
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
    std::vector<std::string> outfits;  // of the palette; each once, then again
    std::vector<Ref<Entity>> spawnPoints;
    Ref<AnimationClip> despawnAnimation;
    std::vector<Ref<AnimationClip>> npcEmojies;
    std::vector<LikesSettings> initialLikesSettings;
    bool log = false;  // tells how likes come about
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

    std::vector<Ref<RavidoduzNPC>> spawnedNPCs;  // never fewer while the park is there
    std::vector<Ref<RavidoduzNPC>> distant;
    RecycledList<std::pair<size_t, size_t>> pairs;
    Nicknames nicknames;
    Circulation circulation;
    LikeCooldowns justLiked;
    VisitorGroups groups;
    RoutineHandle circulationRoutine, groupingRoutine;
};
