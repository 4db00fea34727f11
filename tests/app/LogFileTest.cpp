/*
 * Checks that lines logged before a LogFile has its path still reach the file, ahead of the later
 * ones.
 */
#include "app/LogFile.h"

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>

#include "engine/core/Log.h"
#include "tests/engine/platform/TemporaryFolder.h"

TEST(LogFile, KeepsWhatWasSaidBeforeItHadAPlace) {
    const TemporaryFolder folder;
    const std::string path = folder.File("housecat.log");
    {
        LogFile file;
        engine::Log::Info("the save was damaged");
        file.KeepIn(path);
        engine::Log::Info("the game begins");
    }
    // Read after the LogFile's scope has ended, so that nothing is still waiting to be written.
    std::ifstream written(path);
    const std::string text((std::istreambuf_iterator<char>(written)), {});
    const size_t first = text.find("info the save was damaged\n"), second = text.find("info the game begins\n");
    // Only the second needs this check: if the first were missing, `first` would be npos, the
    // largest value, and the comparison would fail.
    EXPECT_NE(second, text.npos);
    EXPECT_LT(first, second);
}
