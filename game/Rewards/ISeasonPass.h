#pragma once
#include "engine/Prelude.h"

class Delivery;
class Reward;

/// The hearts road of `game/SeasonPass`, as far as features in lower folders need it, such as deliveries and rooms.
class ISeasonPass {
public:
    virtual ~ISeasonPass() = default;
    /// The player's hearts, as the road knows them.
    virtual int Score() const = 0;
    virtual bool AreMarksCreated() const = 0;
    /// Whether its window is open.
    virtual bool IsOpen() const = 0;
    virtual void Close() = 0;
    virtual void AddDelivery(Ref<Delivery> delivery) = 0;

    Event<> onMarksCreated;  // the road has been built
    Event<> onNewMarkReached;
    Event<> onMarkClimed;
    Event<> OnCompleteScoreProcess;  // the line has reached the player's number of hearts

    static inline Ref<ISeasonPass> instance;  // null in scenes without a road
};

/// The endless road after the last mark, where every level brings a pet.
class IEndlessRoad {
public:
    virtual ~IEndlessRoad() = default;
    /// The reward that was chosen for that level; null when none has been yet.
    virtual Ref<Reward> TryGetGeneratedReward(int level) = 0;
};
