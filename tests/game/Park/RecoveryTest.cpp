/*
 * Checks how a Recovery refills a currency with time, by shifting the calendar between its stamp
 * and its check. The first test runs a table of balances and absences, each in a fresh world, and
 * looks at the balance and at whether the saved stamp is still there. The second starts from a
 * stamp that cannot be read or lies far ahead.
 */
#include <gtest/gtest.h>

#include "game/Economy/TimeManager.h"
#include "game/Park/Recovery.h"
#include "tests/game/GameWorld.h"

TEST(Recovery, BringsOneUnitAPeriodUpToTheLimit) {
    // clang-format off
    struct Row { const char* name; float balance; double secondsAway; int after; bool goesOn; };
    const Row rows[] = {
        {"too early",                             3,  299,   3,  true},
        {"one period",                            3,  300,   4,  true},
        {"a long absence counts as one period",   3,  3000,  4,  true},
        {"the last one ends it",                  9,  300,   10, false},
        {"with all of them there is nothing due", 10, 300,   10, false},
        {"a gift above the limit stays",          15, 300,   15, false},
        {"a clock that was set back",             3,  -5000, 3,  true},
    };
    // clang-format on
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        GameWorld world;
        world.Initialize(*CurrencyManager::Instance());
        CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Likes, row.balance);
        Recovery likes("Stamp", CurrencyType::Likes, 300, 10);
        likes.MakeStamp();
        // The stamp has to be made before the shift, so that the check sees secondsAway as the
        // absence: 299 of the 300 seconds bring nothing.
        Calendar::Shift(TimeSpan::Seconds(row.secondsAway));
        likes.CheckRecover();
        EXPECT_EQ(likes.Balance(), row.after);
        EXPECT_EQ(Saved<std::string>("Stamp").Exists(), row.goesOn);
    }
}

TEST(Recovery, AStampThatCannotBeBeginsAnew) {
    for (const char* stamp : {"yesterday, I think", "2099-01-01T00:00:00"}) {
        SCOPED_TRACE(stamp);
        GameWorld world;
        world.Initialize(*CurrencyManager::Instance());
        Saved<std::string>("Stamp").Set(stamp);
        Recovery likes("Stamp", CurrencyType::Likes, 300, 10);
        likes.CheckRecover();
        EXPECT_EQ(likes.Balance(), 0);
        // The period counts from the first check, not from the bad stamp: 301 seconds later
        // exactly one unit is due.
        Calendar::Shift(TimeSpan::Seconds(301));
        likes.CheckRecover();
        EXPECT_EQ(likes.Balance(), 1);
    }
}
