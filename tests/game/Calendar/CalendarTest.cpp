#include <gtest/gtest.h>

#include "game/Calendar/DailyRewardMenu.h"
#include "game/Calendar/DailyRewardsManager.h"
#include "game/Views/UIManager.h"
#include "tests/game/GameWorld.h"
#include "tests/game/RunningGame.h"

namespace {

/// A gift that only counts how often it was given.
struct TestGift final : DailyRewards::DailyReward {
    static inline int given = 0;
    void ClaimReward() override { ++given; }
    std::string Title() const override { return "?"; }
};
REGISTER(TestGift)

}  // namespace

TEST(Calendar, GivesOneGiftADayAndNoneTwice) {
    GameWorld world(R"({"entities": [{"name": "Calendar", "components": [{"type": "DailyRewardsManager"}]}]})");
    const Ref<DailyRewardsManager> calendar = DailyRewardsManager::Instance();
    for (const char* day : {"TestDay1", "TestDay2", "TestDay3"})
        calendar->RewardsWithoutRavidoduzs.push_back(Assets::Make<TestGift>(day));
    TestGift::given = 0;
    Calendar::Set(DateTime::Of(2026, 12, 23, 23, 59));
    EXPECT_TRUE(calendar->TryClaim(0, false));
    EXPECT_FALSE(calendar->TryClaim(1, false)) << "not on the same day";
    EXPECT_FALSE(calendar->TryClaim(0, true)) << "paid or not: it is gone";
    Calendar::Set(DateTime::Of(2026, 12, 24, 0, 0));
    EXPECT_TRUE(calendar->TryClaim(1, false)) << "a minute later, on the next day";
    EXPECT_TRUE(calendar->TryClaim(2, true));
    EXPECT_FALSE(calendar->TryClaim(3, true)) << "behind the last day";
    int next = 0;
    EXPECT_FALSE(calendar->TryGetNextRewardIndex(next));
    EXPECT_EQ(TestGift::given, 3);
    SaveHolder::SaveService()->SetString("DailyRewardsManager:claimedTime", "23.12.2026 um Mitternacht");
    EXPECT_TRUE(calendar->IsTodayRewardReady()) << "a time that cannot be read is no claim";
}

using CalendarWindow = RunningGame;

TEST_F(CalendarWindow, CanBeSeenAndLeftWhenEveryDayIsTaken) {
    const Ref<DailyRewardsManager> calendar = DailyRewardsManager::Instance();
    const Ref<UIManager> views = UIManager::Instance();
    for (int day = 0; day < calendar->GetRewardsCount(); ++day)
        SaveHolder::SaveService()->SetInt("DailyRewardsManager:claimed:" + std::to_string(day), 1);
    DailyRewardMenu::Open();
    world->Run(0.5);
    const Ref<DailyRewardMenu> window = views->GetView<DailyRewardMenu>();
    EXPECT_TRUE(window->GetEntity().Active());
    EXPECT_FALSE(window->GetEntity().FindDeep("btnClaim")->Active() ||
                 window->GetEntity().FindDeep("adButton")->Active())
        << "nothing is left to pay for";
    window->GoBack();
    EXPECT_FALSE(views->IsShowingSomething());
}

TEST_F(CalendarWindow, ComesByItselfUnlessThePlayerWasFaster) {
    const Ref<DailyRewardsManager> calendar = DailyRewardsManager::Instance();
    for (const bool isTaken : {false, true}) {
        calendar->CheckForDailyRewards();
        if (isTaken) calendar->TryClaim(0, false);
        world->Run(6);
        EXPECT_EQ(UIManager::Instance()->IsShowing<DailyRewardMenu>(), !isTaken);
        UIManager::Instance()->GoBack();
    }
}

TEST_F(CalendarWindow, OffersTheNextDayWhenTheClockWasSetBackUnderIt) {
    const Ref<DailyRewardsManager> calendar = DailyRewardsManager::Instance();
    ASSERT_TRUE(calendar->TryClaim(0, false));
    Calendar::Shift(TimeSpan::Days(1));
    DailyRewardMenu::Open();
    world->Run(3);  // waits until the flying tickets have landed
    const Ref<Entity> window = UIManager::Instance()->GetView<DailyRewardMenu>()->EntityRef();
    ASSERT_TRUE(window->FindDeep("btnClaim")->Active());
    Calendar::Shift(TimeSpan::Days(-1));
    window->FindDeep("btnClaim")->Get<Button>()->Click();
    EXPECT_FALSE(calendar->IsRewardClaimed(1));
    EXPECT_TRUE(!window->FindDeep("btnClaim")->Active() && window->FindDeep("adButton")->Active())
        << "no button without an answer";
}
