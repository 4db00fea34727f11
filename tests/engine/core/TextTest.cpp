/*
 * Checks formatting, UTF-8, decimal numbers, dates and JSON by comparing texts, mostly at the
 * borders where rounding, leniency or refusal is decided.
 */
#include <gtest/gtest.h>

#include "engine/core/DateTime.h"
#include "engine/core/Node.h"
#include "engine/core/Text.h"

using namespace engine;

TEST(Text, CompositeFormats) {
    // As a float, 1.005 lies slightly below its written value, so it rounds down.
    EXPECT_EQ(Format("{0} of {1:F2}, {0}", 3, 1.005f), "3 of 1.00, 3");
    EXPECT_EQ(Format("{0:###,###,###}", 1234567), "1,234,567");
    EXPECT_EQ(Format("{0:0.00} {1:#.##} {2:D3}", 2.5, 0.5, 7), "2.50 .5 007");
    EXPECT_EQ(Format("{0} {1:F0} {2:0.0} {3:N1}", 0.1f, 2.5, 9.96, -1234.56), "0.1 3 10.0 -1,234.6") << "half goes up";
    EXPECT_EQ(Format("at {0}", Vec3(1, -0.1f, 20)), "at (1, -0.1, 20)");
    EXPECT_EQ(Format("{{0}} {1}", "a"), "{0} ") << "doubled braces stay, a missing value is empty";
}

TEST(Text, CharactersAreCountedNotBytes) {
    EXPECT_EQ(Utf8Length("Мурка"), 5);
    EXPECT_EQ(Utf8Cut("Мурка", 3), "Мур");
    // The stray byte becomes the replacement character, while the four bytes after it stay one
    // character.
    EXPECT_EQ(Utf8Encode(Utf8Decode("a\xff\xf0\x9f\x90\xb1")), "a\xef\xbf\xbd\xf0\x9f\x90\xb1");
}

TEST(Decimal, IsExactAndReadsBothSigns) {
    Decimal sum;
    // The same sum in binary doubles would miss 1 by a tiny amount.
    for (int i = 0; i < 10; ++i) sum = sum + Decimal::Of(0.1);
    EXPECT_EQ(sum.Text(), "1");
    Decimal read;
    EXPECT_TRUE(Decimal::Parse("-3,99", read));
    EXPECT_EQ(read.Text(), "-3.99");
    for (const char* wrong : {"", "1.2.3", "abc", "99999999999999999"})
        EXPECT_FALSE(Decimal::Parse(wrong, read)) << wrong;
}

TEST(DateTime, TextComesBackAndIsReadLeniently) {
    const DateTime date = DateTime::Of(2024, 2, 29, 23, 5, 7.25);
    EXPECT_EQ(date.Text(), "2024-02-29T23:05:07.2500000");
    EXPECT_EQ(DateTime::Parse(date.Text()), date);
    EXPECT_EQ(DateTime::Parse("2024-02-29 23:05:07.25"), date);
    // An offset is subtracted: 01:05 at +02:00 is 23:05 of the day before, here the leap day.
    EXPECT_EQ(DateTime::Parse("2024-03-01T01:05:07.25+02:00"), date);
    // 31 days of January and 29 of February.
    EXPECT_EQ(date.DayOfYear(), 60);
    // A Thursday, counted from Sunday as 0.
    EXPECT_EQ(date.DayOfWeek(), 4);
    for (const char* wrong : {"", "2023-02-29", "2024-13-01", "tomorrow", "2024-01-01T25:00"})
        EXPECT_FALSE(DateTime::Parse(wrong)) << wrong;
}

TEST(Node, FaultsNameTheirLineAndTextComesBack) {
    Node node;
    ParseError error;
    // A repeated key is a fault, reported at the line of the second one.
    EXPECT_FALSE(ParseJson("{\n\"a\": 1,\n\"a\": 2}", node, error));
    EXPECT_EQ(error.line, 3);
    EXPECT_FALSE(ParseJson("{\n\"a\": [1,\n}", node, error));
    ASSERT_TRUE(ParseJson("{ // a cat\n\"name\": \"Milo\",\n\"size\": 0.1, \"toys\": [1, true, null]}", node, error));
    EXPECT_EQ(node["name"].line, 2);
    EXPECT_EQ(node.ToText(), R"({"name":"Milo","size":0.1,"toys":[1,true,null]})");
}
