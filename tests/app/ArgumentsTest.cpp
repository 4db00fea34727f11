/*
 * Checks how the words of a command line become settings: a wrong word must give no result and an
 * exact message, and right ones must all arrive from a single call.
 */
#include "app/Arguments.h"

#include <gtest/gtest.h>

TEST(Arguments, WrongOnesAreNamed) {
    struct Row {
        std::vector<std::string> words;
        const char* error;
    };
    // Covers a misspelt name, for which the nearest one is suggested, a missing value, and values
    // of the wrong form. '-1' is a number, but a negative time is refused too.
    const Row rows[] = {
        {{"--headles"}, "there is no argument '--headles'; did you mean --headless?"},
        {{"--frames"}, "--frames needs a whole number"},
        {{"--frames", "10x"}, "--frames needs a whole number, not '10x'"},
        {{"--seconds", "-1"}, "--seconds needs a number, not '-1'"},
        {{"--size", "1280"}, "--size needs a size such as 1280x720, not '1280'"},
        {{"--date", "tomorrow"}, "--date needs a date such as 2026-12-24T18:00:00, not 'tomorrow'"},
    };
    for (const Row& row : rows) {
        std::string error;
        EXPECT_FALSE(Arguments::Read(row.words, error)) << row.error;
        EXPECT_EQ(error, row.error);
    }
}

TEST(Arguments, AreReadTogether) {
    std::string error;
    const auto arguments = Arguments::Read({"--headless", "--seconds", "1.5", "--size", "640x360", "--date",
                                            "2026-12-24T18:00:00", "--seed", "7", "--script", "a b.txt"},
                                           error);
    // Stops here on failure, since the lines below read through the result.
    ASSERT_TRUE(arguments) << error;
    EXPECT_TRUE(arguments->headless);
    // 1.5 seconds at 60 frames a second.
    EXPECT_EQ(arguments->frames, 90);
    EXPECT_EQ(arguments->width, 640);
    EXPECT_EQ(arguments->height, 360);
    EXPECT_EQ(arguments->date->Hour(), 18);
    EXPECT_EQ(arguments->seed, 7u);
    EXPECT_EQ(arguments->script, "a b.txt");
}
