/*
 * Checks that a preference store gives back what was committed and nothing more, after reopening,
 * a kill, a damaged or foreign file and a disk without room. Most tests write real files in a
 * temporary folder and read them back with a second store. Where a test forks, the child answers
 * through a pipe or its exit code, as gtest cannot carry a failure in the child over to the
 * parent.
 */
#include "engine/platform/Preferences.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "tests/engine/platform/TemporaryFolder.h"

using engine::PreferenceStore;

TEST(Preferences, OnlyWhatWasCommittedComesBack) {
    const TemporaryFolder folder;
    {
        PreferenceStore store(folder.File("prefs.db"));
        store.SetInt("level", 7);
        store.SetFloat("volume", 0.25f);
        store.SetString("name", "Mia's café");
        store.SetInt("zero", 0);
        store.SetString("gone", "x");
        ASSERT_TRUE(store.Commit());
        store.Delete("gone");
        store.SetInt("level", 8);
        EXPECT_EQ(store.GetInt("level"), 8) << "sets are visible at once";
        // Writes the deletion only; level 8 still waits, and as it is never committed the reopened
        // store reads 7.
        ASSERT_TRUE(store.Commit({"gone"})) << "one key's commit leaves the others waiting";
    }
    PreferenceStore store(folder.File("prefs.db"));
    EXPECT_EQ(store.GetInt("level"), 7);
    EXPECT_FLOAT_EQ(store.GetFloat("volume"), 0.25f);
    EXPECT_EQ(store.GetString("name"), "Mia's café");
    // A stored 0 must differ from a missing key.
    EXPECT_TRUE(store.Has("zero"));
    EXPECT_FALSE(store.Has("gone"));
    EXPECT_EQ(store.GetInt("name", 3), 3) << "another type reads as the default";
    EXPECT_EQ(store.GetString("level", "none"), "none");
}

TEST(Preferences, AKilledProcessLeavesAWholeCommit) {
    const TemporaryFolder folder;
    for (int run = 0; run < 5; ++run) {
        int commits[2];
        ASSERT_EQ(pipe(commits), 0);
        const pid_t child = fork();
        if (child == 0) {
            PreferenceStore store(folder.File("prefs.db"));
            for (int i = 0;; ++i) {
                // Each commit gives the 50 keys the same number, so a mix of two commits shows as
                // keys that differ.
                for (int key = 0; key < 50; ++key) store.SetInt("k" + std::to_string(key), i);
                if (!store.Commit() || write(commits[1], "", 1) != 1) _exit(1);
            }
        }
        // With the parent's write end closed, read returns 0 if the child dies early, instead of
        // waiting for ever.
        close(commits[1]);
        char one;
        // Waits for the first commit, so that the kill comes after there is something to keep.
        ASSERT_EQ(read(commits[0], &one, 1), 1);
        usleep(useconds_t(run * 3700));  // somewhere in a later commit
        kill(child, SIGKILL);
        // The child must be gone before the file is opened again.
        waitpid(child, nullptr, 0);
        close(commits[0]);

        const PreferenceStore store(folder.File("prefs.db"));
        for (int key = 1; key < 50; ++key)
            ASSERT_EQ(store.GetInt("k" + std::to_string(key), -1), store.GetInt("k0", -1)) << "torn in run " << run;
    }
}

TEST(Preferences, ADamagedFileIsSetAsideAndTheGameGoesOn) {
    const TemporaryFolder folder;
    std::ofstream(folder.File("prefs.db")) << std::string(5000, '?');
    PreferenceStore store(folder.File("prefs.db"));
    EXPECT_TRUE(store.IsDurable());
    store.SetInt("level", 1);
    EXPECT_TRUE(store.Commit());
    EXPECT_TRUE(std::filesystem::exists(folder.File("prefs.db.damaged1")));
}

TEST(Preferences, AStrangersFileComputesNothing) {
    const TemporaryFolder folder;
    const auto make = [&](const std::string& name, const char* sql) {
        sqlite3* file = nullptr;
        sqlite3_open(folder.File(name).c_str(), &file);
        ASSERT_EQ(sqlite3_exec(file, sql, nullptr, nullptr, nullptr), SQLITE_OK);
        sqlite3_close(file);
    };
    // Looks like the real table by name and columns, but its value would be computed on reading.
    make("view.db", "CREATE VIEW prefs(key, value) AS SELECT 'hearts', 999");
    EXPECT_FALSE(PreferenceStore(folder.File("view.db")).Has("hearts"));
    EXPECT_TRUE(PreferenceStore(folder.File("view.db")).IsDurable()) << "set aside, and a new one begun";

    // This trigger empties the table after each insert, so a store that kept it would lose what it
    // commits.
    make("trigger.db",
         "CREATE TABLE prefs(key TEXT PRIMARY KEY, value) WITHOUT ROWID;"
         "CREATE TRIGGER t AFTER INSERT ON prefs BEGIN DELETE FROM prefs; END");
    PreferenceStore store(folder.File("trigger.db"));
    store.SetInt("hearts", 3);
    ASSERT_TRUE(store.Commit());
    EXPECT_EQ(PreferenceStore(folder.File("trigger.db")).GetInt("hearts"), 3);
}

TEST(Preferences, PlaysOnWhereNothingCanBeWritten) {
    PreferenceStore store("/proc/no-such-place/prefs.db");
    EXPECT_FALSE(store.IsDurable());
    store.SetInt("level", 4);
    EXPECT_FALSE(store.Commit());
    EXPECT_EQ(store.GetInt("level"), 4);
}

// Simulates a full disk by limiting the size of files.
TEST(Preferences, AFullDiskCostsOnlyWhatComesAfterIt) {
    const TemporaryFolder folder;
    {
        PreferenceStore store(folder.File("prefs.db"));
        store.SetInt("hearts", 120);
        ASSERT_TRUE(store.Commit());
    }
    const pid_t child = fork();
    if (child == 0) {
        // By default this signal ends the process; ignored, a write beyond the limit fails with an
        // error, as on a full disk.
        signal(SIGXFSZ, SIG_IGN);
        const auto letFilesGrowTo = [](rlim_t size) {
            rlimit limit{};
            getrlimit(RLIMIT_FSIZE, &limit);
            // Only the soft limit is lowered, so the child may raise it again later.
            limit.rlim_cur = std::min(size, limit.rlim_max);
            setrlimit(RLIMIT_FSIZE, &limit);
        };
        letFilesGrowTo(16);
        PreferenceStore store(folder.File("prefs.db"));
        if (store.GetInt("hearts") != 120 || store.IsDurable()) _exit(1);
        for (const int hearts : {121, 122}) {  // full from the start, and again during play
            letFilesGrowTo(16);
            store.SetInt("hearts", hearts);
            if (store.Commit() || store.IsDurable()) _exit(hearts);
            letFilesGrowTo(RLIM_INFINITY);
            // No new SetInt: the value that failed to be written has been kept and goes out once
            // there is room.
            if (!store.Commit() || !store.IsDurable()) _exit(hearts);
        }
        _exit(0);
    }
    int status = -1;
    waitpid(child, &status, 0);
    EXPECT_EQ(WEXITSTATUS(status), 0);
    EXPECT_EQ(PreferenceStore(folder.File("prefs.db")).GetInt("hearts"), 122);
}
