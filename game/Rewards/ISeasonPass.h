#pragma once
#include "engine/Prelude.h"

class Delivery;
class Reward;

/// The road of the season pass, for the features that stand below it: deliveries travel along it, rooms open with it.
class ISeasonPass {
public:
    virtual ~ISeasonPass() = default;
    /// The player's hearts, as the road last saw them.
    virtual int Score() const = 0;
    virtual bool AreMarksCreated() const = 0;
    /// The player looks at it.
    virtual bool IsOpen() const = 0;
    /// The line still runs after the hearts.
    virtual bool IsScoreProcess() const = 0;
    /// A new level waits to be celebrated.
    virtual bool LevelUpRequested() const = 0;
    virtual void Close() = 0;
    /// No moment for a window that nobody asked for: something is on the screen, or the road's own windows are due.
    static bool MustOthersWait();
    virtual void AddDelivery(Ref<Delivery> delivery) = 0;

    Event<> onMarksCreated;  // it is there
    Event<> onNewMarkReached;
    Event<> onMarkClimed;
    Event<> OnCompleteScoreProcess;  // the line has come to its end

    static inline Ref<ISeasonPass> instance;  // absent where there is no road
};

/// What comes after the last mark: a pet with every level.
class IEndlessRoad {
public:
    virtual ~IEndlessRoad() = default;
    /// What was drawn for that level; null when nothing was yet.
    virtual Ref<Reward> TryGetGeneratedReward(int level) = 0;
};
