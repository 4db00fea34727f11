/*
 * Checks small helpers for texts, lists, byte sizes and times, mostly at the edges where a simple
 * version would go wrong.
 */
#include "general/Extensions.h"

#include <gtest/gtest.h>

#include "general/MathUtility.h"

using namespace Module::General;

TEST(Extensions, FillsATextOnlyWhenItFitsItsArguments) {
    struct Row {
        const char* text;
        std::vector<engine::TextArg> args;
        const char* result;
    };
    // The count of placeholders must not exceed the arguments: "{0}{0}" stays as it is with one
    // and is filled with two. A number without an argument is left standing, and braces that come
    // in with an argument are not filled again.
    const Row rows[] = {
        {"{1} and {0}", {"a", 2}, "2 and a"},
        {"{0}{0}", {"a"}, "{0}{0}"},
        {"{0}{0}", {"a", "b"}, "aa"},
        {"{5}", {"a"}, "{5}"},
        {"{0} {5}", {"a", "b"}, "a {5}"},
        {"{0} {1}", {"{1}", "b"}, "{1} b"},
        {"", {}, ""},
    };
    for (const Row& row : rows) EXPECT_EQ(Extensions::SafeStringFormat(row.text, row.args), row.result) << row.text;
}

TEST(Extensions, SumUpLists) {
    std::vector<int> values = {4, 1, 3, 2};
    // With an even count the upper of the two middle values is taken, here 3 and not 2.5. The call
    // leaves the list sorted, as the next check shows.
    EXPECT_EQ(Extensions::GetMedian(values), 3);
    EXPECT_EQ(Extensions::CollectionToString(values), "[1, 2, 3, 4]");
    EXPECT_FLOAT_EQ(Extensions::CalculateAverage(values), 2.5f);
    EXPECT_EQ(Extensions::CollectionToString(std::vector<int>{}), "[]");
    // Height plays no part: x = 3 and z = 4 give 5, whatever y is.
    EXPECT_FLOAT_EQ(Extensions::Distance2D(engine::Vec3(3, 9, 4), engine::Vec2(0, 0)), 5);
    EXPECT_TRUE(Extensions::IsApproximately(1000, 1000.0001f) && !Extensions::IsApproximately(0, 1e-7f));
}

TEST(FileUtility, WritesSizesAsPeopleReadThem) {
    struct Row {
        int64_t bytes;
        const char* text;
    };
    // 1536 / 1024 gives 1.5. INT64_MIN has no positive counterpart in 64 bits, so merely changing
    // its sign would overflow.
    const Row rows[] = {{512, "512 B"},    {1023, "1023 B"}, {1024, "1 KB"},      {1536, "1.5 KB"},
                        {1 << 20, "1 MB"}, {-2048, "-2 KB"}, {INT64_MIN, "-8 EB"}};
    for (const Row& row : rows) EXPECT_EQ(FileUtility::GetBytesReadable(row.bytes), row.text);
}

TEST(MathUtility, TellsHowFarAChangeHasCome) {
    EXPECT_FLOAT_EQ(MathUtility::GetTimeFactor(10, 8, 2), 0);
    // The change ends at 10 and takes 2, so at 9 half of it is done. Past the end the factor stays
    // at 1.
    EXPECT_FLOAT_EQ(MathUtility::GetTimeFactor(10, 9, 2), 0.5f);
    EXPECT_FLOAT_EQ(MathUtility::GetTimeFactor(10, 11, 2), 1);
    EXPECT_FLOAT_EQ(MathUtility::GetTimeFactor(10, 10, 0), 1) << "no division by nothing";
}
