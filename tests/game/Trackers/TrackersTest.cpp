#include <gtest/gtest.h>

#include "game/Trackers/ABTestsManager.h"
#include "game/Trackers/PlayTime.h"
#include "game/Trackers/TrackingService.h"
#include "services/master/analytics/Analytics.h"
#include "tests/game/GameWorld.h"

TEST(TrackingService, ForgetsADaysTotalAlsoWhenTheGameIsKilled) {
    GameWorld world;
    const auto startOfGame = [] {
        TrackingService::AddTracker("played").AddTimer().AddPeriodicSave().AddDailyReset();
        TrackingService::Initialize();
    };
    startOfGame();
    TrackingService::Update(61);  // long enough for a periodic save
    startOfGame();
    EXPECT_FLOAT_EQ(TrackingService::GetValue("played"), 61);

    Calendar::Shift(TimeSpan::Days(1));
    startOfGame();
    EXPECT_FLOAT_EQ(TrackingService::GetValue("played"), 0);
    SaveHolder::SaveService()->Save();  // and killed: nothing else is written
    startOfGame();
    EXPECT_FLOAT_EQ(TrackingService::GetValue("played"), 0);

    TrackingService::IncrementValue("visits", 2);
    EXPECT_FLOAT_EQ(SaveHolder::SaveService()->GetFloat("visits_Save", 0), 2)
        << "an unknown name is saved with every change";
}

TEST(SessionTimeTracker, ReportsEachMinuteMarkOnceAcrossRuns) {
    GameWorld world;
    SaveHolder::SaveService()->SetInt("PlayerUpTime", 700);
    Entity::New("Time")->Add<SessionTimeTracker>();
    const auto uptime = [] { return SaveHolder::SaveService()->GetInt("PlayerUpTime", 0); };
    world.Run(18);
    EXPECT_EQ(uptime(), 700) << "minute 11 is no mark";
    world.Run(4);
    EXPECT_EQ(uptime(), 720);
    world.Run(30);
    EXPECT_EQ(uptime(), 720);
    EXPECT_EQ(SaveHolder::SaveService()->GetInt("SessionID", 0), 1);
}

TEST(ABTestsManager, DealsAVariantOnceAndReadsItAsAsked) {
    GameWorld world(R"({"entities": [{"name": "Tests", "components": [{"type": "ABTestsManager", "tests": [
      {"id": "reward", "active": true, "variants": [{"id": "never", "val": "1", "weight": 0}, {"id": "five", "val": "5"}, {"id": "word", "val": "many"}]},
      {"id": "resting", "variants": [{"id": "a", "val": "9"}]}, {"id": "empty", "active": true}]}]}]})");
    const Ref<ABTestsManager> tests = ABTestsManager::Instance();
    const int dealt = tests->GetVal("reward", 7);
    EXPECT_TRUE(dealt == 5 || dealt == 7) << "a word is no number: the feature's own value";
    for (int i = 0; i < 20; ++i) ASSERT_EQ(tests->GetVal("reward", 7), dealt);
    SaveHolder::SaveService()->SetInt("ABTestreward", 2);
    EXPECT_EQ(tests->GetVal("reward", 7), 7);
    EXPECT_EQ(tests->GetVal<std::string>("reward", ""), "many");
    EXPECT_EQ(tests->GetVariantID("reward"), "word");
    EXPECT_EQ(tests->GetVal("resting", 3), 3);
    EXPECT_EQ(tests->GetVariantID("resting"), "a") << "it is dealt all the same";
    EXPECT_EQ(tests->GetVal("unknown", 3), 3);
    EXPECT_EQ(tests->GetVal("empty", 3), 3);
    EXPECT_EQ(tests->GetVariantID("empty"), "NoVariant");

    ABTestsManager::Test forced = *tests->Find("reward");
    forced.forceIndex = 1;
    forced.SetVariant();
    EXPECT_EQ(tests->GetVariantID("reward"), "five");
    forced.ClearVariant();
    EXPECT_FALSE(SaveHolder::SaveService()->HasKey("ABTestreward")) << "the next request deals anew";
}
