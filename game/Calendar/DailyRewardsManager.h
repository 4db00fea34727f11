#pragma once
#include "game/Calendar/DailyReward.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Common/IBootstrapService.h"

namespace DailyRewards {

/// Knows which day of the calendar is due: one a day, in order, and none twice.
/// Opens its window in a quiet moment after the start.
class DailyRewardsManager final : public AbstractSingleton<DailyRewardsManager>, public IBootstrapService {
public:
    /// A gift that is due lets the window come.
    void CheckForDailyRewards();
    /// The calendar's day has changed since the last claim.
    bool IsTodayRewardReady() const;
    /// The first day that was not claimed; false (and -1) when there is none.
    bool TryGetNextRewardIndex(int& index) const;
    bool IsRewardClaimed(int index) const;
    /// `force`: also when it is not due today. Never one that is claimed or does not exist.
    bool TryClaim(int index, bool force);
    const std::vector<Ref<DailyReward>>& GetRewards() const { return RewardsWithoutRavidoduzs; }
    int GetRewardsCount() const { return int(RewardsWithoutRavidoduzs.size()); }
    TimeSpan GetTimeUntilNextReward() const;

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;

    // Set in the scene.
    std::string prefsKey = "DailyRewardsManager";
    std::vector<Ref<DailyReward>> RewardsWithoutRavidoduzs;  // the first day first
    int scoreToOpen = 10;                                    // hearts of a new player before it first comes
    FIELDS(prefsKey, RewardsWithoutRavidoduzs, scoreToOpen)

private:
    Routine ShowRewards();
    Routine WaitASecond();
    RoutineHandle waiting;
    bool isFirstLaunch = true, isInitialized = false;
};

}  // namespace DailyRewards

using DailyRewards::DailyRewardsManager;
