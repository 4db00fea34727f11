#include "game/Calendar/DailyRewardsManager.h"

#include "game/Actions/GameActionsManager.h"
#include "game/Calendar/DailyRewardMenu.h"
#include "game/Common/StringConstants.h"
#include "game/Economy/TimeManager.h"
#include "game/Saving/Saved.h"
#include "game/Scenes/GameController.h"
#include "game/Scenes/WindowQueue.h"
#include "services/master/analytics/Analytics.h"

REGISTER(DailyRewards::DailyRewardsManager)

namespace DailyRewards {

static Saved<int> IsClaimed(const std::string& prefix, int index) {
    return {Format("{0}:{1}:{2}", prefix, StringConstants::KEY_CLAIM, index)};
}
static Saved<DateTime> ClaimedTime(const std::string& prefix) {
    return {prefix + ":" + StringConstants::KEY_CLAIMED_TIME};
}
static Saved<int> FirstLaunch(const std::string& prefix) {
    return {prefix + ":" + StringConstants::KEY_FIRST_LAUNCH, 1};
}

Routine DailyRewardsManager::InitializeAsync() {
    InitializeInstance();
    // The last gift was taken while the device's clock was ahead. The next one must not wait for that date.
    if (const auto claimed = ClaimedTime(prefsKey); claimed.Get() > TimeManager::UtcNow() + TimeSpan::Days(1))
        claimed.Set(TimeManager::UtcNow());
    CheckForDailyRewards();
    isInitialized = true;
    co_return;
}

void DailyRewardsManager::CheckForDailyRewards() {
    const Saved<int> launch = FirstLaunch(prefsKey);
    isFirstLaunch = launch.Get() == 1;
    if (isFirstLaunch) launch.Set(0);
    int next = -1;
    if (!TryGetNextRewardIndex(next) || !IsTodayRewardReady()) return;
    waiting.Stop();
    waiting = StartTask(this, ShowRewards());
}

Routine DailyRewardsManager::ShowRewards() {
    const auto isDue = [this] {
        const std::shared_ptr<Progression> progression = GameController::Instance()->Progression();
        return GameActionsManager::Allowed(&GameActionsManager::showDeilyRewards) &&
               (!isFirstLaunch || (progression && progression->Score() >= scoreToOpen));
    };
    const PlaceInQueue place(SelfOpening::GiftOfTheDay, isDue);  // later windows do not overtake it during the pauses
    AWAIT(RealSeconds(1));
    while (!isDue()) AWAIT(NextFrame());
    AWAIT(RealSeconds(2));  // the player looks round, and sees the hearts arrive
    AWAIT(QueueUp(SelfOpening::GiftOfTheDay, isDue));
    if (IsTodayRewardReady()) DailyRewardMenu::Open();  // the player may have taken it in the meantime
}

// ---- which day is due ----

bool DailyRewardsManager::IsTodayRewardReady() const {
    // An empty date when nothing was claimed yet or the saved text is damaged.
    const DateTime claimed = ClaimedTime(prefsKey).Get();
    return claimed == DateTime{} || claimed.Date() < TimeManager::UtcNow().Date();
}

bool DailyRewardsManager::IsRewardClaimed(int index) const { return IsClaimed(prefsKey, index).Get() > 0; }

bool DailyRewardsManager::TryGetNextRewardIndex(int& index) const {
    for (index = 0; index < GetRewardsCount(); ++index)
        if (!IsRewardClaimed(index)) return true;
    index = -1;
    return false;
}

TimeSpan DailyRewardsManager::GetTimeUntilNextReward() const {
    const DateTime now = TimeManager::UtcNow();
    return now.Date() + TimeSpan::Days(1) - now;
}

bool DailyRewardsManager::TryClaim(int index, bool force) {
    using namespace Corvale::Master;
    if (index < 0 || index >= GetRewardsCount() || IsRewardClaimed(index)) return false;
    if (!force && !IsTodayRewardReady()) return false;
    RewardsWithoutRavidoduzs[size_t(index)]->ClaimReward();
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities",
                         {{"daily_reward", Node(Format("day_{0}", index + 1))}});
    IsClaimed(prefsKey, index).Set(1);
    ClaimedTime(prefsKey).Set(TimeManager::UtcNow());
    return true;
}

}  // namespace DailyRewards
