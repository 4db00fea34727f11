#include <gtest/gtest.h>

#include "engine/platform/Outside.h"
#include "game/Notifications/DeeplinksManager.h"
#include "game/Notifications/NotificationsManager.h"
#include "game/Notifications/PushPlan.h"
#include "tests/game/GameWorld.h"

namespace {

DateTime On(int day, int hour, int minute, double second = 0) {
    return DateTime::Of(2026, 5, day, hour, minute, second);
}

}  // namespace

TEST(NotificationsManager, RemindsAtNoonOfTheNextFullDay) {
    GameWorld world;
    const Ref<NotificationsManager> manager = Entity::New("Reminders")->Add<NotificationsManager>();
    world.Initialize(*manager);
    struct Row {
        DateTime left, noon;
    };
    const Row rows[] = {{On(1, 11, 59, 59), On(1, 12, 0)}, {On(1, 12, 0), On(2, 12, 0)}};
    for (const Row& row : rows) {
        Calendar::Set(row.left);
        Application::SetFocused(false);
        const auto& scheduled = LocalNotifications::Scheduled();
        ASSERT_EQ(scheduled.size(), 2u);
        EXPECT_EQ(scheduled[0].due, row.left + TimeSpan::Days(1));
        EXPECT_EQ(scheduled[1].due.Text(), row.noon.Text());
        EXPECT_EQ(scheduled[1].repeatEvery, TimeSpan::Days(1));
        Application::SetFocused(true);
        EXPECT_TRUE(scheduled.empty());
    }
}

TEST(NotificationsManager, PetsCallInTheOrderOfThePlan) {
    PushNotificationSettings& settings = *Assets::Make<PushNotificationSettings>("Calls");
    GameWorld world(R"({"entities": [{"name": "Away", "components": [
      {"type": "PushTimeSaver", "pushNotificationSettings": "Calls"},
      {"type": "FirstWishesPreparer", "pushTimeSaver": ".", "pushNotificationSettings": "Calls"},
      {"type": "NotificationsManager", "sendRepeatNotification": false, "firstWishesPreparer": "."}]}]})");
    settings.wishPushSettings.Set(WishType::CatFoodWish, {});
    settings.DaysRepeat = 2;
    Calendar::Set(On(1, 15, 0));
    SaveHolder::SaveService()->SetString("FirstWishesPreparer:WishesTemplates", R"({"templates": [
      {"PetId": "a", "WishId": "CatFoodWish", "WishType": 0, "PetName": "Bartholomew the Great"},
      {"PetId": "b", "WishId": "WashWish", "WishType": 2, "PetName": "Silent"}]})");
    world.Initialize(*world.Find<PushTimeSaver>());
    world.Initialize(*world.Find<FirstWishesPreparer>());

    Application::SetFocused(false);
    const auto& scheduled = LocalNotifications::Scheduled();
    ASSERT_EQ(scheduled.size(), 2u) << "a kind of wish without words is silent";
    EXPECT_TRUE(scheduled[0].title.starts_with("Bartholome") && !scheduled[0].title.starts_with("Bartholomew"))
        << scheduled[0].title;
    EXPECT_EQ(scheduled[0].due.Text(), On(1, 15, 45).Text());
    EXPECT_EQ(scheduled[1].due.Text(), On(2, 15, 45).Text());
    Application::SetFocused(true);
    settings.isWishPushEnabled = false;
    Application::SetFocused(false);
    EXPECT_TRUE(scheduled.empty());
    Application::SetFocused(true);
}

TEST(PushPlan, CallsSoonAfterThePlayerLeftAndTwiceADay) {
    struct Row {
        const char* name;
        DateTime now;
        int passedToday;
        DateTime times[3];
    };
    const Row rows[] = {
        {"too close to the morning's", On(1, 10, 0), 0, {On(1, 11, 5), On(1, 11, 50), On(1, 21, 5)}},
        {"in the afternoon", On(1, 15, 0), 0, {On(1, 15, 45), On(1, 21, 5), On(2, 11, 5)}},
        {"exactly half an hour apart", On(1, 9, 50), 0, {On(1, 10, 35), On(1, 11, 5), On(1, 21, 5)}},
        {"one left for today", On(1, 15, 0), 4, {On(1, 15, 45), On(2, 11, 5), On(2, 21, 5)}},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        const PushPlan plan = PushPlan::Parse(PushPlan::Make(row.now, {}, row.passedToday).ToText() + "|9;" +
                                              On(1, 1, 1).Text() + "|0;soon");
        ASSERT_EQ(plan.Times().size(), 3u);
        for (size_t i = 0; i < 3; ++i) EXPECT_EQ(plan.Times()[i].Time.Text(), row.times[i].Text());
    }
    const PushPlan plan = PushPlan::Make(On(1, 10, 0), {}, 0);
    EXPECT_EQ(plan.PassedWishIndex(On(1, 11, 0)), -1);
    EXPECT_EQ(plan.PassedWishIndex(On(1, 12, 0)), 1);
}

TEST(DeeplinksManager, KeepsTheLastAddressUntilSomebodyHasActedOnIt) {
    GameWorld world;
    DeepLinks::SetLaunchAddress("pethouse://first");
    const Ref<DeeplinksManager> links = Entity::New("Links")->Add<DeeplinksManager>();
    world.Initialize(*links);
    EXPECT_EQ(links->deeplinkURL, "pethouse://first");
    std::string heard;
    links->onDeeplink.Add({links.Get(), [&](const std::string& url) { heard = url; }});
    DeepLinks::Receive("pethouse://second");
    world.Frames(1);
    EXPECT_EQ(heard, "pethouse://second");
    links->Reset();
    EXPECT_EQ(links->deeplinkURL, "");
    DeepLinks::SetLaunchAddress("");
}
