#pragma once
#include "game/Common/AbstractSingleton.h"
#include "game/Items/Interactable.h"
#include "game/Tables/TableValues.h"

/// Something to dig out.
class IDiggable {
public:
    virtual ~IDiggable() = default;
    /// `speed`: how much of it a second, of 1.
    virtual void StartDigging(float speed, Callback<> onDone) = 0;
};

/// A mound, a hole, a chest: what is left of it shows how far the digging has come.
class Treasure final : public Interactable, public IDiggable {
public:
    void StartDigging(float speed, Callback<> onDone) override { StartRoutine(Dig(speed, std::move(onDone))); }
    const std::type_info& InterfaceType() const override { return typeid(IDiggable); }
    void OnInteract(IInteractAbility&) override;
    void Init();
    void ApplyState(int s);
    /// Which of `stages` is seen at that health: 0 while most of it is left.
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

/// Hides treasures, and pays for those that are found.
class TreasureManager final : public AbstractSingleton<TreasureManager> {
public:
    /// Null outside of the park.
    static Ref<TreasureManager> Current() { return Scenes::Find<TreasureManager>(); }
    void TreasureCollected(const Ref<Treasure>& treasure);

    // Set in the scene.
    Ref<Treasure> treasureTemplate;
    Ref<Entity> openedTemplate;            // stands beside the finder for a moment; may be absent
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
    /// The treasure itself is hidden elsewhere at once.
    void LeaveOpened(const Entity& treasure) const;
    int GetReward() const { return Random::Range(minReward->val, maxReward->val + 1); }

    std::vector<Ref<Treasure>> spawnedTreasures;
};
