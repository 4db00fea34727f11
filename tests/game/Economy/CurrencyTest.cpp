#include <gtest/gtest.h>

#include "game/Economy/CurrencyManager.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Economy/WalletsManager.h"
#include "game/Look/Counter.h"
#include "game/Saving/SaveHolder.h"
#include "tests/game/GameWorld.h"

TEST(Currency, BalancesSurviveARestartAndNeverSinkBelowZero) {
    GameWorld world;
    const Ref<CurrencyManager> currencies = CurrencyManager::Instance();
    currencies->defaultAmount = {{CurrencyType::Ticket, 3}};
    world.Initialize(*currencies);
    EXPECT_EQ(currencies->GetCurrencyValue(CurrencyType::Ticket), 3);
    EXPECT_FALSE(SaveHolder::SaveService()->HasKey("Currency_Ticket")) << "written with the first change";
    currencies->AddCurrencyValue({{CurrencyType::Ticket, 2.5f}, {CurrencyType::Badges, 10}});
    currencies->SubtractCurrencyValue(CurrencyType::Badges, 99);
    world.Initialize(*currencies);
    EXPECT_EQ(currencies->GetCurrencyValue(CurrencyType::Ticket), 5.5f);
    EXPECT_EQ(currencies->GetCurrencyValue(CurrencyType::Badges), 0);
}

TEST(Currency, ADamagedRecordIsKeptUntilTheFirstChange) {
    struct Row {
        const char* name;
        const char* record;
    };
    const Row rows[] = {
        {"no amount", R"({"securedValue":"???"})"},
        {"five less than nothing", R"({"securedValue":"0zUFAA=="})"},
        {"more than can be counted", R"({"securedValue":"M0w1NjAAAA=="})"},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        GameWorld world;
        SaveHolder::SaveService()->SetString("Currency_Coin", row.record);
        const Ref<CurrencyManager> currencies = CurrencyManager::Instance();
        currencies->defaultAmount = {{CurrencyType::Coin, 3}};
        world.Initialize(*currencies);
        EXPECT_EQ(currencies->GetCurrencyValue(CurrencyType::Coin), 3);
        EXPECT_EQ(SaveHolder::SaveService()->GetString("Currency_Coin", ""), row.record);
        EXPECT_TRUE(world.Logged("[Currency] the saved amount of Coin"));
    }
}

TEST(Wallets, AFrozenCounterWaitsForTheFlyingReward) {
    GameWorld world(R"({"entities": [{"name": "Tickets",
        "components": [{"type": "Counter"}, {"type": "Wallet", "currencyType": "Ticket"}]}]})");
    world.Initialize(*CurrencyManager::Instance());
    world.Initialize(*WalletsManager::Instance());
    world.Frames(1);
    const Ref<Counter> counter = world.Find<Counter>("Tickets");
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, 5);
    EXPECT_EQ(counter->text, "5");
    WalletsManager::Instance()->SetWalletsAutoupdateStatus(CurrencyType::Ticket, false);
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, 3);
    EXPECT_EQ(counter->text, "5");
    WalletsManager::Instance()->SetWalletsAutoupdateStatus(CurrencyType::Ticket, true);
    EXPECT_EQ(counter->text, "8");
    WalletsManager::Instance()->SetWalletsAutoupdateStatus(CurrencyType::Coin, false);
    EXPECT_TRUE(WalletsManager::Instance()->IsAutoupdateActive(CurrencyType::Coin)) << "no counter, nothing to freeze";
}

namespace {
struct Alarm : Component {
    std::string rung;
    void First() {
        rung += "1";
        Lumenfold::Schedule::ScheduleManager::Instance()->UnSchedule(this, Callback<>(this, &Alarm::Second));
        Lumenfold::Schedule::ScheduleManager::Instance()->ScheduleNextFrame(this, Callback<>(this, &Alarm::Third));
    }
    void Second() { rung += "2"; }
    void Third() { rung += "3"; }
};
REGISTER(Alarm)
}  // namespace

TEST(Schedule, CancelsAtOnceAndKeepsTheTwoClocksApart) {
    GameWorld world(R"({"entities": [{"name": "Clock", "components": [{"type": "Alarm"}]}]})");
    const Ref<Alarm> alarm = world.Find<Alarm>("Clock");
    auto schedule = Lumenfold::Schedule::ScheduleManager::Instance();
    schedule->Schedule(alarm, 0, Callback<>(alarm, &Alarm::First));
    schedule->Schedule(alarm, 0, Callback<>(alarm, &Alarm::Second));
    world.Frames(1);
    EXPECT_EQ(alarm->rung, "1") << "the second was due, but cancelled by the first";
    world.Frames(1);
    EXPECT_EQ(alarm->rung, "13");
    Time::SetScale(0);
    schedule->Schedule(alarm, 1, Callback<>(alarm, &Alarm::Second));
    schedule->Schedule(alarm, 1, Callback<>(alarm, &Alarm::Third), true);
    world.Run(1.5);
    EXPECT_EQ(alarm->rung, "133");
}
