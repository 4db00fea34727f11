#pragma once
#include "game/Calendar/DailyReward.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Common/IBootstrapService.h"

namespace DailyRewards {

/// Knows which gift is due: one a day, in order. After the start it opens the window as soon as nothing else is on the
/// screen.
class DailyRewardsManager final : public AbstractSingleton<DailyRewardsManager>, public IBootstrapService {
public:
    /// Opens the window in a good moment if a gift is due.
    void CheckForDailyRewards();
    /// Whether a new day has begun since the last gift was taken.
    bool IsTodayRewardReady() const;
    /// The first day whose gift was not taken. False, and `index` is -1, when there is none.
    bool TryGetNextRewardIndex(int& index) const;
    bool IsRewardClaimed(int index) const;
    /// Gives the gift of that day if it is due. `force`: also if it is not due yet. False when it was taken before or
    /// does not exist.
    bool TryClaim(int index, bool force);
    const std::vector<Ref<DailyReward>>& GetRewards() const { return RewardsWithoutRavidoduzs; }
    int GetRewardsCount() const { return int(RewardsWithoutRavidoduzs.size()); }
    TimeSpan GetTimeUntilNextReward() const;

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;

    // Set in the scene.
    std::string prefsKey = "DailyRewardsManager";
    std::vector<Ref<DailyReward>> RewardsWithoutRavidoduzs;  // the first day first
    int scoreToOpen = 10;  // hearts that a new player must have before the window opens for the first time
    FIELDS(prefsKey, RewardsWithoutRavidoduzs, scoreToOpen)

private:
    Routine ShowRewards();
    RoutineHandle waiting;
    bool isFirstLaunch = true, isInitialized = false;
};

}  // namespace DailyRewards

using DailyRewards::DailyRewardsManager;
