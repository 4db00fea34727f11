/*
 * Checks that scheduled reminders outlive the program, by changing the save folder and the clock
 * and restoring in between. Each test begins on 1 May 2026 at 8:00, and StartAgain plays the
 * restart. The folder is shared by the tests, so a file that one of them leaves is still there for
 * the next.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "engine/core/Clock.h"
#include "engine/platform/AppInfo.h"
#include "engine/platform/Outside.h"
#include "tests/engine/platform/TemporaryFolder.h"

using namespace engine;

namespace {

DateTime InMay(int day, int hour) { return DateTime::Of(2026, 5, day, hour); }

class RemindersTest : public testing::Test {
protected:
    void SetUp() override {
        AppInfo::UseSaveFolder(folder.path);
        Calendar::Set(InMay(1, 8));
    }
    void TearDown() override {
        AppInfo::UseSaveFolder("");
        LocalNotifications::Restore();
    }
    /// The game is closed and started again at that time.
    static void StartAgain(DateTime now) {
        AppInfo::UseSaveFolder("");
        LocalNotifications::Restore();
        // What comes back further down must have been read from the test's folder, not kept in
        // memory.
        EXPECT_TRUE(LocalNotifications::Scheduled().empty());
        AppInfo::UseSaveFolder(folder.path);
        // The clock is set before Restore, which decides by it what has come due.
        Calendar::Set(now);
        LocalNotifications::Restore();
    }
    static std::string NamesOf(const std::vector<LocalNotifications::Reminder>& list) {
        std::string names;
        for (const LocalNotifications::Reminder& one : list) names += one.data + " ";
        return names;
    }
    static inline TemporaryFolder folder;
};

}  // namespace

TEST_F(RemindersTest, WhatIsScheduledOutlivesTheRunAndWhatIsDueHasAppeared) {
    LocalNotifications::Send({.title = "Mia \"the cat\"\nis hungry", .due = InMay(1, 12), .data = "noon"});
    LocalNotifications::Send({.due = InMay(1, 10), .repeatEvery = TimeSpan::Hours(24), .data = "daily"});
    LocalNotifications::Send({.due = InMay(9, 10), .data = "later"});
    StartAgain(InMay(1, 9));
    ASSERT_EQ(NamesOf(LocalNotifications::Scheduled()), "noon daily later ");
    EXPECT_EQ(LocalNotifications::Scheduled()[0].title, "Mia \"the cat\"\nis hungry");

    // The daily one came due at 10:00 on 1, 2 and 3 May, yet it appears once and is next due on 4
    // May: a time equal to now counts as past.
    StartAgain(InMay(3, 10));
    EXPECT_EQ(NamesOf(LocalNotifications::Delivered()), "noon daily ");
    ASSERT_EQ(NamesOf(LocalNotifications::Scheduled()), "daily later ");
    EXPECT_EQ(LocalNotifications::Scheduled()[0].due, InMay(4, 10));

    StartAgain(InMay(3, 11));
    EXPECT_EQ(NamesOf(LocalNotifications::Delivered()), "") << "nothing appears twice";
    LocalNotifications::CancelAll();
    StartAgain(InMay(3, 12));
    EXPECT_TRUE(LocalNotifications::Scheduled().empty());
}

TEST_F(RemindersTest, ABrokenRecordIsForgotten) {
    // The temporary stream closes at the end of this statement, so the half record is on disk
    // before Restore reads it.
    std::ofstream(folder.File("reminders.json")) << "[{\"title\": \"half";
    LocalNotifications::Restore();
    EXPECT_TRUE(LocalNotifications::Scheduled().empty());
    LocalNotifications::Send({.due = InMay(2, 0), .data = "new"});
    StartAgain(InMay(1, 9));
    EXPECT_EQ(NamesOf(LocalNotifications::Scheduled()), "new ");
}
