#pragma once
#include "game/Common/AbstractSingleton.h"
#include "game/Items/Interactable.h"
#include "game/Tables/TableValues.h"

/// Something to dig out.
class IDiggable {
public:
    virtual ~IDiggable() = default;
    /// `speed`: the share that is dug out in a second, 0 to 1.
    virtual void StartDigging(float speed, Callback<> onDone) = 0;
};

/// Looks like a mound, then a hole, then a chest, depending on how far the digging has come.
class Treasure final : public Interactable, public IDiggable {
public:
    void StartDigging(float speed, Callback<> onDone) override { StartRoutine(Dig(speed, std::move(onDone))); }
    const std::type_info& InterfaceType() const override { return typeid(IDiggable); }
    void OnInteract(IInteractAbility&) override;
    void Init();
    void ApplyState(int s);
    /// Which of `stages` looks to show at that health, from 0. Health is the share that is not dug out yet.
    static int StageAt(float health, int stages);

    Ref<Entity> spawnPoint;  // the spot that it lies on now

    void OnEnabled() override { Init(); }

    // Set in the template.
    std::vector<Ref<Entity>> states;  // from untouched to nearly dug out; one is shown
    FIELDS(states)
    void Check(ContentCheck& check) const override { check.That(!states.empty(), "states must hold at least one"); }

private:
    Routine Dig(float speed, Callback<> onDone);
    void FaceCamera();
    float health = 1;
    int state = 0;
};

/// Hides treasures in the park and pays the player for each that is found.
class TreasureManager final : public AbstractSingleton<TreasureManager> {
public:
    /// Null outside of the park.
    static Ref<TreasureManager> Current() { return Scenes::Find<TreasureManager>(); }
    void TreasureCollected(const Ref<Treasure>& treasure);

    // Set in the scene.
    Ref<Treasure> treasureTemplate;
    Ref<Entity> openedTemplate;            // an open chest, shown beside the player for a moment; may be absent
    std::vector<Ref<Entity>> spawnPoints;  // those that are free
    int maxTreasures = 6;
    Ref<StringIntData> minReward, maxReward;  // coins
    std::string coinSprite = "coin";
    FIELDS(treasureTemplate, openedTemplate, spawnPoints, maxTreasures, minReward, maxReward, coinSprite)
    void Check(ContentCheck& check) const override;

protected:
    void Initialize() override { Generate(); }

private:
    void Generate();
    void PlaceTreasure(const Ref<Treasure>& treasure);
    /// Shows an open chest in the treasure's place, because the treasure itself is hidden elsewhere at once.
    void LeaveOpened(const Entity& treasure) const;
    int GetReward() const { return Random::Range(minReward->val, maxReward->val + 1); }

    std::vector<Ref<Treasure>> spawnedTreasures;
};
